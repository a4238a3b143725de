import { EventMgr } from '../../../boot/EventMgr.ts';
import { MCComponent } from '../../../core/clips/MCComponent.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { htmlParser, i18n, tr1 } from '../../../core/i18n.ts';
import { keyValues } from '../../../core/tables/keyValues.ts';
import { user } from '../../../core/user.ts';
import { BigNumUtils } from '../../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { stopTweens, tween } from '../../../engine/animation/tweens.ts';
import { Component } from '../../../engine/components/Component.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { HeroUtils } from '../../../heroes/HeroUtils.ts';
import { ItemConfig } from '../../../core/items/ItemConfig.ts';
import { showsChosen } from '../../../engine/display/subjects.ts';
import { ItemUtils } from '../../../ui/items/ItemUtils.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { BuildViewModel } from '../BuildViewModel.ts';
import { EquipConfig } from '../EquipConfig.ts';
import { EquipConst } from '../EquipConst.ts';
import type { Uid } from '../EquipVo.ts';
import type { CellEntry, KindEntry } from '../PotentialViewModel.ts';

const Field = { picture: 3, mark: 4, clip: 5 } as const;
const Text = { held: 250, activate: 960, name: 961, attribute: 962, suit: 963, none: 964, kind: 966, active: 140, notActive: 141 } as const;
const COMPLETE = 'zbqn_mc_jihuo';
/** From this place on the cells stand right of the picture. */
const RIGHT = 4;
const REBUILT_BY = [GameEvent.HERO_ITEM_TAP, GameEvent.CHOOSE_EUIPE, GameEvent.OPT_EQUIP];

export interface EquipPotentialView extends Skins.EquipPotentialSkin {}

/** Potential: cells around the picture of their kind. */
@UIDef(['skins.EquipPotentialSkin', 'skins.EquipPotentialItemSkin', 'skins.EquipSelPotentialItemSkin'])
export class EquipPotentialView extends Fragment {
  readonly #model = BuildViewModel.getInst();
  #cells: EquipPotentialItem[] = [];
  /** Of the piece that is drawn. */
  #uid: Uid | undefined;
  #kinds!: ListBind<EquipSelPotentialItem>;
  /** The kind drawn last: within it, cells that become active float. */
  #drawn: number | undefined;
  #glow: { name: string; clip: MCComponent } | undefined;
  #cheer: MCComponent | undefined;

  override onCreateView(): void {
    showsChosen(this, () => `${this.#model.currentPos} ${this.#model.curSelCellId}`);
    this.#kinds = this.grpKinds.addComponent(ListBind)
      .initialize({ render: EquipSelPotentialItem, layout: new VerticalLayout({ gap: 3 }), arrowShow: false });
    this.btnActive.label = i18n(Text.activate);
    this.btnActive.onclick = () => this.#model.reqActiveCell();
    this.btnActive.addComponent(Reddot).listener = () => this.#model.curCellRed;
    super.onCreateView();
  }

  override open(): void {
    this.#kinds.initialize({}, ({ potentialType }: KindEntry) => {
      if (potentialType !== this.#drawn) this.#model.setPotentialType(potentialType);
    });
    for (const event of REBUILT_BY) EventMgr.inst.on(event, this.initView, this);
    EventMgr.inst.on(GameEvent.ACTIVE_POTENTIAL, this.#celebrate, this);
    this.initView();
  }

