import { observable } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { fullWidth } from '../../core/screenBorders.ts';
import { ease, stopTweens, tween } from '../../engine/animation/tweens.ts';
import { Component } from '../../engine/components/Component.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { PROPERTY, SCROLL_START } from '../../engine/events.ts';
import { onReset } from '../../engine/reset.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { ObserverBehavior } from '../../framework/behaviors/ObserverBehavior.ts';
import { math } from '../../framework/data/math.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import type { UIView } from '../../ui/views/UIView.ts';
import { FortConfig } from '../FortConfig.ts';
import { FortCoinState } from '../FortDefine.ts';
import { FortUtils } from '../FortUtils.ts';
import { poolPicture } from '../pool/poolLevel.ts';
import type { FortCoinBuildData } from '../FortViewModel.ts';
import { FortBossItemRenderer } from './FortBossItemRenderer.ts';
import { FortCoinBuildItemRenderer } from './FortCoinBuildItemRenderer.ts';
import { FortEnemyItemRenderer } from './FortEnemyItemRenderer.ts';
import { FortMainFortItemRenderer } from './FortMainFortItemRenderer.ts';
import { FortPlayerFortItemRenderer } from './FortPlayerFortItemRenderer.ts';
import { FortPrayBuildItemRenderer } from './FortPrayBuildItemRenderer.ts';

const OWN_FORT = 1937;
/** The own fort stands a little higher: buttons lie below it. */
const RAISED = 150;
/** On the own fort buttons begin so far above the lower edge. Camps whose names would lie just below them come clear of them. */
const BUTTONS = { from: 248, near: 90 } as const;
/** A giant is what the player sees first; then the land glides to the fort. Whoever comes again knows where everything lies. */
const GIANT = { middle: 0.4, restMs: 700, glideMs: 650 } as const;
/** The controls along the upper edge end here; names fade before they come under them, and where the screen's sides would cut them. */
const CONTROLS = { end: 126, fades: 24, name: 38 } as const;
/** Beside another's fort a list covers the right edge of narrow screens: the land lies so much further left. */
const BESIDE_LIST = 44;
/** What a visitor sees at once, from the upper camp to the names of the lower ones: between the owner's plate and the foot. */
const SIGHT = { from: 384, to: 1546, plate: 130 } as const;
/** Room below the map that an enemy near its edge may use to come into the middle. */
const BELOW = 480;

type Place = [x: number, y: number];
const setting = FortConfig.getInitValue;
const numberOf = FortConfig.getInitNumber;
const placesOf = (name: keyof Tables['fort_init']) => (setting(name) ?? '').split(';').map((place) => place.split(',').map(Number) as Place);

/** Skins of a map, for the views that show one. */
export const MAP_SKINS = [
  'skins.FortMapSkin', 'skins.FortMainFortItemRendererSkin', 'skins.FortCoinBuildItemRendererSkin', 'skins.FortPrayBuildItemRendererSkin',
  'skins.FortEnemyItemRendererSkin', 'skins.FortPlayerFortItemRendererSkin', 'skins.FortBossItemRendererSkin',
] as const;

/** What the last land showed when it was left. */
let lastPlace: { scrollH: number; scrollV: number } | undefined;
onReset(() => (lastPlace = undefined));

export interface FortMapView extends Skins.FortMapSkin {}

/** The land of a fort, larger than the screen: the player's own, or one that they visit. */
export class FortMapView extends Component {
  container: UIView | undefined;
  @observable accessor isMe = true;
  readonly itemPlayerForts: FortPlayerFortItemRenderer[];
  readonly itemEnemys: FortEnemyItemRenderer[];
  readonly itemBoss: FortBossItemRenderer;
  readonly itemMainFort: FortMainFortItemRenderer;
  readonly itemCoinBuilds: FortCoinBuildItemRenderer[];
  readonly itemPray: FortPrayBuildItemRenderer;

  /** Small screens show another's land smaller. */
  #scale = 1;

