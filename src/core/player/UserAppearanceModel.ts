import { action, computed, observable, type ObservableMap } from 'mobx';
import { EventMgr } from '../../boot/EventMgr.ts';
import { ModelBase } from '../../framework/ModelBase.ts';
import { AppearanceKind } from '../kinds/AppearanceKind.ts';
import { GameEvent } from '../GameEvent.ts';
import { updateObservableObject } from '../merge.ts';
import { services } from '../services.ts';
import { byTheWay, socket } from '../socket.ts';
import { TableReader } from '../tables/TableReader.ts';

/** Remaining times by appearance id, by kind. */
type Owned = Record<string, Record<string, number>>;

interface Appearances {
  /** The appearance in use by its kind. */
  so: Record<number, number | undefined>;
  aps: Owned;
  /** Appearances whose "new" mark is gone. */
  hr: number[];
}
type Reply = Partial<Appearances>;

declare global {
  interface Protocol {
    2018: (asked: { ty: number; id: number }) => { ty: number; id: number; cd: number };
    2019: (asked: { ty: number; id: number }) => Reply;
    2020: () => Reply;
    2021: (asked: { ty: number }) => Reply;
    2022: (asked: { id: number }) => Reply;
  }
}

const PERMANENT = -1;
/** The server is asked one second after an appearance has expired. */
const REFRESH_AT = -1000;
const SKIN = 100001;
const HEAD = 103001;
const BUBBLE = 83000;

/** How the role looks, and what it owns to look otherwise. */
export class UserAppearanceModel extends ModelBase<Appearances> {
  static override defaultValue: Appearances = { so: {}, aps: {}, hr: [] };

  /** Remaining time by "kind_id", as the server sent it. */
  readonly apsMap: ObservableMap<string, number> = observable.map();
  /** The same, counting down. */
  readonly apsCdMap = new Map<string, number>();
  apsKeyList: string[] = [];
  /** How often players have chosen what to wear. */
  #choices = 0;
  readonly initBubbleId = BUBBLE;
  @observable accessor _cdObserver = 0;
  @observable accessor _updateObserver = 0;

  get cdObserver() {
    return this._cdObserver;
  }

  get observer() {
    return this._updateObserver;
  }

  get currentAppearance() {
    return this.serverData.so;
  }

  get currentTitleRed() {
    return this.serverData.hr;
  }

  get currentaps() {
    return this.serverData.aps;
  }

  get currentHasAppearance() {
    return this.apsMap;
  }

  @computed get skin(): number {
    return this.#worn(AppearanceKind.SKIN) ?? SKIN;
  }

  @computed get skinModel() {
    return skinRow(this.skin);
  }

  @computed get headId(): number {
    return this.#worn(AppearanceKind.HEAD_PORTRAIT) ?? HEAD;
  }

  @computed get headPicture(): string | undefined {
    return skinRow(this.headId)?.picture;
  }

  @computed get titleId(): number {
    return this.#worn(AppearanceKind.TITLE) ?? 0;
  }

  @computed get titlePicture() {
    return services.appearance.getTitlePictureById(this.titleId);
  }

  @computed get bubbleId(): number | undefined {
    return this.#worn(AppearanceKind.BUBBLE);
  }

  @computed get bubblePicture(): string {
    return this.bubbleId ? services.appearance.getBubblePictureById(this.bubbleId) : this.initBubblePicture;
  }

  get initBubblePicture(): string {
    return skinRow(BUBBLE)?.picture ?? '';
  }

  @computed get weaponId(): number {
    return this.#worn(AppearanceKind.WEAPON) ?? 0;
  }

  @computed get weaponPicture() {
    return services.avatarConfig.getWeaponPictureById(this.weaponId);
  }

  @action parsData({ so, aps, hr }: Reply) {
    this.#merge({ so, aps, hr });
    this.updateApsMap(aps);
  }

  /** The role was given a name, and its first looks with it. */
  updateSo(body: Reply) {
    if (body.so) this.#merge(body);
  }

  /** It is worn at once, unless players wear or choose another one. */
  async activeAppearance(kind: number, id: number) {
    const choices = this.#choices;
    const { body } = await socket.request(2018, { ty: kind, id });
    this.#own(`${body.ty}_${body.id}`, body.cd);
    if (!this.#worn(kind) && choices === this.#choices) await this.useAppearance(kind, id);
    this.notify();
  }

  async useAppearance(kind: number, id: number) {
    this.#choices++;
    this.#merge((await socket.request(2019, { ty: kind, id })).body);
    const { WEAPON, FASHION, HEAD_PORTRAIT } = AppearanceKind;
    if ([WEAPON, FASHION, HEAD_PORTRAIT].some((shown) => shown === kind)) tellChange();
  }

  async cancelAppearance(kind: number) {
    this.#merge((await socket.request(2021, { ty: kind })).body);
    if (kind === AppearanceKind.WEAPON || kind === AppearanceKind.FASHION) tellChange();
  }

  /** Takes the "new" mark off. */
  async getRedIcon(id: number) {
    this.#merge((await socket.request(2022, { id })).body);
  }

  async refreshAppearance() {
    this.updateApsMap((await socket.request(2020)).body.aps);
  }

  @action updateApsMap(owned: Owned = {}) {
    this.apsMap.clear();
    this.apsCdMap.clear();
    this.apsKeyList = [];
    for (const [kind, times] of Object.entries(owned)) {
      for (const [id, time] of Object.entries(times)) this.#own(`${kind}_${id}`, time);
    }
  }

  /** Counts the remaining times down. */
  @action update(elapsed: number) {
    if (!this.apsCdMap.size) return;
    for (const key of this.apsKeyList) {
      if (this.apsMap.get(key) === PERMANENT) continue;
      const left = this.apsCdMap.get(key)! - elapsed;
      this.apsCdMap.set(key, left);
      if (left > REFRESH_AT) continue;
      // a failure is told by the line itself, and the next tick asks again
      byTheWay(() => this.refreshAppearance());
      break;
    }
    this._cdObserver++;
  }

  @action notify() {
    this._updateObserver++;
  }

  #worn(kind: number) {
    return this.serverData.so[kind];
  }

  @action #own(key: string, time: number) {
    this.apsMap.set(key, time);
    this.apsCdMap.set(key, time);
    if (!this.apsKeyList.includes(key)) this.apsKeyList.push(key);
  }

  @action #merge(body: Reply) {
    updateObservableObject(this.serverData, body);
  }
}

function skinRow(id: number) {
  return TableReader.row('skin_base', id);
}

function tellChange() {
  EventMgr.inst.event(GameEvent.CHANGE_ROLE_APPEARANCE);
  EventMgr.inst.event(GameEvent.BATTLE_FORMATION_RESET);
}
