/*
 * Shows the result of a battle from one WarReportData, which may carry a report, boss figures in
 * extra.fsv, or both; for the total and the best unit the boss figures go first. Opening fills the
 * parts one after the other and fits the panel last, since its height depends on the awards and
 * the feature's widget. The award icons made on opening are kept until close, which passes them on
 * to fly to the bag.
 */
import { BigNumUtils } from '../../../../core/values/BigNumUtils.ts';
import { i18n, tr1 } from '../../../../core/i18n.ts';
import { ItemConfig } from '../../../../core/items/ItemConfig.ts';
import type { ItemRow } from '../../../../core/items/Item.ts';
import { OpenUtils } from '../../../../core/gates/OpenUtils.ts';
import type { Point } from '../../../../engine/display/space.ts';
import { UIDef } from '../../../../framework/views/UIDef.ts';
import { CommIcon } from '../../../../ui/icons/CommIcon.ts';
import { CommonUtils } from '../../../../ui/popups/CommonUtils.ts';
import { Layer } from '../../../../ui/views/Layer.ts';
import { percentOf } from '../../results/BattleStatisticsItemRenderer.ts';
import { VictoryEffects } from '../../results/VictoryEffects.ts';
import { headPicture, skinPicture } from '../armyHead.ts';
import { styleOf } from '../playback/styleOf.ts';
import type { WarReportData } from './WarReportData.ts';
import { WarReportPopup } from './WarReportPopup.ts';

const Text = { damage: 176, share: 177, total: 178, percent: 1909, rates: 2541 } as const;
const VICTORY = 'zjm_img_zdsl_png';
const BETWEEN_RATES = '、';
const BEST_PLACE = { x: 191, y: 410 };
const HERO = 2;
const BAG_SLOT = 2;
/** Of the panel, and where the way back begins. Without anything to show below the statistics all of it moves up. */
const PANEL = { height: 622, back: 772, unused: 130 };
/** The room for what all have done together. */
const DAMAGE = { alone: 90, aboveLine: 44 };
const FLYING_ICONS = 4;

/** The unit that has done most. */
interface Best {
  name: string;
  damage: number;
  /** Of its side's damage, 0 to 1. */
  share: number | string;
  quality?: number;
  icon?: string | number;
}

export interface CommonWarReportView extends Skins.CommonWarReportSkin {}

/** The result of a battle: who did best, what it brings, and whatever the feature adds. */
@UIDef('skins.CommonWarReportSkin', Layer.UI_Popup_Top)
export class CommonWarReportView extends WarReportPopup {
  private readonly best = CommIcon.create().pos(BEST_PLACE.x, BEST_PLACE.y);
  private icons: CommIcon[] = [];
  /** Where the awards fly to. */
  private bag?: Point;
  private readonly effects = new VictoryEffects(this);

  protected override init() {
    this.initPopup(this.btnBack, this.btnHurt);
    this.grp1.addChild(this.best);
  }

  override open(data: WarReportData) {
    super.open(data);
    this.openPopup(data, this.btnBack, this.labTitleName);
    for (const title of [this.imgTitle, this.imgZdsl1, this.imgZdsl2]) title.source = data.titleImg ?? VICTORY;
    this.showButton(data.right);
    this.showDamage(data);
    this.showBest(bestOf(data));
    this.showAwards(data);
    // The widget must exist before the sizes are set. A line takes its room from the damage area,
    // which shrinks from 90 to 44; another kind of widget uses the awards' place and keeps the
    // panel at full height.
    const widget = this.initWidget(data);
    const hasLine = Boolean(widget?.isLine);
    this.grpDamage.height = hasLine ? DAMAGE.aboveLine : DAMAGE.alone;
    // a line alone stands above the awards' place
    this.fitPanel(Boolean(data.ob?.length || (widget && !hasLine)));
    // closing leaves the scene, and the bag's button with it
    this.bag = OpenUtils.getFallPos(BAG_SLOT);
    // Needs a report that is won and a style with a victory entry. Boss figures without a report
    // keep the plain title, and the effects don't start.
    const isCelebrated = Boolean(data.fr?.w && styleOf(data.fr).victory);
    this.imgTitle.visible = !isCelebrated;
    this.imgZdsl1.visible = this.imgZdsl2.visible = false;
    if (isCelebrated) this.effects.startPlayEff();
  }

