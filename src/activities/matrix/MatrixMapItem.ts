/*
 * Draws one cell of the map and turns a tap on it into a wish to move. MatrixView hands in key and
 * event, then calls appear(), which shows the cell and redraws it if something has changed.
 * choose() doesn't move anybody: it sends MATRIX_MOVE with grid, key and event id, and the map
 * decides what follows.
 */
import { EventMgr } from '../../boot/EventMgr.ts';
import { GameEvent } from '../../core/GameEvent.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { MapEventIconType, MapEventType, type MatrixEvent } from './MatrixModel.ts';
import { type CellKey, MatrixUtils } from './MatrixUtils.ts';
import { MatrixViewModel } from './MatrixViewModel.ts';

/** A wish to go to a cell; `canMove` once the player has agreed to what waits there. */
export interface MatrixMove {
  grid: number;
  key: CellKey;
  eventId: number;
  canMove?: boolean;
}

const FIGURE = 0.7;
/** A pit lies in the dark. */
const PIT = 0.5;
const RISE = { from: 40, ms: 260 };

/**
 * A cell without an event has no type and so isn't blocked.
 */
export const isBlocked = (type: number | undefined): boolean => type === MapEventType.MAPEVENTTYPE_1 || type === MapEventType.MAPEVENTTYPE_11;

export interface MatrixMapItem extends Skins.MatrixMapItemSkin {}

/** A cell of the map, with what waits there. */
export class MatrixMapItem extends Component {
  readonly #model = MatrixViewModel.getInst();
  #key = '';
  #event: MatrixEvent | undefined;
  /**
   * Event id and done state as last drawn, such as "12:false". It becomes "12:true" once the cell
   * is done with, and only such a difference makes #draw() work again.
   */
  #drawn = '';
  #figure: SpineAnimator | undefined;

  constructor(readonly grid: number) {
    super();
    this.name = String(grid);
    this.skinName = 'skins.MatrixMapItemSkin';
    this.touchEnabled = false;
  }

  setKey(key: string): void {
    this.#key = key;
  }

  getKey(): CellKey {
    return MatrixUtils.transformKey(this.#key);
  }

  set event(event: MatrixEvent | undefined) {
    this.#event = event;
  }

  /**
   * Whether the commander may stand here, which also decides what the path search may cross. Rocks
   * and pits are out even if the model lists them as dealt with; type 2 is open from the start;
   * other cells, also those without an event, need getIsDeals().
   */
  canMove(): boolean {
    const type = this.#event?.t;
    return !isBlocked(type) && (type === MapEventType.MAPEVENTTYPE_2 || this.#model.getIsDeals(this.grid));
  }

  /** It rises out of the dark. */
  appear(): void {
    if (!this.visible) {
      this.visible = true;
      stopTweens(this.bodyGrp);
      tween(this.bodyGrp).set({ y: RISE.from, alpha: 0 }).to({ y: 0, alpha: 1 }, RISE.ms);
    }
    this.#draw();
  }

  /**
   * A stopped tween can leave the body halfway, so its resting place and alpha are restored.
   * Clearing #drawn makes the next appear() draw in full, which brings back the hero removed here.
   */
  protected override leftStage(): void {
    super.leftStage();
    stopTweens(this.bodyGrp);
    Object.assign(this.bodyGrp, { y: 0, alpha: 1 });
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
    this.#drawn = '';
  }

  #draw() {
    const { id = 0, it = 0, ic = '', t } = this.#event ?? {};
    const isDone = this.canMove();
    const isBarred = isBlocked(t);
    const drawn = `${id}:${isDone}`;
    if (drawn === this.#drawn) return;
    this.#drawn = drawn;
    this.cell.show(isDone || isBarred ? 'passed' : 'plain');
    this.cell.alpha = t === MapEventType.MAPEVENTTYPE_11 ? PIT : 1;
    this.barredGrp.visible = isBarred;
    this.maskImg.visible = !isDone && it !== MapEventIconType.MAPEVENTICONTYPE_0;
    // One field, three readings: with icon type 1, "5:20" shows the icon of item 5 and the amount
    // 20; type 2 names a picture; type 3 is the number of a hero's skin.
    const [item] = it === MapEventIconType.MAPEVENTICONTYPE_1 ? keyValues.str2kv(String(ic)) : [];
    const picture = it === MapEventIconType.MAPEVENTICONTYPE_2 ? String(ic) : undefined;
    this.itemImg.source = item ? ItemConfig.getData(item.k)?.icon : picture;
    this.itemGrp.visible = !isDone && this.itemImg.source !== undefined;
    this.itemTxt.text = item ? BigNumUtils.format(item.v) : '';
    if (it === MapEventIconType.MAPEVENTICONTYPE_3 && !isDone) {
      this.#figure = HeroUtils.addHeroAnimator(this.heroGrp, this.#figure, Number(ic), FIGURE);
    } else {
      HeroUtils.removeHeroAnimator(this.#figure);
      this.#figure = undefined;
    }
  }

  /** Players want to go there. */
  choose(): void {
    const event = this.#event;
    // Blocked cells stay silent, and so does the whole map once isOver() says yes.
    if (!event || isBlocked(event.t) || this.#model.isOver()) return;
    EventMgr.inst.event(GameEvent.MATRIX_MOVE, { grid: this.grid, key: this.getKey(), eventId: event.id } satisfies MatrixMove);
  }
}
