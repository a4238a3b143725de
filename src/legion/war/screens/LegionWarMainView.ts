import { EventMgr } from '../../../boot/EventMgr.ts';
import { isLookedAt } from '../../../core/attention.ts';
import { clock as time } from '../../../core/Clock.ts';
import { i18n, tr1, tr2 } from '../../../core/i18n.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { route } from '../../../core/route.ts';
import { user } from '../../../core/user.ts';
import { DESIGN_HEIGHT } from '../../../core/screenBorders.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { closeView, openView } from '../../../core/views.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { ObserverBehavior } from '../../../framework/behaviors/ObserverBehavior.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { Wait } from '../../../framework/behaviors/Wait.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { escapeMarkup } from '../../../engine/text/markup.ts';
import '../../flag/LegionFlag.ts';
import { LegionUtils } from '../../LegionUtils.ts';
import { LegionWarState } from '../LegionWarDefine.ts';
import { clock, GREEN, LegionWarViewModel } from '../LegionWarViewModel.ts';
import { LegionWarMainItem } from './LegionWarMainItem.ts';
import { nameOf } from './nameOf.ts';

const { PREPARE, JOIN, JOIN_END, OPEN, CLOSE } = LegionWarState;
const Text = {
  labelled: 212, power: 2377, change: 1322, limit: 2890, signed: 2891, sign: 2892, record: 2903, nextPhase: 2911,
  wonLost: 2915, signedUp: 2917, officersOnly: 2919, changeLater: 2942, enemy: 2962, nobody: 2963,
} as const;
const SHOP = 3913;
const MERIT = 23;
/** Where the strongholds of the other legions lie. */
const SLOTS = [[25, 134], [390, 47], [281, 171], [15, 325], [356, 468]] as const;
/** The land between the panels on a screen of the usual height. On taller ones the strongholds lie apart, and are larger. */
const LAND = { height: 620, grown: 1.1, toLeft: 36 } as const;

/** Distance from the lower edge to the line that says whom the legion fights. */
const ENEMY_AT = { aboveSigning: 292, foot: 136 } as const;
/** All is loaded anew, after a lost line or lost replies. */
const BACK = ['LOGIN_EVENT_LOGIN_END', 'MISSED_MADE_UP'] as const;

export interface LegionWarMainView extends Skins.LegionWarMainViewSkin {}

/** Before and after the fight: whom the legion fights, when, and who takes part. */
@UIDef(['skins.LegionWarMainViewSkin', 'skins.LegionWarMainItemSkin', 'skins.LegionFlagSkin'], Layer.UI_Popup_Top)
export class LegionWarMainView extends PopupView {
  readonly #war = LegionWarViewModel.getInst();
  readonly #slots = SLOTS.map(() => new LegionWarMainItem());
  /** The phase that was last seen while the window was open. */
  curState: number | undefined;

