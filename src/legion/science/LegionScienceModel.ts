import { action, observable, observableRef } from 'mobx';
import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { socket } from '../../core/socket.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { LegionConfig, type ScienceSteps } from '../LegionConfig.ts';
import type { LegionHelpRecord, LegionScienceBody, LegionStudyRecord } from './LegionScienceRecord.ts';
import { LegionScienceVo } from './LegionScienceVo.ts';

declare global {
  interface Protocol {
    3742: () => LegionScienceBody;
    3743: (asked: { sid: number }) => LegionScienceBody;
    3745: () => LegionScienceBody;
    3746: () => LegionScienceBody;
    3747: (asked: { itemId: number; num: number }) => LegionScienceBody;
    3748: (asked: { itemId: number; buyNum: number }) => LegionScienceBody;
    3749: () => LegionScienceBody;
    3750: () => LegionScienceBody;
    /** Without an id all who want help get it. */
    3751: (asked: { hid?: number }) => LegionScienceBody;
    3759: () => LegionScienceBody;
  }
}

const Text = { helped: 1424, finished: 1425, shortened: 1426, hasHelped: 1427 } as const;
const SECOND = 1000;

const tell = (text: number) => ToastUtils.showTipsDownToUp(i18n(text));

/** The player's research, and that of the comrades whom they can help. */
export class LegionScienceModel {
  /** By its id. Levels are not observable: who shows them reads `observer`. */
  @noted() @observable accessor scienceVoMap = new Map<number, LegionScienceVo>();
  /** The same by page and group. */
  @noted() @observable accessor scienceGroupVoMap = new Map<string, LegionScienceVo[]>();
  /** What each level needs of other research: kept by `getScienceUpCondt` of `LegionConfig`. */
  readonly scienceUpData = new Map<number, ScienceSteps | undefined>();
  /** None while nothing is studied. */
  @observableRef accessor svo: LegionStudyRecord | undefined;
  /** Comrades' studies. */
  @observableRef accessor hl: readonly LegionHelpRecord[] = [];
  /** How often the player has helped today. */
  @observable accessor hn = 0;
  scm: Readonly<Record<number, number>> = {};
  @observable accessor upSpeObser = 0;

  get observer(): number {
    return this.upSpeObser;
  }

  @action notify(): void {
    this.upSpeObser++;
  }

  async loadData(): Promise<void> {
    const { body } = await socket.request(3742);
    this.initData();
    socket.removeListener(3759);
    socket.addListener(3759, this.#onPush);
    this.parseScienInfo(body);
  }

  sciencesOf(page: number, group: number): readonly LegionScienceVo[] {
    return this.scienceGroupVoMap.get(`${page}_${group}`) ?? [];
  }

  /** Research that is there already keeps its level. */
  @action initData(): void {
    for (const { id, type, group } of LegionConfig.getLegionskillConf()) {
      if (this.scienceVoMap.has(id)) continue;
      const science = LegionScienceVo.create(id);
      science.setLv(0);
      this.scienceVoMap.set(id, science);
      this.scienceGroupVoMap.set(`${type}_${group}`, [...this.sciencesOf(type, group), science]);
      LegionConfig.getScienceUpCondt(id);
    }
    services.legionScience.initScienceGroupData();
  }

  @action parseScienInfo(body: LegionScienceBody | undefined): void {
    if (body) {
      const { scm, svo, ...rest } = body;
      Object.assign(this, rest);
      this.updatCurStudySciData(svo);
      this.updatDataScienListLv(scm);
    }
    this.notify();
  }

  updatDataScienListLv(levels: Readonly<Record<number, number>> | undefined): void {
    if (!levels) return;
    this.scm = levels;
    for (const [id, level] of Object.entries(levels)) this.scienceVoMap.get(Number(id))?.setLv(level);
  }

  @action updatCurStudySciData(study: LegionStudyRecord | undefined): void {
    this.svo = study ?? undefined;
    if (!study) return;
    services.legionScience.remaStuT = study.t ?? 0;
    // the time shown is never longer than the server's
    services.legionScience.updateRemaTime(SECOND);
  }

  readonly #onPush = ({ body }: Message<LegionScienceBody>) => this.updateScienInfo(body);

  /** A push never ends the player's study. */
  @action updateScienInfo({ hn, hl, svo, chl, helper }: LegionScienceBody): void {
    this.#updateHelps({ hn, hl });
    if (svo) this.updatCurStudySciData(svo);
    const over = new Set(chl?.filter(({ t }) => t <= 0).map(({ hid }) => hid));
    if (over.size) this.hl = this.hl.filter(({ hid }) => !over.has(hid));
    if (helper) ToastUtils.showTipsDownToUp(i18n(Text.helped, escapeMarkup(helper)), true);
    this.notify();
  }

  #updateHelps({ hn, hl }: LegionScienceBody) {
    this.hn = hn ?? this.hn;
    this.hl = hl ?? this.hl;
  }

  // --- requests ---

  /** One study at a time. */
  @UIUtils.oneAtATime async reqStudyScience(sid: number): Promise<void> {
    this.updatCurStudySciData((await socket.fetch(3743, { sid })).svo);
  }

  async reqCancelStudy(): Promise<void> {
    const { ob, ccd } = await socket.fetch(3745);
    this.updatCurStudySciData(undefined);
    services.legionScience.cancelStuCd = ccd ?? 0;
    services.legionScience.remaStuT = 0;
    ItemUtils.showAward(ob);
  }

  async reqSpeedByVipStudy(): Promise<void> {
    this.updatCurStudySciData((await socket.fetch(3746)).svo);
    tell(Text.shortened);
  }

  async reqSpeedByItemStudy(itemId: number, num: number): Promise<void> {
    this.updatCurStudySciData((await socket.fetch(3747, { itemId, num })).svo);
  }

  async reqBuyItemAndSpeedStudy(itemId: number, buyNum: number): Promise<void> {
    this.updatCurStudySciData((await socket.fetch(3748, { itemId, buyNum })).svo);
  }

  /** The server may see some time left. */
  async reqFinshStudy(): Promise<void> {
    const { t, scm } = await socket.fetch(3749);
    if (t) this.#goOn(t);
    else {
      this.updatDataScienListLv(scm);
      this.updatCurStudySciData(undefined);
      tell(Text.finished);
    }
    this.notify();
  }

  @action #goOn(t: number) {
    if (this.svo) this.svo = { ...this.svo, t };
    services.legionScience.remaStuT = t;
  }

  async loadCanHelpScienList(): Promise<void> {
    this.#updateHelps(await socket.fetch(3750));
  }

  /** Without an id everybody is helped who wants it. */
  async helpFriSpeedScienstudy(hid?: number): Promise<void> {
    const body = await socket.fetch(3751, hid === undefined ? {} : { hid });
    this.#updateHelps(body);
    ItemUtils.showItems(body.ob);
    tell(Text.hasHelped);
  }
}
