/*
 * Shows the boxes that need a key and opens them. The page lays out its cells by how many boxes
 * there are and redraws when it is resized or what it has read changes. Each cell compares the
 * counts of box and key, keeps the result as two bits and derives its labels, colours and buttons
 * from them. A tap counts again before it sends anything, and a box without a key may lead to the
 * video window instead.
 */
import { GameEvent } from '../../core/GameEvent.ts';
import { i18n } from '../../core/i18n.ts';
import type { ItemRow } from '../../core/items/Item.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { TableParse } from '../../core/tables/TableParse.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { Group } from '../../engine/components/Group.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { renew } from '../../engine/display/taps.ts';
import { RESIZED } from '../../engine/events.ts';
import { TileLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { largePicture } from '../../ui/items/GainCard.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { ResourceVideoView } from './ResourceVideoView.ts';

/** What the bag has of a box and its key, as bits. */
export const ST_NONE = 0;
/**
 * One bit for each of the two, so a box without its key is 2 and a key without a box is 1.
 */
export const ST_HAS_KEY = 1;
export const ST_HAS_BOX = 2;
/**
 * Both bits, 3: the one state in which a box can be opened.
 */
const CAN_OPEN = ST_HAS_KEY | ST_HAS_BOX;

const Text = { held: 401, open: 403, locked: 411, noKey: 415, noBox: 416, video: 432, noVideos: 2771 } as const;
const SOME = 0xffec80;
const GAP = 14;
const COLUMNS = 3;
/**
 * Size of a cell before scaling; the layout sums below rely on it.
 */
const CELL = { width: 220, height: 414 };
/** They stand in the middle, as large as there is room: four in two rows. */
const FEW = 4;
const FEW_SCALE = 1.4;

/** Boxes that want a key. */
export class ResourceBoxView extends Fragment {
  /** A list ends when its group is taken off: the page itself comes back. */
  readonly container = Object.assign(new Group(), { width: '100%', height: '100%' });
  /**
   * Kept in a field because onResume changes its columns for the list that already uses it.
   */
  readonly #layout = new TileLayout({ columns: COLUMNS, gapH: GAP, gapV: GAP });
  #list!: ListBind<ResourceBoxItem>;

  override onCreateView(): void {
    super.onCreateView();
    Object.assign(this, { width: '100%', height: '100%' });
    this.#list = this.addChild(this.container).addComponent(ListBind).initialize({
      render: ResourceBoxItem, layout: this.#layout, tileDist: 1,
      isShowExtend: true, extendTileDist: COLUMNS,
    });
    // The scale depends on the size of the page, so a new size needs a new layout.
    this.on(RESIZED, this.onResume, this);
  }

  override open(): void {
    this.onResume();
    // Opening the page counts as having seen the dot for videos.
    user.bag.setResBoxVideoRed(false);
  }

  override onResume(): void {
    const boxes = user.bag.getResBoxItems();
    const isFew = boxes.length <= FEW;
    // Four boxes stand two by two; any other number fills up to three columns.
    const columns = (this.#layout.columns = boxes.length === FEW ? FEW / 2 : Math.min(boxes.length, COLUMNS) || COLUMNS);
    // The last gap is taken off again. Four boxes in two columns are 2 * 234 - 14 = 454 wide and 2
    // * 428 - 14 = 842 high.
    const [wide, high] = [columns * (CELL.width + GAP) - GAP, Math.ceil(boxes.length / columns) * (CELL.height + GAP) - GAP];
    // The smallest limit wins: on a page of 720 by 1000 four boxes could grow 1.59 times in width
    // but 1.19 in height, so they get 1.19. Before the page has a width, and with more than four
    // boxes, the scale is 1.
    const scale = isFew && this.width ? Math.min(FEW_SCALE, this.width / wide, this.height / high) : 1;
    const width = isFew ? wide : '100%';
    // The height is divided by the scale so that the scaled container still fills the page: at 1.4
    // it is about 71%.
    Object.assign(this.container, { scaleX: scale, scaleY: scale, width, height: `${100 / scale}%`, horizontalCenter: 0 });
    this.#list.setListData(boxes);
  }

  /**
   * Runs onResume within an observer, so observable state read there, such as the bag's, brings a
   * new layout when it changes.
   */
  @observer protected follow(): void {
    this.onResume();
  }
}

/**
 * Merges with the class below, which gives parts of the skin such as btnOne and labKeys their
 * types.
 */
export interface ResourceBoxItem extends Skins.BagItemSkin {}

