/*
 * Presents the outcome of a finished battle: victory or defeat, the rankings by kills and by
 * score, the player's own standing and the best fighter. One observer redraws all of this from
 * user.gunFight, while another counts down with the clock and finally closes the window. Leaving
 * for the home scene happens just when the player is still on the battle map.
 */
import { i18n, tr1 } from '../../../core/i18n.ts';
import { SceneId } from '../../../core/kinds/SceneId.ts';
import { AppearanceKind } from '../../../core/kinds/AppearanceKind.ts';
import { clock } from '../../../core/Clock.ts';
import { user } from '../../../core/user.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import type { SpineAnimator } from '../../../framework/animation/SpineAnimator.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { arm } from '../../../heroes/commander/Role.ts';
import { uniformOf } from '../../../heroes/commander/uniforms.ts';
import { HeroUtils } from '../../../heroes/HeroUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { UIView } from '../../../ui/views/UIView.ts';
import { GunFightCamp, GunFightRankType } from '../GunFightDefine.ts';
import type { GunFightRankRecord } from '../GunFightRecord.ts';
import { GunFightViewModel } from '../GunFightViewModel.ts';
import { fullName } from '../map/GunFightSceneRankItem.ts';

const Text = { kills: 3248, score: 3249, closesIn: 3250, place: 3270, ownScore: 3271 } as const;
const COUNT = 10;
const GROUND = { won: 'zjm_img_zdsl_png', lost: 'zjm_img_zdsb_png' } as const;
const WINNER = { red: 'qhjz_fonts_ldsl1_png', blue: 'qhjz_fonts_hdsl_png' } as const;
const SCALE = 1.2;

export interface GunFightResultView extends Skins.GunFightResultViewSkin {}

/** The battle is over. Who doesn't close this is led away from the map after some seconds. */
@UIDef(['skins.GunFightResultViewSkin', 'skins.GunFightResultItemSkin'], Layer.UI_Popup_Top)
export class GunFightResultView extends UIView {
  /**
   * Runs left until the window closes itself. open sets it back to COUNT, as the same view may be
   * shown again.
   */
  curCount = COUNT;
  #kills!: ListBind<GunFightResultItem>;
  #scores!: ListBind<GunFightResultItem>;
  #best: SpineAnimator | undefined;

  override holds() {
    return 'moment' as const;
  }

  protected override init(): void {
    this.closesBy(this.tipsTxt);
    const list = (group: typeof this.killGrp) => group.addComponent(ListBind).initialize({
      render: GunFightResultItem, renderSkin: 'skins.GunFightResultItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 4 }),
    });
    this.#kills = list(this.killGrp);
    this.#scores = list(this.scoreGrp);
  }

  override open(): void {
    super.open();
    for (const { itemList } of [this.#kills, this.#scores]) itemList.scrollToTop();
    this.curCount = COUNT;
  }

  closeView(): void {
    this.closeWidget();
    // Checked because the result can also be open elsewhere, where the player should stay in their
    // present scene.
    if (GunFightViewModel.getInst().isInGunFightScene) App.SceneMgr.runScene(SceneId.HOME);
  }

  override close(...given: Parameters<UIView['close']>): void {
    super.close(...given);
    HeroUtils.removeHeroAnimator(this.#best);
    // Cleared along with the removal, so that the next showBest starts from no animator instead of
    // handing on a removed one.
    this.#best = undefined;
  }

  @observer protected updateResult(): void {
    const { win, bc, krvos = [], srvos = [] } = user.gunFight;
    // Seen from the player: 1 is their victory, and any other value, undefined included, is drawn
    // as a defeat.
    const isWon = win === 1;
    this.bgImg.source = isWon ? GROUND.won : GROUND.lost;
    this.titleImg.visible = isWon;
    // Works out the winning camp from the player's camp and outcome. Red and won gives red, red
    // and lost gives blue, blue and won gives blue, and blue and lost gives red, because false
    // equals false.
    this.winImg.source = (bc === GunFightCamp.RED) === isWon ? WINNER.red : WINNER.blue;
    const rows = (type: number, ranks: readonly GunFightRankRecord[]) => ranks.map((dataVo) => ({ type, dataVo }));
    this.#kills.setListData(rows(GunFightRankType.KILL, krvos));
    this.#scores.setListData(rows(GunFightRankType.SCORE, srvos));
    this.#showOwn(srvos);
    this.#showBest();
  }

  /** Where the player stands among the best, else what they have reached, and how their prizes come. */
  #showOwn(ranks: readonly GunFightRankRecord[]) {
    const { psc = 0 } = user.gunFight;
    // findIndex gives -1 for a player who isn't listed, so 0 means no place, and index 2 becomes
    // place 3. The ranking passed in is the one by score, so a place by kills alone doesn't count
    // here.
    const place = ranks.findIndex(({ aid }) => aid === user.userInfo.userId) + 1;
    // Hidden for a player with neither a place nor any score.
    this.ownTxt.visible = place > 0 || psc > 0;
    this.ownTxt.textFlow = place ? tr1(Text.place, place) : tr1(Text.ownScore, psc);
  }

  #showBest() {
    const { mvp, bc, krvos = [], srvos = [] } = user.gunFight;
    this.nameTxt.text = mvp?.n ?? '';
    this.heroGrp.visible = mvp !== undefined;
    if (!mvp) return;
    // in the colours in which they have fought: the record itself lacks their camp
    const ranked = [...srvos, ...krvos].find(({ n }) => n === mvp.n);
    const figure = ranked ? uniformOf(mvp.m, ranked.aid, ranked.c === bc) : mvp.m;
    // The former animator is passed in and the result kept, so that repeated updates work on one
    // figure and close can remove it.
    this.#best = HeroUtils.addHeroAnimator(this.heroGrp, this.#best, figure, SCALE);
    arm(this.#best, mvp.ap?.[AppearanceKind.WEAPON]);
  }

  @observer protected countDown(): void {
    // Read for the subscription alone: it makes this method run again as the clock's second
    // passes.
    void clock().passSecond;
    // Takes one off before showing, so a count of 10 is next shown as 9, and the run that reaches
    // 0 closes the view instead of writing a text.
    this.curCount--;
    if (this.curCount <= 0) this.closeView();
    else this.tipsTxt.text = i18n(Text.closesIn, this.curCount);
  }
}

interface GunFightResultItem extends Skins.GunFightResultItemSkin {}

class GunFightResultItem extends ListRow<{ type: number; dataVo: GunFightRankRecord }> {
  /**
   * Both rankings use this row: type picks the caption for the value, and the background marks the
   * player's own entry.
   */
  protected override dataChanged(): void {
    const { type, dataVo } = this.data;
    this.nameTxt.text = fullName(dataVo);
    this.valueTxt.text = i18n(type === GunFightRankType.KILL ? Text.kills : Text.score, dataVo.v);
    this.bgImg.visible = dataVo.aid === user.userInfo.userId;
  }
}
