import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { singleton } from '../../../framework/singleton.ts';
import { AirdropConfig } from './AirdropConfig.ts';
import type { AIUnit } from '../units/AIUnit.ts';
import { FightConst } from '../FightConst.ts';
import { parts } from '../skills/cells.ts';

/** A buff from an airdrop, for one side. */
export interface AirdropBuff {
  kind: number;
  side: number;
  value: number;
  attr?: number;
  /** The group of heroes that it reaches. */
  target?: number;
  duration?: number;
  effect?: number;
}

const REWARD_ATTRIBUTE = 4;
const REWARD_HEAL = 5;
const REWARD_RAGE = 6;

/** The one buff from an airdrop that is running. The airdrops' own model counts its time. */
export class AirdropBuffSystem {
  static readonly BUFF_TYPE_CLICK = 0;
  static readonly BUFF_TYPE_ATTR = 1;
  static readonly BUFF_TYPE_HEAL = 5;
  static readonly BUFF_TYPE_RAGE = 6;

  /** Vocation by the code of a hero group. */
  static readonly BUFF_TARGET_MAPPING: Readonly<Record<number, number>> = { 2: 1, 3: 2, 4: 3 };
  private static readonly EVERYBODY = 0;
  private static readonly ROWS: Readonly<Record<number, readonly number[]>> = {
    5: FightConst.FRONT_ROW,
    6: FightConst.BACK_ROW,
  };

  private curBuff?: AirdropBuff;

  static getInst() {
    return singleton(AirdropBuffSystem);
  }

  /** Starts the buff that a reward grants; many rewards grant none. */
  parseBuff(rewardId: number) {
    const reward = AirdropConfig.getReward(rewardId);
    const numbers = parts(reward?.parameter);
    const own = FightConst.SIDE_CHARACTER;
    switch (Number(reward?.type)) {
      case REWARD_ATTRIBUTE: {
        const [side, attr, value, target, duration] = numbers;
        const kind = attr === 0 ? AirdropBuffSystem.BUFF_TYPE_CLICK : AirdropBuffSystem.BUFF_TYPE_ATTR;
        this.active({ kind, side, attr, value, target, duration });
        break;
      }
      case REWARD_HEAL: {
        const [value, effect] = numbers;
        this.active({ kind: AirdropBuffSystem.BUFF_TYPE_HEAL, side: own, value, effect });
        break;
      }
      case REWARD_RAGE: {
        const [value, duration] = numbers;
        this.active({ kind: AirdropBuffSystem.BUFF_TYPE_RAGE, side: own, value, duration });
        break;
      }
    }
  }

  /** Replaces the running buff. A heal acts at once and leaves none running. */
  active(buff?: AirdropBuff) {
    if (!buff) return;
    if (buff.kind === AirdropBuffSystem.BUFF_TYPE_HEAL) {
      EventMgr.inst.event(GameEvent.BATTLE_AIRDROP_HEAL, buff);
      this.terminate();
      return;
    }
    this.terminate();
    if (buff.kind === AirdropBuffSystem.BUFF_TYPE_ATTR) EventMgr.inst.event(GameEvent.BATTLE_AIRDROP_ATTR, buff);
    this.curBuff = buff;
  }

  terminate() {
    this.curBuff = undefined;
    EventMgr.inst.event(GameEvent.BATTLE_AIRDROP_ATTR);
  }

  getBuff(kind: number) {
    return this.curBuff?.kind === kind ? this.curBuff : undefined;
  }

  isTarget(unit: AIUnit, group: number) {
    if (group === AirdropBuffSystem.EVERYBODY) return true;
    const vocation = AirdropBuffSystem.BUFF_TARGET_MAPPING[group];
    if (vocation !== undefined) return Number(unit.getInfo().vocation) === vocation;
    return !!AirdropBuffSystem.ROWS[group]?.includes(unit.upos);
  }
}