  constructor() {
    super();
    Object.assign(this, { skinName: 'skins.FortMapSkin', width: '100%', height: '100%' });
    const put = <T extends Component>(type: new () => T, skin: string, [x, y]: Place) =>
      FortUtils.addItemToContainer(this.grpItem, type, `skins.${skin}Skin`, x, y);
    this.itemPlayerForts = placesOf('enemyFortPosition').map((place) => put(FortPlayerFortItemRenderer, 'FortPlayerFortItemRenderer', place));
    this.itemEnemys = placesOf('enemyPosition').map((place) => put(FortEnemyItemRenderer, 'FortEnemyItemRenderer', place));
    this.itemBoss = put(FortBossItemRenderer, 'FortBossItemRenderer', placesOf('BOSSPosition')[0]);
    this.itemMainFort = put(FortMainFortItemRenderer, 'FortMainFortItemRenderer', placesOf('myFortPosition')[0]);
    this.itemCoinBuilds = placesOf('buildPosition').map((place) => put(FortCoinBuildItemRenderer, 'FortCoinBuildItemRenderer', place));
    this.itemPray = put(FortPrayBuildItemRenderer, 'FortPrayBuildItemRenderer', placesOf('prayPoolPosition')[0]);
    this.addComponent(ObserverBehavior);
    this.scContent.on(SCROLL_START, () => stopTweens(this.grpContent));
    this.grpContent.on(PROPERTY, () => this.#fadeNames());
  }

  open(container: UIView, isMe = true): void {
    this.container = container;
    this.isMe = isMe;
    this.locationMap();
    this.getComponent(ObserverBehavior)!.startAll();
    const { fort } = services;
    const isBack = fort.comesFromFight;
    fort.comesFromFight = false;
    if (isBack && lastPlace) {
      Object.assign(this.grpContent, lastPlace);
      return;
    }
    const { bid, ath = 0 } = user.fort.ff?.fb ?? {};
    if (isMe && bid && ath < 1 && !lastPlace) this.#comeFromGiant();
  }

  close(): void {
    this.container = undefined;
    this.#rest();
    const { scrollH, scrollV } = this.grpContent;
    lastPlace = { scrollH, scrollV };
  }

  /** Shows the fort itself. */
  locationMap(): void {
    this.#rest();
    const height = this.container?.height ?? 0;
    this.#draw(this.isMe ? 1 : this.#sightFrom(height));
    const middle = (this.grpMap.height * this.#scale - height) / 2;
    this.grpContent.scrollH = (this.grpMap.width * this.#scale - fullWidth()) / 2 + (this.isMe ? 0 : BESIDE_LIST);
    this.grpContent.scrollV = this.isMe ? this.#clearOfButtons(middle + RAISED, height) : middle;
  }

  #sightFrom(height: number) {
    const middle = this.grpMap.height / 2;
    const above = height / 2 - SIGHT.plate - App.StageUtils.above;
    return Math.min(1, above / (middle - SIGHT.from), (this.height - height / 2) / (SIGHT.to - middle));
  }

  /** Words keep their size. */
  #draw(scale: number) {
    if (scale === this.#scale) return;
    this.#scale = scale;
    for (const part of [this.grpMap, this.grpItem]) part.scaleX = part.scaleY = scale;
    const { grpShop, grpRadio, grpYard, grpName } = this.itemMainFort;
    const words = [grpShop, grpRadio, grpYard, grpName, this.itemPray.grpName, ...this.itemPlayerForts.map(({ grpTxt }) => grpTxt)];
    for (const item of [this.itemBoss, ...this.itemEnemys, ...this.itemCoinBuilds]) words.push(item.grpWords);
    for (const group of words) group.scaleX = group.scaleY = 1 / scale;
  }

  #clearOfButtons(scrollV: number, height: number) {
    const lowest = Math.max(...this.itemEnemys.map(({ y }) => y));
    const clear = lowest - (height - BUTTONS.from);
    return clear > scrollV && clear - scrollV <= BUTTONS.near ? clear : scrollV;
  }

  #comeFromGiant() {
    const { grpContent, itemBoss, container } = this;
    const { scrollV } = grpContent;
    const from = Math.max(0, itemBoss.y - itemBoss.height / 2 - (container?.height ?? 0) * GIANT.middle);
    tween(grpContent).set({ scrollV: from }).wait(GIANT.restMs).to({ scrollV }, GIANT.glideMs, ease.cubicOut);
  }

  #fadeNames() {
    const { end, fades, name } = CONTROLS;
    const { scrollH, scrollV } = this.grpContent;
    const top = scrollV + App.StageUtils.above + end + name;
    const fade = (words: DisplayObject, item: DisplayObject) => {
      const [x, y] = [item.x * this.#scale, item.y * this.#scale];
      const room = Math.min(x - scrollH, scrollH + fullWidth() - x) - words.width / 2;
      words.alpha = math.clamp(Math.min(y - top, room + fades) / fades, 0, 1);
    };
    for (const item of [this.itemBoss, ...this.itemEnemys]) fade(item.grpWords, item);
    for (const item of this.itemPlayerForts) fade(item.grpTxt, item);
  }

