import { untracked } from 'mobx';
import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n, tr1 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { user } from '../../../core/user.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { observer } from '../../../engine/state.ts';
import { ObserverBehavior } from '../../../framework/behaviors/ObserverBehavior.ts';
import { CommonUtils } from '../../../ui/popups/CommonUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { GunFightConfig } from '../GunFightConfig.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';

const Text = { join: 3255, fighting: 3256, joinsLater: 3257, count: 3258, waiting: 3259, recover: 3260 } as const;
const COLOUR = '#F0E0C0';
const EXPLOSION = 'jtzb_mc_bzgx';
/** A hit shakes it from side to side. */
const SHAKE = { reach: 7, ms: 45, times: 5 } as const;

export interface GunFightSceneBuildItem extends Skins.GunFightSceneBuildItemSkin {}

/** The building at the end of a lane; at the own ones the player joins the fight. Its name is its slot, from 1 to 6. */
export class GunFightSceneBuildItem extends ListRow<Tables['qhjd_exit'] | undefined> {
  readonly #war = GunFightViewModel.getInst();
  #explosion: MCComponent | undefined;

  constructor() {
    super();
    this.skinName = 'skins.GunFightSceneBuildItemSkin';
    this.addComponent(ObserverBehavior);
    this.btn.onclick = () => this.clickFunc();
  }

  protected override enteredStage(): void {
    super.enteredStage();
    EventMgr.inst.on(GameEvent.GUNFIGHT_DESTORY_BUILD, this.playEff, this);
  }

  protected override leftStage(): void {
    super.leftStage();
    EventMgr.inst.remove(GameEvent.GUNFIGHT_DESTORY_BUILD, this.playEff, this);
    this.#clearExplosion();
  }

  get #isOurs() {
    return this.data !== undefined && this.data.country === user.gunFight.bc;
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    const isOurs = this.#isOurs;
    const [width, height, foot] = data.size.split(',').map(Number);
    Object.assign(this.buildImg, { source: isOurs ? data.own : data.foe, width, height, x: -width / 2, y: foot - height });
    this.btn.visible = this.countGrp.visible = isOurs;
    this.tipsGrp.visible = false;
    // these follow the seconds by themselves
    untracked(() => {
      this.drawJoin();
      this.drawLane();
    });
  }

  // --- joining ---

  @observer protected drawJoin(): void {
    if (!this.#isOurs) return;
    const { st = 0, r } = user.gunFight;
    const { attendCd } = this.#war;
    const isHere = r === this.data!.index;
    const [text, isGray] = this.#look(st, attendCd, isHere);
    this.btn.label = i18n(text, attendCd);
    // who taps on until they are fit again goes out at once: that costs nothing
    this.btn.taps = text === Text.join ? 'shot' : 'once';
    UIUtils.setGrayFilter(this.btn, isGray);
  }

  #look(st: number, attendCd: number, isHere: boolean): [text: number, isGray: boolean] {
    if (st === 0) return [attendCd > 0 ? Text.joinsLater : Text.join, false];
    if (attendCd > 0 && !isHere) return [Text.joinsLater, true];
    if (isHere && st === 1) return [Text.fighting, true];
    return isHere && attendCd > 0 ? [Text.joinsLater, true] : [Text.join, false];
  }

  clickFunc(): unknown {
    const { st = 0, r } = user.gunFight;
    const { attendCd } = this.#war;
    const lane = this.data!.index;
    if (st === 0 && attendCd > 0) {
      const { k, v } = GunFightConfig.cleanMoney;
      CommonUtils.showCommonTipView({
        tipStr: i18n(Text.recover, `${v}${ItemConfig.getData(k)?.name ?? ''}`), tipAlign: 'center', tipStrVc: 0,
        // whoever has thought it over until they are fit again goes out for nothing
        okCallBack: () => (this.#war.attendCd > 0 ? this.#war.gunFightClearCd() : this.clickFunc()),
      });
    } else if (attendCd <= 0 && (st === 0 || r !== lane)) return this.#war.gunFightAttend(lane);
    return undefined;
  }

  /** How many fight for the lane, and how many go before the player. */
  @observer protected drawLane(): void {
    const camp = this.#isOurs ? user.gunFight.coures?.[user.gunFight.bc!] : undefined;
    if (!camp) return;
    const index = this.data!.index;
    const lane = camp.rvo.find(({ s }) => s === index);
    this.valueTxt.textFlow = lane ? tr1(Text.count, COLOUR, lane.an) : [];
    const before = lane && user.gunFight.r === index ? lane.ws.indexOf(user.userInfo.userId) : -1;
    this.tipsGrp.visible = before >= 0;
    this.tipsTxt.text = before < 0 ? '' : i18n(Text.waiting, before);
  }

  // --- the enemy has come through ---

  playEff({ data: { id } }: { data: { id: number } }): void {
    if (String(id) !== this.name) return;
    this.#clearExplosion();
    this.#explosion = MCComponent.obtain(EXPLOSION, 1);
    this.effectGrp.addChild(this.#explosion.movieClip);
    const shaking = tween(this.buildGrp);
    for (let i = 0; i < SHAKE.times; i++) shaking.to({ x: i % 2 ? SHAKE.reach : -SHAKE.reach }, SHAKE.ms);
    shaking.to({ x: 0 }, SHAKE.ms);
  }

  #clearExplosion() {
    stopTweens(this.buildGrp);
    this.buildGrp.x = 0;
    MCComponent.release(this.#explosion);
    this.#explosion = undefined;
  }
}