  /**
   * The field is emptied before the icons are handed on, so that closing twice doesn't send the
   * same icons again.
   */
  override close() {
    super.close();
    this.effects.clearAllEff();
    const { icons, bag } = this;
    this.icons = [];
    CommonUtils.propPlayAnim(this.grpList, bag, FLYING_ICONS, icons);
  }

  /**
   * Both constraints are written each time, NaN for the one not in use, so nothing of an earlier
   * opening's place remains.
   */
  private showButton(right: number | undefined) {
    const place = right === undefined ? { horizontalCenter: 0, right: NaN } : { horizontalCenter: NaN, right };
    Object.assign(this.btnBack, place);
  }

  /**
   * In use, the panel is 622 high and the button stands at 772. Otherwise both lose 130, which
   * makes 492 and 642, and the line is hidden.
   */
  private fitPanel(isUsed: boolean) {
    const up = isUsed ? 0 : PANEL.unused;
    this.imgLine.visible = isUsed;
    this.imgPanel.height = PANEL.height - up;
    this.btnBack.y = PANEL.back - up;
  }

  private showDamage({ fr, extra }: WarReportData) {
    this.labTotalHurt.text = i18n(Text.total, BigNumUtils.format(extra?.fsv?.all ?? fr?.aa.d ?? 0));
    // Fractions become percentages: 0.1 and 0.25 read 10%、25%. No rates, or an empty list, end in
    // an empty text, and the label then leaves the layout, too.
    const rates = extra?.rate?.map((rate) => `${BigNumUtils.mult(rate, 100)}%`).join(BETWEEN_RATES);
    this.labRateHurt.text = rates ? i18n(Text.rates, rates) : '';
    this.labRateHurt.visible = this.labRateHurt.inLayout = Boolean(rates);
  }

  private showBest(best: Best | undefined) {
    this.grp1.visible = best !== undefined;
    // An empty icon is passed on as it is, and the face is set before the early return: showFace
    // is called even when nobody is best.
    const head = best?.icon && headPicture(best.icon);
    this.figBest.showFace(head);
    if (!best) return;
    const { name, damage, share, quality = 0 } = best;
    this.labHeroName.text = name;
    this.labHurt.textFlow = tr1(Text.damage, BigNumUtils.format(damage));
    this.labHurtPerc.textFlow = tr1(Text.share, i18n(Text.percent, percentOf(share)));
    // The best unit is no item from the tables. A row with just these fields is made up for the
    // icon, hence the cast.
    this.best.updatData({ itemData: { type: HERO, name, quality, icon: head } as ItemRow, isClick: false });
  }

  private showAwards({ ob }: WarReportData) {
    this.grpList.removeChildren();
    this.icons = (ob ?? []).map(({ k, v }) =>
      CommIcon.create({ itemData: ItemConfig.getData(k), count: v, isBottom: false, isClick: false }));
    for (const icon of this.icons) this.grpList.addChild(icon);
  }

  private initWidget({ extra }: WarReportData) {
    this.grp2.removeChildren();
    if (!extra?.widget) return undefined;
    // The widget is added first and gets its data second. It is returned so that open can ask
    // whether it is a line.
    return Object.assign(this.grp2.addChild(new extra.widget()), { data: extra.data });
  }
}

/** The lead character is the best only when it has done more than all others. */
function bestOf({ fr, extra }: WarReportData): Best | undefined {
  if (extra?.fsv) {
    const { n, h, p, qa, i } = extra.fsv;
    return { name: n, damage: h, share: p, quality: qa, icon: i };
  }
  const { mvp, sm, n = '', ad = 0, d = 0, h } = fr?.aa ?? {};
  // The loose comparison stops null and undefined, but lets a key of 0 through.
  const unit = mvp == null ? undefined : sm?.[mvp];
  // Without a known best unit nobody is shown, whatever the lead character has done.
  if (!unit) return undefined;
  // On a tie the unit stays the best. With ad 500, a unit at 400 and d 2000 the lead is shown with
  // a share of 0.25; a d of 0 gives 0.
  if (ad > unit.d) return { name: n, damage: ad, share: d ? BigNumUtils.divided(ad, d) : 0, icon: h && skinPicture(h) };
  return { name: unit.n, damage: unit.d, share: unit.dp, quality: unit.qa, icon: unit.ic };
}