  override close(): void {
    this.#kinds.initialize({});
    this.#model.setCellId();
    this.#model.setPotentialType();
    this.#drawn = undefined;
    for (const event of REBUILT_BY) EventMgr.inst.remove(event, this.initView, this);
    EventMgr.inst.remove(GameEvent.ACTIVE_POTENTIAL, this.#celebrate, this);
    this.#showGlow('');
    this.#endCheer();
  }

  /** Begins anew with the piece that is shown now. */
  initView(): void {
    const model = this.#model;
    const piece = model.currentEquip;
    this.#uid = piece?.uid;
    this.grpName.visible = piece !== undefined;
    if (piece) ColorUtils.setTextColorByQualityAndType(this.labEquip, piece.config.name, piece.config.quality);
    this.grpHas.visible = model.meetShowPotential;
    this.grpNone.visible = piece !== undefined && !model.meetShowPotential;
    this.labNone.text = i18n(Text.none);
    this.visible = piece !== undefined;
    if (!piece || !model.meetShowPotential) return;
    this.grpCells.removeChildren();
    this.#drawn = undefined;
    model.setPotentialType(model.getCurSelPotentialType(piece.uid));
    this.#cells = model.getDatas().map((entry) => {
      const cell = Object.assign(new EquipPotentialItem(), EquipConst.cellPos[entry.index - 1]);
      cell.addComponent(Click).trigger = () => model.setCellId(cell.entry?.id);
      this.grpCells.addChild(cell);
      cell.show(entry, false);
      return cell;
    });
    this.drawCells();
  }

  /** A piece also goes without the player taking it off: when it is turned into another one. */
  @observer protected followPiece(): void {
    if (this.#model.currentEquip?.uid !== this.#uid) this.initView();
  }

  @observer protected drawCells(): void {
    const model = this.#model;
    const kind = model.curSelPotentialType;
    if (!model.meetShowPotential || kind === undefined) return;
    const entries = model.getDatas();
    const links = this as unknown as Record<string, Skins.EquipPotentialSkin['imgLink1']>;
    this.#cells.forEach((cell, place) => {
      const entry = entries[place];
      if (!entry) return;
      cell.show(entry, kind === this.#drawn);
      const { potentialActiveLinkSource, potentialLinkSource } = EquipConst;
      links[`imgLink${entry.index}`].source = (entry.state ? potentialActiveLinkSource : potentialLinkSource)[place];
    });
    const isComplete = model.judeIsActiveByPotentialTabType(model.currentEquip!.uid, kind);
    this.imgBigIcon.source = EquipConfig.getPotentialInfoById(kind, Field.picture);
    UIUtils.setGrayFilter(this.imgBigIcon, !isComplete);
    this.#showGlow(isComplete ? EquipConfig.getPotentialInfoById(kind, Field.clip) : '');
    this.#drawn = kind;
  }

  @observer protected drawChosenCell(): void {
    const model = this.#model;
    const { curSelCellId: cell, curSelPotentialType: kind, currentEquip: piece } = model;
    if (!cell || !kind || !piece || !model.meetShowPotential) return;
    const { name, attr, consume } = EquipConfig.getPotentialConfById(cell)!;
    const attribute = keyValues.str2kv1(attr);
    const cost = keyValues.str2kv1(consume);
    this.labName.textFlow = tr1(Text.name, name);
    this.labPotentialType.text = i18n(Text.kind);
    this.imgPotentialType.source = EquipConfig.getPotentialInfoById(kind, Field.mark);
    this.labAttr.textFlow = tr1(Text.attribute, HeroUtils.getAttrStrT(attribute.k, attribute.v));
    this.labSuitAttr.textFlow = tr1(Text.suit, model.getPotentialSuitDes(kind, piece.config.equipsuitid));
    const colour = ItemUtils.isEnough(cost.k, cost.v) ? TextColor._GREEN : TextColor._RED;
    this.costItem.icon = ItemConfig.getData(cost.k)?.icon ?? '';
    this.costItem.setContent(i18n(Text.held, colour, BigNumUtils.format(user.bag.getCount(cost.k)), cost.v));
    const isActive = model.judeCellIsActiveByUidAndCellId(piece.uid, cell);
    const isOpen = !isActive && model.judeCellCanActiveByCellId(piece.uid, cell);
    this.imgHadActive.visible = isActive;
    this.grpCost.visible = isOpen;
    this.labLockDes.visible = !isActive && !isOpen;
    if (this.labLockDes.visible) this.labLockDes.textFlow = htmlParser(model.getActiveCellCondDes(cell));
  }

  @observer protected drawKinds(): void {
    if (this.#model.meetShowPotential) this.#kinds.setListData(this.#model.potentialTabData);
  }

  /** The light of a complete kind, as long as it shows. */
  #showGlow(name: string) {
    if (this.#glow?.name === name) return;
    this.grpMc2.removeChildren();
    MCComponent.release(this.#glow?.clip);
    this.#glow = name ? { name, clip: MCComponent.obtain(name, -1) } : undefined;
    if (this.#glow) this.grpMc2.addChild(this.#glow.clip.movieClip);
  }

  #celebrate() {
    this.#endCheer();
    this.#cheer = MCComponent.obtain(COMPLETE, 1);
    this.grpMc1.addChild(this.#cheer.movieClip);
  }

  #endCheer() {
    this.grpMc1.removeChildren();
    MCComponent.release(this.#cheer);
    this.#cheer = undefined;
  }
}

interface EquipPotentialItem extends Skins.EquipPotentialItemSkin {}

/** A cell: its icon stands on the side of the picture. */
class EquipPotentialItem extends Component {
  entry: CellEntry | undefined;

  constructor() {
    super();
    this.skinName = 'skins.EquipPotentialItemSkin';
  }

  show(entry: CellEntry, isFloating: boolean): void {
    const isNew = isFloating && this.entry?.state === false && entry.state;
    this.entry = entry;
    const { name, icon } = EquipConfig.getPotentialConfById(entry.id)!;
    const isRight = entry.index >= RIGHT;
    this.grpIcon.x = isRight ? 65 : 0;
    this.imgActive.x = isRight ? 62 : -8;
    for (const label of [this.labName, this.labState]) {
      Object.assign(label, isRight ? { right: 80, left: undefined } : { left: 70, right: undefined });
    }
    this.labName.text = name;
    this.imgIcon.source = icon;
    this.imgFrame.source = entry.state ? 'zz_img_cell1_png' : 'zz_img_cell_png';
    Object.assign(this.labState, {
      text: i18n(entry.state ? Text.active : Text.notActive), textColor: entry.state ? TextColor.GREEN : TextColor.RED,
    });
    this.imgSel.visible = entry.isSel;
    if (isNew) this.#float();
  }

  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.imgActive);
    this.imgActive.visible = false;
  }

  #float() {
    const mark = this.imgActive;
    stopTweens(mark);
    Object.assign(mark, { visible: true, alpha: 1, y: 70 });
    tween(mark).to({ alpha: 0, y: -20 }, 1000).call(() => {
      mark.visible = false;
    });
  }
}

interface EquipSelPotentialItem extends Skins.EquipSelPotentialItemSkin {}

/** A kind of potential, and whether the way to the next is open. */
class EquipSelPotentialItem extends ListRow<KindEntry | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.EquipSelPotentialItemSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { potentialType, isSel, state, isCanActive } = data;
    this.labName.text = BuildViewModel.getInst().getPotentialNameById(potentialType);
    this.labName.textColor = isSel ? 0xefede9 : 0xcec5ac;
    this.imgSel.visible = isSel;
    this.imgState.source = state ? 'zz_img_jhjt_png' : 'zz_img_wjt_png';
    this.imgState.visible = potentialType !== EquipConfig.getLastPotential();
    this.imgRed.visible = isCanActive;
  }
}
