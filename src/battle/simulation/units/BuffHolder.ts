import type { Buff } from '../buffs/Buff.ts';
import type { BuffGroup, BuffGroups } from '../buffs/BuffGroup.ts';
import { createBuffGroup } from '../buffs/buffFactory.ts';
import { type BuffObserver, BuffObserverTier } from '../buffs/BuffObserver.ts';
import { EffectHolder } from './EffectHolder.ts';
import type { NodeData } from '../NodeData.ts';
import { SkillConfig } from '../skills/SkillConfig.ts';

/** The buffs of a fighter, one group for each kind, and the observers whose rounds it counts. */
export abstract class BuffHolder extends EffectHolder {
  private readonly buffGroups = new Map<number, BuffGroup>();
  /** By the moment of counting. */
  private readonly buffObservers = new Map<number, BuffObserver[]>();
  /** Buffs that others have as long as this unit lives. */
  readonly haloBuffObsTier = new BuffObserverTier();

  abstract isTarget(): boolean;

  /** Damage over time hears of it last. */
  override notifyEffectUpdate(node: NodeData) {
    super.notifyEffectUpdate(node);
    for (const group of this.buffGroups.values()) group.effectUpdate?.(this.self, node);
  }

  addBuff(buff: Buff) {
    const type = buff.getBuffType();
    let group = this.buffGroups.get(type);
    if (!group) this.buffGroups.set(type, (group = createBuffGroup(type)));
    group.addBuff(this.self, buff);
  }

  removeBuff(buff: Buff) {
    this.buffGroups.get(buff.getBuffType())?.removeBuff(this.self, buff);
  }

  /** Takes all buffs of a kind off. */
  removeBuff2(type: number) {
    this.buffGroups.get(type)?.removeAllBuff(this.self);
  }

  /** Whether there were any. A group is negative when its first buff was. */
  removeNegativeBuffs() {
    let removed = false;
    for (const group of this.buffGroups.values()) {
      if (!group.isNegative()) continue;
      removed ||= group.getAllBuffs().length > 0;
      group.removeAllBuff(this.self);
    }
    return removed;
  }

  containBuff(buff: Buff) {
    return !!this.buffGroups.get(buff.getBuffType())?.containBuff(buff);
  }

  getBuffGroup<K extends number>(type: K) {
    return this.buffGroups.get(type) as (K extends keyof BuffGroups ? BuffGroups[K] : BuffGroup) | undefined;
  }

  isHoldEffectBuffByType(type: number) {
    return !!this.buffGroups.get(type)?.containEffectBuffByType(type);
  }

  isHoldEffectBuffById(id: number) {
    const type = SkillConfig.getInstance().getBuffTemplate(id)?.type;
    return type !== undefined && !!this.buffGroups.get(type)?.containEffectBuffById(id);
  }

  /** Whether a buff of a kind takes effect on the living unit now. That shows it. */
  triggerHoldBuff(type: number) {
    return this.isTarget() && !!this.buffGroups.get(type)?.triggerBuff(this.self);
  }

  putBuffObserver(code: number, observer: BuffObserver) {
    const observers = this.buffObservers.get(code);
    if (observers) observers.push(observer);
    else this.buffObservers.set(code, [observer]);
  }

  removeBuffObserver(observer: BuffObserver) {
    const code = observer.getBuffTemp().getBuffCode();
    const observers = this.buffObservers.get(code);
    if (observers) this.buffObservers.set(code, observers.filter((other) => other !== observer));
  }

  /** Counts a round of the buffs that go by this moment. */
  notifyBuffObservers(code: number) {
    const observers = this.buffObservers.get(code);
    if (!observers?.length) return;
    const done = new Set<BuffObserver>();
    for (const observer of [...observers]) {
      if (!observer.isEmpty()) observer.reduceRound();
      else done.add(observer);
      if (observer.isExpire()) done.add(observer);
    }
    if (!done.size) return;
    // counting may have brought new ones
    const left = this.buffObservers.get(code)!.filter((observer) => !done.has(observer));
    this.buffObservers.set(code, left);
  }

  /** The wave is over: none are left, and nobody counts any more. */
  protected clearBuffs() {
    this.haloBuffObsTier.removeAll();
    for (const group of this.buffGroups.values()) group.removeAllBuff(this.self);
    this.buffGroups.clear();
    this.buffObservers.clear();
  }
}