  /** The land stays where it is: the finger or something else moves it now. */
  #rest() {
    stopTweens(this.grpContent);
    this.scContent.stopAnimation();
  }

  /** What stands in another's fort comes with its owner's data: until then there is the bare land. */
  @observer protected updateItems(): void {
    this.grpItem.visible = this.isMe || user.fort.mg !== undefined;
  }

  @observer protected updateMainFort(): void {
    const { observer: changed, mg } = user.fort;
    void changed;
    const [name, legionName] = this.isMe ? [i18n(OWN_FORT), ''] : [mg?.n ?? '', mg?.ln ?? ''];
    show(this.itemMainFort, { isMe: this.isMe, name, legionName });
  }

  @observer protected updateCoinBuild(): void {
    const { observer: changed, ch, mg } = user.fort;
    void changed;
    const { isMe } = this;
    const levels = (isMe ? ch?.hl : mg?.hl) ?? {};
    const names = (setting('buildName') ?? '').split(';');
    const opens = new Map(keyValues.toPairList(setting('buildOpen')).map(({ k, v }) => [k, v]));
    const builds = this.itemCoinBuilds.map((_, index): FortCoinBuildData => {
      const id = index + 1;
      const isLock = isMe && levels[id] === undefined;
      const curLv = levels[id] ?? 0;
      const next = FortConfig.getCoinLvConfig(curLv + 1);
      const isLockLv = next !== undefined && next.unlock > user.levels.passLevel;
      const state = isMe && !isLock ? ch?.st?.[id] : FortCoinState.NULL;
      const cost = next && keyValues.toPair(next.cost);
      return {
        isMe, id, curLv, isLock, isLockLv, name: names[index], lockCondition: opens.get(id) ?? 1,
        isGrade: isMe && !isLock && !isLockLv && cost !== undefined && ItemUtils.isEnough(cost.k, cost.v),
        isGet: state === FortCoinState.GET, isFull: state === FortCoinState.FULL,
      };
    });
    if (isMe) services.fort.fortCoinBuildDatas = builds;
    for (const [index, data] of builds.entries()) show(this.itemCoinBuilds[index], data);
  }

  @observer protected updatePrayBuild(): void {
    const { observer: changed, pp, mg } = user.fort;
    void changed;
    const { isMe } = this;
    const { fort } = services;
    const { lv = 0, exp = 0 } = (isMe ? pp : mg) ?? {};
    const isTop = !FortConfig.getPrayExp(lv);
    const canHelp = mg !== undefined && !mg.ih && (mg.pt ?? 0) < numberOf('assistedPray') && (pp?.hn ?? 0) < fort.totalHelpCount;
    show(this.itemPray, {
      isMe, name: setting('prayPoolName') ?? '', source: poolPicture(lv, exp),
      isRed: isMe && (fort.isPrayRed || fort.prayLvRed), isPray: isMe && (pp?.pn ?? 0) < numberOf('prayNum') && !isTop,
      isHelp: !isMe && canHelp && !isTop, isLock: isMe ? user.levels.passLevel < numberOf('prayPoolOpen') : !mg?.mg,
      lockCondition: numberOf('prayPoolOpen'),
    });
  }

  @observer protected updatePlayerFort(): void {
    this.#settle(this.itemPlayerForts, 'oe');
  }

  @observer protected updateEnemy(): void {
    this.#settle(this.itemEnemys, 'ne');
  }

  @observer protected updateBoss(): void {
    const { observer: changed, bossData, ff, mg } = user.fort;
    void changed;
    const { bid, ath = 0 } = (this.isMe ? ff : mg)?.fb ?? {};
    if (bid && bossData?.ws) show(this.itemBoss, { isMe: this.isMe, vo: { bid, ath } });
    else Object.assign(this.itemBoss, { data: undefined, visible: false });
  }

  /** Brings the enemy into the middle whom the player looks for. */
  @observer protected moveToEnemy(): void {
    const id = services.fort.curMoveEnemyId;
    const item = id ? this.itemEnemys.find(({ visible, data }) => visible && data?.id === id) : undefined;
    if (!item || !this.container) return;
    const { grpMap, grpItem, container } = this;
    const [viewWidth, viewHeight] = [fullWidth(), container.height];
    this.#rest();
    const across = (grpMap.width - viewWidth) / 2 - grpItem.width / 2 + item.x;
    const high = grpMap.height + BELOW;
    const down = (high - viewHeight) / 2 - grpItem.height / 2 + item.y - item.height / 2;
    this.grpContent.scrollH = math.clamp(across, 0, grpMap.width - viewWidth);
    this.grpContent.scrollV = Math.min(math.clamp(down, 0, high - viewHeight), grpMap.height - this.height);
  }

  /** Those who camp around the fort, each at a place of their own; who has gone leaves it empty. */
  #settle(items: readonly (FortPlayerFortItemRenderer | FortEnemyItemRenderer)[], who: 'ne' | 'oe') {
    const { observer: changed, ff, mg } = user.fort;
    void changed;
    const { isMe } = this;
    const entries = Object.entries((isMe ? ff : mg)?.[who] ?? {}).toSorted(([a], [b]) => Number(a) - Number(b));
    for (const [index, item] of items.entries()) {
      const [id, vo] = entries[index] ?? [];
      item.visible = vo !== undefined;
      if (!vo) continue;
      Object.assign(item, { x: vo.pos.k, y: vo.pos.v });
      show(item as ListRow, { isMe, id: Number(id), vo });
    }
    this.#fadeNames();
  }
}

function show<T>(item: ListRow<T>, data: T) {
  Object.assign(item, { data, visible: true });
}
