/*
 * Draws a table of the joint bonus: a column for each quality row in the configuration, with an
 * entry for each star count from 0 to 10. Columns have a fixed height and scroll inside a window
 * whose height is fitted to the screen, so that it ends on a parting line. The bonus texts come
 * from the same view model call that the main view uses for a single hero.
 */
import { i18n } from '../../core/i18n.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { UiImage } from '../../engine/components/UiImage.ts';
import { HorizontalLayout, TileLayout } from '../../engine/layout/layouts.ts';
import { App } from '../../framework/App.ts';
import { WindowFit } from '../../framework/behaviors/WindowFit.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { HeroStarItemRenderer } from '../../ui/hero/HeroStarItemRenderer.ts';
import { ARROW_HEIGHT } from '../../ui/lists/ListArrows.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { DeployConfig, type PairRow } from './DeployConfig.ts';
import { DeployViewModel } from './DeployViewModel.ts';

const Text = { tips: 1655 } as const;
const STARS = { most: 10, places: 5, scale: 0.75 };
/** A column: its head, and a row for each number of stars. */
const COLUMN = { height: 1357, firstLine: 187, row: 117, lineWidth: 143, lineHeight: 3 };
/** What stands above and below the window, and in it above and below the columns. */
const AROUND = { window: 300, columns: 154 };
/** Ground and parting lines by quality. */
const LOOKS: Readonly<Record<number, readonly [ground: string, line: string]>> = {
  4: ['zhbs_img_zspz_png', 'zhbs_img_xx_png'], 5: ['zhbs_img_cspz_png', 'zhbs_img_xx1_png'],
  6: ['zhbs_img_hspz_png', 'zhbs_img_xx2_png'], 7: ['zhbs_img_jspz_png', 'zhbs_img_xx3_png'],
};

export interface DeployQualityView extends Skins.DeployQualityViewSkin {}

/** What two commands give together, by quality and stars. */
@UIDef(['skins.DeployQualityViewSkin', 'skins.DeployQualityItemSkin', 'skins.DeployQualityDescItemSkin'], 'UI_Popup_Top')
export class DeployQualityView extends PopupView {
  #list!: ListBind<DeployQualityItem>;

  protected override init(): void {
    super.init();
    this.tipsTxt.text = i18n(Text.tips);
    // The height depends on the screen, so it is worked out in a callback instead of once here.
    this.addComponent(WindowFit).fit = () => this.#fitRows();
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: DeployQualityItem, renderSkin: 'skins.DeployQualityItemSkin', tileDist: 1, arrowShow: true,
      layout: new TileLayout({ columns: 4, gapH: 3, gapV: 3 }),
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    this.#list.setListData(DeployConfig.getQualityBases());
  }

  /** Whole rows show above the arrow. */
  #fitRows() {
    const { firstLine, row, lineHeight } = COLUMN;
    // Everything but the whole rows. The line height is included so that the last visible line is
    // not cut.
    const around = AROUND.columns + ARROW_HEIGHT + firstLine + lineHeight;
    const room = App.StageUtils.getHeight() - App.StageUtils.above - AROUND.window - around;
    // Rounded down to whole rows: with 500 of room, 500 / 117 gives 4 rows, or 468, and 32 stay
    // unused. The columns then show 187 + 3 + 468 = 658, the lower edge of the line that starts at
    // 187 + 4 * 117 = 655.
    this.grpWindow.height = around + Math.floor(room / row) * row;
  }
}

interface DeployQualityItem extends Skins.DeployQualityItemSkin {}

/** One quality. */
class DeployQualityItem extends ListRow<PairRow | undefined> {
  /**
   * Ten lines part eleven entries: they start at 187, 304 and so on to 1240, and one more row ends
   * at the column height of 1357.
   */
  readonly #lines = Array.from({ length: STARS.most }, (_, index) => Object.assign(new UiImage(), {
    y: COLUMN.firstLine + COLUMN.row * index, width: COLUMN.lineWidth, height: COLUMN.lineHeight, touchEnabled: false,
  }));

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const part of [this, this.bgImg, this.lineGrp]) part.height = COLUMN.height;
    for (const line of this.#lines) this.lineGrp.addChild(line);
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { id, name } = this.data;
    // A quality without an entry gives an empty pair, so ground and lines get no source instead of
    // failing.
    const [ground, line] = LOOKS[id] ?? [];
    this.bgImg.source = ground;
    for (const image of this.#lines) image.source = line;
    ColorUtils.setTextColorByQuality(this.nameTxt, name, id);
    // Without this, a row drawn again would pile new entries on the old ones.
    this.itemGrp.removeChildren();
    for (let star = 0; star <= STARS.most; star++) this.itemGrp.addChild(new DeployQualityDescItem(id, star));
  }
}

interface DeployQualityDescItem extends Skins.DeployQualityDescItemSkin {}

/** What it gives at a number of stars. */
class DeployQualityDescItem extends Component {
  constructor(quality: number, star: number) {
    super();
    this.skinName = 'skins.DeployQualityDescItemSkin';
    const stars = this.starGrp.addChild(new HeroStarItemRenderer());
    stars.updateStar(star, STARS.places, STARS.scale, new HorizontalLayout({ gap: 0 }));
    const lines = DeployViewModel.getInst().getCurQualityDesc(quality, star);
    // Takes the first piece of each flow as plain text, so each flow needs at least one piece.
    this.descTxt.text = lines.map(([first]) => first.text).join('\n');
  }
}