/** A box: opened one by one, or as many as there are keys for. */
export class ResourceBoxItem extends ListRow<ItemRow> {
  constructor() {
    super();
    this.skinName = 'skins.BagItemSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Bound once, when the parts exist; the handlers read the row's data at the tap, so they fit
    // whatever box it shows by then.
    this.btnP.addComponent(Click).trigger = () => this.#openMany();
    this.btnOne.addComponent(Click).trigger = () => this.#openOne();
  }

  protected override dataChanged(): void {
    const { data: box } = this;
    // A row can be without data, and then there is nothing to draw.
    if (!box) return;
    const { key, level, boxes, keys, state } = this.#counts();
    this.grpIcon.show({ itemData: box, showIcon: largePicture(box), count: boxes, showCount: true, from: GameEvent.FROM_BAG });
    ColorUtils.setTextColorByQuality(this.labName, box.name, box.quality);
    this.labHeld.text = i18n(Text.held);
    this.imgKey.source = ItemConfig.getData(key)?.icon;
    this.labKeys.text = BigNumUtils.format(keys);
    this.labKeys.textColor = Number(keys) > 0 ? SOME : TextColor._RED;
    // The level itself must be passed: for 50, the box is locked at 49 and free at 50.
    const isLocked = user.levels.passLevel < level;
    // Lock and key share the row by turns: one of the two groups is shown.
    this.grpLock.visible = isLocked;
    this.grpKey.visible = !isLocked;
    this.labLock.text = i18n(Text.locked, level);
    this.btnP.label = i18n(Text.open, box.batchusenum ?? 1);
    const isVideo = this.#isVideoOffered(state);
    const label = isVideo ? i18n(Text.video) : i18n(Text.open, 1);
    // whoever has tapped on until the last key was gone meant a chest
    if (this.btnOne.label !== label) renew(this.btnOne);
    // Set after the comparison, which needs the old label to notice the change between opening and
    // watching.
    this.btnOne.label = label;
    UIUtils.setGrayFilter(this.btnP, state !== CAN_OPEN);
    // The grey follows what the button does now: as a video button it depends on the videos left,
    // otherwise on box and key.
    UIUtils.setGrayFilter(this.btnOne, isVideo ? services.bag.videoLessNum === 0 : state !== CAN_OPEN);
    UIUtils.setNewImg(state === CAN_OPEN && !isLocked, this.btnOne);
  }

  /**
   * Reads the bag anew at each call, so a tap goes by the counts of that moment and not by those
   * last drawn. The box's param holds key and level; without it both are 0.
   */
  #counts() {
    const [key = 0, level = 0] = TableParse[','](this.data.param) ?? [];
    const boxes = user.bag.getCount(this.data.id);
    const keys = user.bag.getCount(key);
    const state = (Number(keys) > 0 ? ST_HAS_KEY : ST_NONE) | (Number(boxes) > 0 ? ST_HAS_BOX : ST_NONE);
    return { key, level, boxes, keys, state };
  }

  /**
   * Videos stand in just for a missing key: there must be a box, no key, and videos not switched
   * off.
   */
  #isVideoOffered = (state: number) => !services.bag.closeVideo && state === ST_HAS_BOX;

  /**
   * Also tells the player what is missing, so it belongs in a tap and not in drawing. If both are
   * missing, it refuses without a toast.
   */
  #canOpen(state: number): boolean {
    if (state === ST_HAS_BOX) ToastUtils.show(Text.noKey);
    if (state === ST_HAS_KEY) ToastUtils.show(Text.noBox);
    return state === CAN_OPEN;
  }

  #openMany() {
    const { boxes, keys, state } = this.#counts();
    if (!this.#canOpen(state)) return undefined;
    // The smallest of the three counts: 2 boxes and 5 keys open 2, if the batch allows that many.
    // A box without a batch size opens one.
    return user.bag.useItemRequest(this.data.id, Math.min(Number(boxes), Number(keys), this.data.batchusenum ?? 1));
  }

  #openOne() {
    const { key, state } = this.#counts();
    // Comes before #canOpen, which would answer the missing key with a toast instead of the offer.
    if (this.#isVideoOffered(state)) {
      if (services.bag.videoLessNum) App.ViewMgr.open(ResourceVideoView, { boxId: this.data.id, keyId: key });
      else ToastUtils.show(Text.noVideos);
      return undefined;
    }
    // lines tell what was in it: players go on with the next one
    return this.#canOpen(state) ? user.bag.useItemRequest(this.data.id, 1, undefined, true) : undefined;
  }
}
