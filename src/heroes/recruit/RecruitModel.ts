import { action, observable } from 'mobx';
import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { i18n } from '../../core/i18n.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { DueRequest } from '../../core/loads.ts';
import { closing } from '../../core/lostReplies.ts';
import { services } from '../../core/services.ts';
import { isStillHere, socket } from '../../core/socket.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ToastUtils } from '../../ui/tips/ToastUtils.ts';
import { RecruitConfig } from './RecruitConfig.ts';
import { RecruitUtils } from './RecruitUtils.ts';

/** Whatever is absent stays as it was. */
export interface RecruitRecord {
  /** Milliseconds until the free recruit is back; runs while it is used. */
  cd?: number;
  /** Free recruits used today. */
  dailyFree?: number;
  /** Normal recruits that count towards the next precious hero. */
  tc?: number;
  /** The same of a camp's recruits. */
  tt?: number;
  /** How often the camp was chosen. */
  freeChange?: number;
  /** The camp whose heroes camp recruits bring. */
  pid?: number;
  normalMax?: number;
  campMax?: number;
  skip?: number;
}

interface Drawn {
  /** Heroes among the awards, to be presented. */
  sp?: number[];
  /** What it has brought. */
  ob?: AwardEntry[];
}

declare global {
  interface Protocol {
    3601: () => RecruitRecord;
    3602: (asked: { num: number }) => Drawn & { fcd?: number; dailyFree?: number; at?: number; normalMax?: number };
    3603: (asked: { num: number; poolId: number }) => Drawn & { tt?: number; campMax?: number };
    3605: (asked: { poolId: number }) => { freeChange?: number; pid?: number };
    3607: () => RecruitRecord;
    3608: () => { cd?: number; dailyFree?: number };
    3609: (asked: { skip: number }) => { skip?: number };
  }
}

const FIELDS = ['cd', 'dailyFree', 'tc', 'tt', 'freeChange', 'pid', 'normalMax', 'campMax'] as const;
const CAMP_CHANGED = 517;

/** How often the player has recruited, what is free, and from which camp they draw. */
export class RecruitModel {
  /** The camp that the server has been asked for: who draws before it has answered draws from that. */
  #chosen: number | undefined;
  /** Milliseconds until the free recruit is back; runs while it is used. */
  @observable accessor cd = 0;
  @observable accessor dailyFree = 0;
  /** Normal recruits that count towards the next precious hero. */
  @observable accessor tc = 0;
  /** The same of a camp's recruits. */
  @observable accessor tt = 0;
  @observable accessor freeChange = 0;
  @observable accessor pid = 1;
  @observable accessor normalMax = 0;
  @observable accessor campMax = 0;
  /** The player wants results without their show. */
  @observable accessor isSlipAnim = false;
  readonly #free = new DueRequest(() => this.reloadCd());

  async loadData(): Promise<void> {
    const record = await socket.fetch(3601);
    RecruitConfig.init();
    socket.removeListener(3607);
    socket.addListener(3607, this.#onPush);
    this.updateData(record);
  }

  async normalRecruit(num: number): Promise<void> {
    const { sp, ob = [], fcd, dailyFree, at, normalMax } = await socket.fetch(3602, { num });
    this.updateData({ cd: fcd, dailyFree, tc: at, normalMax });
    RecruitUtils.sortAward(ob);
    services.recruit.openRecruitShowView(sp, ob);
  }

  async campRecruit(num: number): Promise<void> {
    const { sp, ob, tt, campMax } = await socket.fetch(3603, { num, poolId: this.#chosen ?? this.pid });
    this.updateData({ tt, campMax });
    if (sp?.length && ob) RecruitUtils.sortAward(ob);
    services.recruit.openRecruitShowView(sp, ob);
  }

  async changeCamp(poolId: number): Promise<void> {
    this.#chosen = poolId;
    try {
      this.updateData(await closing('RecruitSelectCampPopView', socket.fetch(3605, { poolId })));
    } finally {
      this.#chosen = undefined;
    }
    const name = HeroConst.countryI18Code[this.pid];
    ToastUtils.showTipsDownToUp(i18n(CAMP_CHANGED, name ? i18n(name) : ''));
    if (isStillHere()) services.recruit.jumpToView(RecruitKind.CAMP);
  }

  async reloadCd(): Promise<void> {
    this.updateData(await socket.fetch(3608));
  }

  async skipAnimationReq(skip: number): Promise<void> {
    this.updateSlipAnim((await socket.fetch(3609, { skip })).skip);
  }

  /** The free recruit comes nearer. */
  updateTime(ms: number): void {
    if (this.dailyFree <= 0 || this.cd <= 0) return;
    this.updateData({ cd: this.cd - ms });
    if (this.cd <= 0) this.#free.ask();
  }

  @action updateData({ skip, ...record }: RecruitRecord): void {
    for (const field of FIELDS) this[field] = record[field] ?? this[field];
    if (skip !== undefined) this.updateSlipAnim(skip);
  }

  @action updateSlipAnim(skip = 0): void {
    this.isSlipAnim = skip !== 0;
  }

  readonly #onPush = ({ body }: Message) => this.updateData(body);
}