  protected override init(): void {
    this.setHelp(() => ({ desc: i18n(this.#war.rule) }));
    this.changeBtn.label = i18n(Text.change);
    this.tipsTxt.text = i18n(Text.limit, this.#war.joinNum);
    for (const slot of this.#slots) this.itemGrp.addChild(slot);
    this.signBtn.onclick = () => this.#war.legionWarJoin();
    this.signBtn.addComponent(Reddot).listener = () => !user.legionWar.su && user.legionWar.state === JOIN;
    this.changeBtn.onclick = () => this.#changeTime();
    const ways = [
      [this.shopBtn, () => route(SHOP)], [this.scoreBtn, () => openView('LegionWarScoreView', { tgLegId: user.legion.lvo?.lid ?? 0 })],
      [this.rankBtn, () => openView('LegionWarRewardMainView')], [this.rewardBtn, () => openView('LegionWarRewardMainView')],
    ] as const;
    for (const [button, go] of ways) button.addComponent(Click).trigger = go;
  }

  override open(): void {
    super.open();
    this.#spread();
    this.#war.firstRed = false;
    const legions = user.legionWar.legionWarLoad();
    if (!user.legionWar.pl) new Wait(this.itemGrp, true).for(legions);
    // who comes back from the land sees no empty plates
    if (user.legionWar.state !== OPEN) this.getComponent(ObserverBehavior)!.startAll();
    // what others have decided while the line was lost
    for (const event of BACK) EventMgr.inst.on(event, this.#war.legionWarLoad, this.#war);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    this.curState = undefined;
    for (const event of BACK) EventMgr.inst.remove(event, this.#war.legionWarLoad, this.#war);
    this.#war.legionWarExit();
  }

  /** Closed by the player it leads back to what the legion does. */
  override closeWidget(): void {
    super.closeWidget();
    void openView('LegionActivityView');
  }

  #spread() {
    const spare = Math.max(0, this.height - DESIGN_HEIGHT);
    const [scale, toLeft] = spare > LAND.height * (LAND.grown - 1) ? [LAND.grown, LAND.toLeft] : [1, 0];
    this.itemGrp.height = LAND.height + spare;
    const down = this.itemGrp.height / LAND.height;
    this.#slots.forEach((slot, place) => {
      const [x, y] = SLOTS[place];
      Object.assign(slot, { x: x * scale - toLeft, y: y * down, scaleX: scale, scaleY: scale });
    });
  }

  #changeTime() {
    if (user.legionWar.state !== JOIN) ToastUtils.showTipsDownToUp(i18n(Text.changeLater));
    else if (this.#war.isOfficer) void openView('LegionWarTimeView');
    else ToastUtils.showTipsDownToUp(i18n(Text.officersOnly));
  }

  @observer protected updateResource(): void {
    this.merit.icon = ItemConfig.getData(MERIT)?.icon ?? '';
    this.merit.setText(BigNumUtils.format(user.resource.getResource(MERIT)));
  }

  @observer protected updateTime(): void {
    const { mainViewTimeDesc, stateCd } = this.#war;
    this.timeTxt.textFlow = tr2(mainViewTimeDesc);
    this.preTimeTxt.textFlow = mainViewTimeDesc ? [] : tr1(Text.nextPhase, GREEN, clock(stateCd));
  }

  @observer protected updateState(): void {
    const { state } = user.legionWar;
    const before = this.curState;
    this.curState = state;
    const isJoining = state === JOIN || state === JOIN_END;
    this.signGrp.visible = this.signBtn.visible = this.signTxt.visible = this.changeBtn.visible = isJoining;
    this.enemyGrp.bottom = isJoining ? ENEMY_AT.aboveSigning : ENEMY_AT.foot;
    // the phase may come after the window, or have passed unseen without a line; whoever is in the shop comes out first
    if (state === OPEN) {
      if (!isLookedAt(this)) return void time().passSecond;
      closeView('LegionWarMainView');
      App.SceneMgr.runScene(SceneId.LEGIONWAR);
    } else if (state === JOIN && (before === CLOSE || before === PREPARE)) this.#war.legionWarLoad();
  }

  @observer protected updateEnemy(): void {
    const { enemyLegion: enemy } = this.#war;
    const { sc = 0, w = 0, f = 0 } = enemy ?? {};
    this.legionFightTxt.textFlow = tr1(Text.labelled, i18n(Text.power), TextColor._GRAY, BigNumUtils.format(sc));
    this.legionScoreTxt.textFlow = tr1(Text.labelled, i18n(Text.record), TextColor._GRAY, i18n(Text.wonLost, w, f));
    const [colour, name] = enemy ? [TextColor._GRAY, escapeMarkup(nameOf(enemy.sa, enemy.n))] : [TextColor._RED, i18n(Text.nobody)];
    this.legionNameTxt.textFlow = user.legionWar.pl ? tr1(Text.enemy, colour, name) : [];
    this.flagGrp.visible = this.legionFightTxt.visible = this.legionScoreTxt.visible = enemy !== undefined;
    this.imgNobody.visible = !enemy;
    this.flag.updateData(LegionUtils.getFlagData(enemy?.pf));
  }

  @observer protected updateSigned(): void {
    const { su, jn = 0, pl, state } = user.legionWar;
    const { entranceDesc, joinNum } = this.#war;
    this.signBtn.label = i18n(su ? Text.signedUp : Text.sign);
    UIUtils.setGrayFilter(this.signBtn, Boolean(su) || state !== JOIN);
    // a tap on a grey one tells why
    UIUtils.setGrayFilter(this.changeBtn, state !== JOIN || !this.#war.isOfficer);
    this.signTxt.textFlow = pl ? tr1(Text.signed, TextColor._GRAY, jn, TextColor._WHITE, joinNum) : [];
    this.warBeginTxt.textFlow = state === JOIN || state === JOIN_END ? entranceDesc : [];
  }

  @observer protected updateSlots(): void {
    const { pl } = user.legionWar;
    // no empty strongholds while the legions are on their way
    this.#slots.forEach((slot, place) => Object.assign(slot, { visible: pl !== undefined, data: pl?.[place] }));
  }
}
