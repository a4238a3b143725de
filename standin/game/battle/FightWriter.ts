import type { ActionVo, EffectVo, NaturalRoundVo, PersonalRoundVo, TargetResultVo } from '../../../src/battle/presentation/reports/FightReport.ts';
import type { BuffVo, EffectTargetVo, PassiveEffectVo } from '../../../src/battle/simulation/displayRecords.ts';
import type { AIUnit } from '../../../src/battle/simulation/units/AIUnit.ts';

/** What effects do that no record tells shows by its numbers alone: there is no such row of "skill_effect". */
const UNTOLD = 0;
/** What plays as a whole: a turn, or the effects before or after all turns of a round. */
type Part = Pick<PersonalRoundVo, 'bes' | 'as'> & { uid?: string };

/**
 * Writes down what happens in a fight. Players see a report in an order of its own: an action's first effects, then
 * all its hits, then its other effects. So each effect goes where the playback comes to the same as the fight.
 */
export class FightWriter {
  readonly rounds: NaturalRoundVo[] = [];
  private part: Part;
  /** Where effects go now. */
  private effects: EffectVo[];
  private action?: ActionVo;
  /** Whom the present action has yet to hit. */
  private readonly waiting = new Set<string>();
  /** What the units come to by what was told so far. */
  private readonly told: Map<string, { unit: AIUnit; hp: number; anger: number }>;

  constructor(units: readonly AIUnit[]) {
    this.told = new Map(units.map((unit) => [uidOf(unit), { unit, hp: unit.getHP(), anger: unit.getAnger() }]));
    this.effects = [];
    this.part = { bes: this.effects };
  }

  // the course of the fight

  beginRound() {
    // effects that get ready before the first round are seen in it
    const bes = this.rounds.length ? [] : this.effects;
    this.rounds.push({ r: this.rounds.length, bes, prl: [], ees: [] });
    this.begin({ bes });
  }

  endRound() {
    this.begin({ bes: this.rounds.at(-1)!.ees });
  }

  beginTurn(unit: AIUnit) {
    const turn: PersonalRoundVo = { uid: uidOf(unit), bes: [], as: [] };
    this.begin(turn);
    this.rounds.at(-1)!.prl.push(turn);
  }

  private begin(part: Part) {
    this.settle();
    this.part = part;
    this.effects = part.bes!;
  }

  beginAction(unit: AIUnit, targets: readonly AIUnit[]) {
    // the last of a round may strike again when the next one has begun
    if (this.part.uid !== uidOf(unit)) this.beginTurn(unit);
    const sk = unit.getReleaseSkill()!.id;
    this.action = { sk, ts: [], bes: [], ees: [] };
    this.part.as!.push(this.action);
    this.effects = this.action.bes!;
    for (const target of targets) this.waiting.add(uidOf(target));
  }

  /** What acting has done to the anger of who acts. */
  angered(ca: number) {
    this.action!.ca = ca;
  }

  /** All hits of the action have landed that will. */
  endHits() {
    this.effects = this.action!.ees!;
    this.waiting.clear();
  }

  // what happens

  hit(struck: AIUnit, marks: Pick<TargetResultVo, 'ch' | 'b'>) {
    const hit = { uid: uidOf(struck), d: 0, ca: 0, ...marks };
    this.action!.ts!.push(hit);
    this.effects = this.action!.ees!;
    this.waiting.delete(hit.uid);
    return hit;
  }

  tellBuff(b: BuffVo) {
    this.placeOf(b.uid).push({ b });
  }

  tellEffect({ ts = [], ...pe }: PassiveEffectVo) {
    const early = ts.filter(({ uid }) => this.placeOf(uid) !== this.effects);
    if (early.length) this.action!.bes!.push({ pe: { ...pe, ts: early } });
    this.effects.push({ pe: { ...pe, ts: ts.filter((one) => !early.includes(one)) } });
  }

  private placeOf(uid: string) {
    return this.waiting.has(uid) ? this.action!.bes! : this.effects;
  }

  /** Not every effect tells what it does. What is missing at the end of a part is told then. */
  settle() {
    for (const { uid, d = 0, r = 0, ca = 0 } of resultsOf(this.part)) {
      const unit = this.told.get(uid)!;
      unit.hp = Math.min(unit.unit.getTHP(), Math.max(0, unit.hp - d) + r);
      unit.anger += ca;
    }
    const ts: EffectTargetVo[] = [];
    for (const [uid, one] of this.told) {
      const [hp, anger] = [one.unit.getHP(), one.unit.getAnger()];
      const [r, ca] = [hp - one.hp, anger - one.anger];
      if (r || ca) ts.push({ uid, d: r < 0 ? -r : undefined, r: r > 0 ? r : undefined, ca: ca || undefined });
      Object.assign(one, { hp, anger });
    }
    if (ts.length) this.effects.push({ pe: { uid: ts[0].uid, eid: UNTOLD, ts } });
  }
}

const uidOf = (unit: AIUnit) => unit.getInfo().uid;

/** All that a part does to units, in the order in which it plays. */
function* resultsOf({ uid, bes, as = [] }: Part): Iterable<EffectTargetVo> {
  yield* effectsOf(bes);
  for (const { ca, ts = [], ...action } of as) {
    yield* effectsOf(action.bes);
    yield { uid: uid!, ca };
    yield* ts;
    yield* effectsOf(action.ees);
  }
}

function* effectsOf(effects: readonly EffectVo[] = []): Iterable<EffectTargetVo> {
  for (const { pe, b } of effects) {
    if (pe?.ts) yield* pe.ts;
    if (b) yield b;
  }
}
