import { i18n, htmlParser } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Label } from '../../engine/text/Label.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import '../../heroes/LivingFigure.ts';
import '../../ui/hero/HeroFigure.ts';
import { ARROW_HEIGHT } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { openView } from '../../core/views.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { SingletonActivityView } from '../framework/SingletonActivityView.ts';
import { showTimeLeft } from '../framework/showTimeLeft.ts';
import { OpenServerChallItem } from './OpenServerChallItem.ts';
import { OpenServerChallViewModel } from './OpenServerChallViewModel.ts';

const Text = { help: 8160, chapter: 160, challenge: 1509, ranking: 8164 } as const;
const BUFF = { size: 20, stroke: 1, strokeColor: 0 };
/** The first bosses are in sight without scrolling; each later one comes below the one before him. */
const ABOVE = 2;
/** Of a row of the ladder, and of what stands above and below it. */
const HEIGHT = { row: 132, around: 572 };
/** While more follows, an arrow takes the room of a wide gap at the foot. */
const GAP = { least: 6, arrow: 22 };
/** On taller phones the boss grows with his land, by half as much. */
const TALL = { from: 1280, share: 0.5 };

export interface OpenServerChallMainView extends Skins.OpenServerChallMainSkin {}

/** The bosses of the ladder; the next one stands in the light. */
@UIDef(['skins.OpenServerChallMainSkin', 'skins.OpenServerChallItemSkin'], 'UI_Popup_Top')
export class OpenServerChallMainView extends SingletonActivityView {
  readonly #model = OpenServerChallViewModel.getInst();
  readonly #ladder = new VerticalLayout({ paddingTop: ARROW_HEIGHT + 2 });
  #list!: ListBind<OpenServerChallItem>;
  /** The boss that the player was last led to. */
  #next = 0;

  override hasShade(): boolean {
    return true;
  }

  protected override init(): void {
    super.init();
    this.setHelp({ desc: i18n(Text.help) });
    this.#list = this.grpChapter.addComponent(ListBind).initialize(
      { render: OpenServerChallItem, renderSkin: 'skins.OpenServerChallItemSkin', layout: this.#ladder, arrowShow: true },
    );
    this.labCheck.addComponent(Click).trigger = () => openView('OpenSeverBuffView');
    this.btnChallenge.showLabel(i18n(Text.challenge));
    this.btnChallenge.onclick = () => this.#model.reqChallenge();
    this.btnRank.showLabel(i18n(Text.ranking), false);
    this.btnRank.onclick = () => this.#model.reqRank();
  }

  override open(): void {
    super.open();
    // on tall phones whole rows fill it, also where it ends
    const room = this.height - HEIGHT.around;
    const gap = Math.ceil(room / Math.floor(room / (HEIGHT.row + GAP.least))) - HEIGHT.row;
    this.#ladder.gap = gap < GAP.arrow ? GAP.least : gap;
    this.grpBoss.scaleX = this.grpBoss.scaleY = 1 + TALL.share * Math.max(0, App.StageUtils.getHeight() / TALL.from - 1);
    const { data } = this.#model.getModel();
    const award = data?.cVo?.iiVo?.f;
    if (award) this.iconBig.show({ itemData: ItemConfig.getData(award.k), count: award.v });
  }

  override close(): void {
    super.close();
    this.#model.setChapterId();
    this.#next = 0;
  }

  /** The next boss steps forward, also when the reply that told of the last one's fall got lost. */
  @observer protected followNext(): void {
    const model = this.#model.getModel();
    const next = model.data && model.curChallengeConfId;
    if (next && next !== this.#next) this.#model.setChapterId((this.#next = next));
  }

  @observer protected drawChapters(): void {
    const chosen = this.#model.curSelChapterData?.confData.id;
    const rows = this.#model.getModel().chapterBossDatas.map((boss) => (
      { ...boss, isSelected: boss.confData.id === chosen, onTap: () => this.#model.setChapterId(boss.confData.id) }));
    this.#list.setListData(rows).startAt(rows.findIndex(({ isSelected }) => isSelected) - ABOVE + 1, chosen);
  }

  @observer protected drawBoss(): void {
    const { curSelChapterData: boss, isChallengeable, isClose } = this.#model;
    if (!boss) return;
    this.labChapter.text = i18n(Text.chapter, boss.confData.l);
    this.awards.showAwards(boss.confData.r);
    // who has no large picture comes as he fights
    const { md } = boss.confData.mvo;
    this.figure.show(md);
    this.grpBsEff.show(TableReader.row('skin_base', md)?.bodypic ? 0 : md);
    this.imgDead.visible = boss.isPass;
    for (const figure of [this.figure, this.grpBsEff]) UIUtils.setGrayFilter(figure, boss.isPass);
    UIUtils.setGrayFilter(this.btnChallenge, !isChallengeable || isClose);
  }

  @observer protected drawBuffs(): void {
    this.grpGetBuff.removeChildren();
    for (const [id, value] of this.#model.getActivieBuffDatas) {
      this.grpGetBuff.addChild(Object.assign(new Label(), BUFF, { textFlow: htmlParser(HeroUtils.getAttrStrT(id, value)) }));
    }
  }

  @observer protected drawTime(): void {
    showTimeLeft(this.page, this.#model.getModel());
  }
}
