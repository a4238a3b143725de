import { action, observable } from 'mobx';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { socket } from '../../core/socket.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { noted } from '../../engine/state.ts';
import type { Message } from '../../framework/network/Message.ts';
import { ItemUtils } from '../../ui/items/ItemUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { LegionConfig } from '../LegionConfig.ts';
import { LegionConst } from '../LegionConst.ts';
import { LegionSupportKind } from '../LegionDefine.ts';

interface SupportBody {
  /** What the player has given today, how far all members have come, and the boxes they have taken. */
  ws?: number;
  wsExp?: number;
  wshg?: number[];
}
type SupportReply = SupportBody & { ob?: AwardEntry[] };

declare global {
  interface Protocol {
    3739: () => SupportBody;
    3740: (asked: { t: number }) => SupportReply;
    /** A box goes by the progress that opens it. */
    3741: (asked: { t: number }) => { t: number; ob?: AwardEntry[] };
    3760: () => SupportBody;
  }
}

export interface LegionSupportBoxRecord {
  id: number;
  imgIcon: string;
  emptyIcon: string;
  /** On the bar. */
  posX: number;
  awardArr: AwardEntry[];
  receState: number;
  /** The progress that opens it. */
  proValue: number;
}

/** What a support brings to all, beside the player's own gift. */
const Shared = { progress: 25, exp: 26 } as const;

/** What the members give for the legion each day, and the boxes that this opens. */
export class LegionSupportModel {
  /** A `LegionSupportKind`. */
  @noted('observer1') accessor hadSupType: number = LegionSupportKind.NONE;
  @noted('observer1') accessor hasSupValue = 0;
  receAwardArr: readonly number[] = [];
  @noted('observer2') accessor boxAwardDatas: readonly LegionSupportBoxRecord[] = [];
  /** Raised when the support has changed, and when the boxes have. */
  @observable accessor upSpeObser1 = 0;
  @observable accessor upSpeObser2 = 0;

  get observer1(): number {
    return this.upSpeObser1;
  }
  get observer2(): number {
    return this.upSpeObser2;
  }
  notify1(): void {
    this.upSpeObser1++;
  }
  notify2(): void {
    this.upSpeObser2++;
  }

  async loadData(): Promise<void> {
    const body = await socket.fetch(3739);
    socket.removeListener(3760);
    socket.addListener(3760, this.#onPush);
    this.parseInfo({ ws: LegionSupportKind.NONE, wsExp: 0, wshg: [], ...body });
  }

  readonly #onPush = ({ body }: Message<SupportBody>) => this.parseInfo(body);

  @action parseInfo({ ws, wsExp, wshg }: SupportBody): void {
    this.hadSupType = ws ?? this.hadSupType;
    this.hasSupValue = wsExp ?? this.hasSupValue;
    this.receAwardArr = wshg ?? this.receAwardArr;
    this.updataBoxAwardData();
    this.notify1();
    this.notify2();
  }

  /** One of several gifts a day. */
  @UIUtils.oneAtATime async reqSupport(kind: number): Promise<void> {
    const { ob, ws, wsExp } = await socket.fetch(3740, { t: kind });
    const { worshipexp = 0, legionexp = 0 } = LegionConfig.getLegionWorshipConfById(kind) ?? {};
    const shared = [{ k: Shared.progress, v: String(worshipexp) }, { k: Shared.exp, v: String(legionexp) }];
    if (ob) ItemUtils.showItems([...ob, ...shared]);
    this.parseInfo({ ws, wsExp });
  }

  async reqReciBoxAward(threshold: number): Promise<void> {
    const { t, ob } = await socket.fetch(3741, { t: threshold });
    ItemUtils.showItems(ob);
    this.receAwardArr = [...this.receAwardArr, t];
    this.updataBoxAwardData();
    this.notify2();
  }

  updataBoxAwardData(): void {
    const most = LegionConfig.getMaxSuppValue();
    this.boxAwardDatas = LegionConfig.getLegionWorshipGifyConf().map(({ id, worshipicon, emptyicon, worshiptotal, gift }) => ({
      id, imgIcon: worshipicon, emptyIcon: emptyicon, posX: (LegionConst.grpWidth * worshiptotal) / most,
      awardArr: keyValues.str2kv(gift), receState: this.#stateOf(worshiptotal), proValue: worshiptotal,
    }));
  }

  #stateOf(threshold: number) {
    if (this.receAwardArr.includes(threshold)) return RewardState.HASGET;
    return this.hasSupValue >= threshold ? RewardState.NOTGET : RewardState.NOTATTAIN;
  }
}
