/*
 * Shows a stage before its fight and starts the challenge or the raid. Opening picks the stage,
 * remembers it in the view model and fills in the figure, buffs and awards; the observers then
 * keep the stars and the remaining attempts up to date. Both buttons pass through one check of the
 * attempts left before a request goes out. The award icons and the boss figure are borrowed and
 * have to be given back when they leave the screen.
 */
import { i18n } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { type KeyValue, keyValues } from '../../core/tables/keyValues.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { observer } from '../../engine/state.ts';
import { Click, takeTurns } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { CommIcon } from '../../ui/icons/CommIcon.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { UIView } from '../../ui/views/UIView.ts';
import { ExpeditionConfig, type StageRow } from './ExpeditionConfig.ts';
import { ExpeditionViewModel } from './ExpeditionViewModel.ts';

const Text = { power: 1115, challenge: 1509, raid: 1693 } as const;
const COLOUR = { reached: '#E3D7BB', open: '#E4E4E4' };
/**
 * Shown when neither the caller nor the view model names a stage.
 */
const FIRST = 101;
const FIGURE = 1.15;

export interface ExpediCustomDetaView extends Skins.ExpediCustomDetaSkin {}

/** A stage before its fight: who holds it, what earns its stars, what it brings. */
@UIDef(['skins.ExpediCustomDetaSkin', 'skins.ExpediAwardItemSkin', 'skins.ExpediBuffComponentSkin'], Layer.UI_Main_Top)
export class ExpediCustomDetaView extends UIView {
  readonly #model = ExpeditionViewModel.getInst();
  #row: StageRow | undefined;
  #figure: ReturnType<typeof HeroUtils.addHeroAnimator>;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.btnChall.label = i18n(Text.challenge);
    this.btnRaid.label = i18n(Text.raid);
    this.btnChall.addComponent(Click).trigger = () => this.onBtnChall();
    this.btnRaid.addComponent(Click).trigger = () => this.onBtnRaid();
    takeTurns(this.btnChall, this.btnRaid);
  }

  override open(stage?: number): void {
    super.open();
    // A missing stage or 0 falls back to the last one shown, then to 101. Storing the result lets
    // a later opening without an argument show the same stage.
    const id = stage || this.#model.lastCusId || FIRST;
    this.#model.lastCusId = id;
    this.#row = ExpeditionConfig.getBarrConfById(id);
    // An id without a row ends the opening here; updateDatas has the same guard, because it can
    // also run before a stage is chosen.
    if (!this.#row) return;
    const { name, bossname, bossshow } = this.#row;
    this.imgLand.source = ExpeditionConfig.chapterOf(id)?.banner;
    this.labCus.text = name;
    this.labBsN.text = bossname;
    this.labBsPower.text = i18n(Text.power, BigNumUtils.format(user.expedition.bsc[id] ?? 0));
    this.#figure = HeroUtils.addHeroAnimator(this.grpBs, this.#figure, bossshow, FIGURE);
    // The buff panel is created anew for each opening, so the former one has to go first.
    this.grpBuff.removeChildren();
    this.grpBuff.addChild(this.#model.createBuffs(id));
    this.#showAwards(this.#row);
    // The row is kept in a plain field, whose change no observer notices, so the stars are redrawn
    // by hand.
    this.updateDatas();
  }

  override close(): void {
    super.close();
    HeroUtils.removeHeroAnimator(this.#figure);
    // The view can be opened again after closing; an empty field makes open ask for a new figure
    // instead of passing on a removed one.
    this.#figure = undefined;
  }

  @observer protected updateRemaNum(): void {
    this.labRemaNum.textFlow = this.#model.remaChaNumDes;
  }

  @observer protected updateDatas(): void {
    if (!this.#row) return;
    const stars = user.expedition.bs[this.#row.id] ?? 0;
    const conditions = this.#model.getThreeStarDes(this.#row.startask);
    // One line per star: large picture, small picture, condition text and tick.
    const rows = [
      [this.imgStar1, this.imgStar11, this.labCond1, this.imgDc1], [this.imgStar2, this.imgStar12, this.labCond2, this.imgDc2],
      [this.imgStar3, this.imgStar13, this.labCond3, this.imgDc3],
    ] as const;
    for (const [i, [large, small, label, tick]] of rows.entries()) {
      const isReached = stars > i;
      large.source = small.source = isReached ? 'zr_img_xxx_png' : 'zr_img_xxxa_png';
      // The conditions are counted from 1: the first star, i = 0, takes conditions[1]. A missing
      // condition leaves an empty label.
      Object.assign(label, { text: conditions[i + 1] ?? '', textColor: isReached ? COLOUR.reached : COLOUR.open });
      tick.visible = isReached;
    }
  }

  onBtnChall() {
    return this.#ifAnyLeft((stage) => user.expedition.reqChallCustom(stage));
  }

  onBtnRaid() {
    return this.#ifAnyLeft((stage) => user.expedition.reqRaidCustom(stage));
  }

  /**
   * Attempts are counted for the mode chosen in the view model, not read from the stage. With none
   * left no request is sent, and onBtnAdd runs instead. The stage comes from the row, so open must
   * have found one before either button is used.
   */
  #ifAnyLeft(go: (stage: number) => Promise<void>) {
    if (user.expedition.getRemaCNumByModeId(this.#model.curIdx) > 0) return go(this.#row!.id);
    this.#model.onBtnAdd();
    return undefined;
  }

  #showAwards({ id, firstawards, passawards }: StageRow) {
    // Any stars at all mean that the stage was won before: it then shows the repeat awards and
    // offers the raid. Otherwise it shows the first awards, each with its mark.
    const isPassed = Boolean(user.expedition.bs[id]);
    // Taking the button out of the layout as well leaves no gap where it is hidden.
    this.btnRaid.visible = this.btnRaid.inLayout = isPassed;
    this.grpAward.removeChildren();
    for (const award of keyValues.str2kv(isPassed ? passawards : firstawards)) {
      this.grpAward.addChild(new ExpediAwardItem()).setData({ award, isSt: !isPassed });
    }
  }
}

interface ExpediAwardItem extends Skins.ExpediAwardItemSkin {}

/** An award, with a mark when only the first victory brings it. */
class ExpediAwardItem extends Component {
  #icon: CommIcon | undefined;

  constructor() {
    super();
    this.skinName = 'skins.ExpediAwardItemSkin';
  }

  setData({ award: { k, v }, isSt }: { award: KeyValue; isSt: boolean }): void {
    // The icon is kept for further calls while the item stays on stage; after leftStage the next
    // call takes a new one.
    this.#icon ??= CommIcon.create();
    this.#icon.updatData({ itemData: ItemConfig.getData(k), count: v, isBottom: false });
    this.grpIcon.addChild(this.#icon);
    this.imgSt.visible = isSt;
  }

  protected override leftStage(): void {
    super.leftStage();
    if (this.#icon) CommIcon.release(this.#icon);
    // A released icon no longer belongs to this item, so the reference must not outlive the
    // release.
    this.#icon = undefined;
  }
}
