import { i18n } from '../../core/i18n.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { services } from '../../core/services.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { TOUCH_BEGIN, TOUCH_CANCEL, TOUCH_END, TOUCH_OUT, TOUCH_TAP } from '../../engine/events.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import type { MineRow } from './MineWarConfig.ts';
import type { MineWarMineRecord } from './MineWarRecords.ts';
import { isOwn } from './MineWarUtils.ts';
import { type MineWar, OWN_SERVER } from './wars.ts';

const Text = { level: 27, own: 639, isProtected: 655, power: 674 } as const;
const Colour = { legion: 0xeaffca, player: 0x52dc73, own: 0xffcb00 };
const Plate = { own: 'tcgk_img_tjtwj_png', other: 'tcgk_img_qtwj_png' };
const CLOCK = 1;
const PRESSED = 0.85;
const clock = (seconds: number) => DateUtils.formatByType(seconds * 1000, CLOCK);

export interface MineWarItem extends Skins.MineWarItemSkin {}

/** A mine on the map of its area, and who holds it. */
export class MineWarItem extends ListRow<MineRow | undefined> {
  #shield: MCComponent | undefined;

  constructor(private readonly war: MineWar) {
    super();
    this.skinName = 'skins.MineWarItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // the evening of the own server's valley lies on its mines, too
    this.grpDusk.visible = this.war === OWN_SERVER;
    this.rectDusk.mask = this.imgDusk;
    this.grpMine.on(TOUCH_BEGIN, () => this.#scale(PRESSED), this);
    for (const type of [TOUCH_END, TOUCH_CANCEL, TOUCH_OUT]) this.grpMine.on(type, () => this.#scale(1), this);
    // a finger that has slid off still asks
    for (const type of [TOUCH_CANCEL, TOUCH_OUT]) this.grpMine.on(type, () => this.grpMine.dispatchEventWith(TOUCH_TAP), this);
    this.grpMine.addComponent(Click).trigger = () => {
      const { id, minearea, mineid } = this.data!;
      return services[this.war.service].getHeroLineUpReq(id, minearea, mineid);
    };
    this.btnAdd.addComponent(Click).trigger = () => {
      const { id, mineid } = this.data!;
      return openView(this.war.views.addTime, { id, mineId: mineid });
    };
  }

  protected override enteredStage(): void {
    super.enteredStage();
    if (this.war === OWN_SERVER) return;
    this.#shield = MCComponent.obtain('yxkm_mc_bhz', -1);
    this.grpEffect.addChild(this.#shield.movieClip);
  }

  protected override leftStage(): void {
    super.leftStage();
    MCComponent.release(this.#shield);
    this.#shield = undefined;
  }

  protected override dataChanged(): void {
    this.updateView();
  }

  updateView(): void {
    const { data } = this;
    if (!data?.id) return;
    const { mode = '', name = '', level = 1 } = user[this.war.store].config.getCityByid(data.mineid) ?? {};
    this.imgMineBg.source = this.imgDusk.source = mode;
    this.imgMineName.source = `${name}_png`;
    this.lbMineLv.text = i18n(Text.level, level);
    const mine = services[this.war.service].getMineVoById(data.id);
    if (!mine) {
      this.idle();
      return;
    }
    this.grpHero.visible = true;
    this.lbPower.text = `${i18n(Text.power)} ${BigNumUtils.format(mine.s)}`;
    this.lbPower.visible = true;
    // each second: what went and came back then would take no tap
    const isOurs = mine.ucd > 0 && isOwn(services[this.war.service].utils.getMineWarState(data.id));
    this.imgFree.visible = false;
    this.lbRestTime.visible = this.grpProgressBar.visible = this.imgProceed.visible = isOurs;
    Object.assign(this.lbheroName, mine.ln ? { text: mine.ln, textColor: Colour.legion } : { text: mine.n, textColor: Colour.player });
    this.headPortrait.init(TableReader.row('skin_base', mine.h)?.picture);
    this.imgNameBg.source = mine.lid && mine.lid === user.legion.lvo?.lid ? Plate.own : Plate.other;
    if (mine.ucd <= 0) this.idle();
    else if (isOurs) this.proceed(mine);
    this.grpEffect.visible = mine.pcd > 0;
  }

  /** The player's own mine works. */
  proceed({ ucd, pcd }: MineWarMineRecord): void {
    this.proGressBar.setProgressValue(ucd, user[this.war.store].leftCd ?? ucd);
    this.lbTime.text = clock(ucd);
    this.grpProgressBar.visible = this.imgProceed.visible = true;
    this.lbPower.visible = false;
    this.imgNameBg.source = Plate.own;
    Object.assign(this.lbheroName, { text: i18n(Text.own), textColor: Colour.own });
    this.lbRestTime.visible = pcd > 0;
    this.lbRestTime.text = i18n(Text.isProtected) + clock(pcd);
  }

  /** Nobody works here. */
  idle(): void {
    this.imgProceed.visible = this.grpHero.visible = this.lbPower.visible = this.grpProgressBar.visible = this.lbRestTime.visible = this.grpEffect.visible = false;
    this.imgFree.visible = true;
  }

  #scale(scale: number) {
    for (const part of [this.grpMine, this.grpProgressBar]) Object.assign(part, { scaleX: scale, scaleY: scale });
  }
}
