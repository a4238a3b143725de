import { TableReader } from '../../../core/tables/TableReader.ts';
import type { Point } from '../../../engine/display/space.ts';
import type { SkillContext } from '../../simulation/BattleDrawing.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { FightInit } from '../../simulation/FightInit.ts';
import { parts } from '../../simulation/skills/cells.ts';
import type { SkillTemplate } from '../../simulation/skills/SkillTemplate.ts';
import { SkillPlayerKind, SkillRange, SkillRegion } from '../battleKinds.ts';
import type { Fighter, Figure } from '../Figure.ts';
import { SkillDragonPlayer } from './SkillDragonPlayer.ts';
import { SkillMcPlayer } from './SkillMcPlayer.ts';
import { PlayerState, SkillPlayer, type SkillPlayerParam } from './SkillPlayer.ts';
import { type ISkillScript, SCRIPT_ENDED } from './SkillRenderManager.ts';
import { VirtualSkillPlayer } from './VirtualSkillPlayer.ts';

/** A row of "skill_ballistic": one kind of shot. */
interface BallisticRow {
  state: number | string;
  name: string;
  /** Action of a skeleton. */
  dbani?: string;
  /** Where it leaves the caster: mirrored on the left side. */
  startoffset?: string;
  ballisticpointx?: number | string;
  ballisticpointy?: number | string;
  time?: number | string;
  curve?: number | string;
  deviation1?: string;
  deviation2?: string;
  pointx?: number | string;
  pointy?: number | string;
  speed?: number | string;
  rotate?: number | string;
  extradis?: number | string;
  ballisticscale?: number | string;
  balllayoutid?: number | string;
}

/** An effect as the cells `attack` and `hit` name it: "clip;kind;1 for a glow;action". */
interface EffectText {
  name: string;
  kind: number;
  blendMode: 'normal' | 'add';
  action?: string;
}

/** Shots fly to the body, not to the feet. */
const TARGET_OFFY = 43;

/**
 * One cast of a skill as it is seen: an effect at the caster, shots on their way, an effect on each
 * target. As a target is struck, the callback of `setOnStrikeEvent` hears its uid, and so lands the hit.
 * What a skill lacks, or what can't be shown, is skipped; the strikes come all the same.
 */
export class SkillScript implements ISkillScript {
  /** What the callback hears when an area is struck. */
  static readonly TAG_AOE = 'AOE';

  state = 0;
  /** The caster is on the player's side: its clips stay loaded. */
  isUserCharacter = false;
  /** Nobody watches: effects only take their time. */
  enableVirtualPlayer = false;
  /** Where the caster stands when it strikes, if not at its own place. */
  holderTargetCoord?: Point;
  private duration = 0;
  private effects: SkillPlayer[] = [];
  /** Time of the strikes of a skill without effects on its targets. */
  private secureStrikeDelay = -1;
  private onStrike?: (target: string) => void;

  private constructor(
    private context: SkillContext | undefined,
    public skillTemplate: SkillTemplate | undefined,
    public holder: Fighter | undefined,
    public targets: readonly Fighter[],
  ) {}

  static create(context: SkillContext, template: SkillTemplate, holder: Fighter, targets: readonly Fighter[]) {
    return new SkillScript(context, template, holder, targets);
  }

  setOnStrikeEvent(callback: (target: string) => void) {
    this.onStrike = callback;
  }

  /** Whether there is nothing to show, or nothing left. */
  isEmpty() {
    return !this.effects.length;
  }

  /** Whether it sends shots. */
  hasBallistic() {
    return this.ballistics.length > 0;
  }

  start() {
    const template = this.skillTemplate;
    this.state = 1;
    if (!template || !this.holder) return;
    this.startCast(template, this.holder);
    const hits = this.createHits(template);
    const arrivals = this.startShots(template, this.holder, hits);
    // the others don't wait for a shot
    for (const hit of hits.values()) if (!arrivals.has(hit)) hit.trigger();
    this.secureStrikeDelay = hits.size ? -1 : template.hitanitime || template.hittime || FightInit.bloodTime;
  }

  onEnter() {
    this.duration = 0;
  }

  onExit() {
    for (const player of this.effects) player.onExit();
    this.effects = [];
    this.targets = [];
    this.context = this.skillTemplate = this.holder = this.holderTargetCoord = undefined;
  }

  /** In battle milliseconds. */
  render(dt: number) {
    this.duration += dt;
    for (const player of this.effects) player.render(dt);
    for (const player of this.effects) player.afterRender();
    this.retire();
    if (this.secureStrikeDelay > 0) {
      if (this.duration >= this.secureStrikeDelay) this.triggerSecureStrike();
    } else if (this.state === 1 && !this.effects.length) this.state = SCRIPT_ENDED;
  }

  private retire() {
    const finished = this.effects.filter(({ state }) => state === PlayerState.FINISHED);
    if (!finished.length) return;
    this.effects = this.effects.filter((player) => !finished.includes(player));
    for (const player of finished) {
      player.onExit();
      SkillPlayer.release(player);
    }
  }

  private triggerSecureStrike() {
    this.secureStrikeDelay = -1;
    const { range } = this.skillTemplate!;
    if (range === SkillRange.SINGLETON) for (const { uid } of this.targets) this.onStrike?.(uid);
    else if (isArea(range)) this.onStrike?.(SkillScript.TAG_AOE);
  }

  // the effects

  private startCast(template: SkillTemplate, { uid, side, scale }: Fighter) {
    const effect = parseEffect(template.attack);
    if (!effect) return;
    const player = this.obtain(effect, uid, template.attacklayoutid, {
      ...this.startPoint,
      offsetX: template.attackpointx ?? 0,
      offsetY: template.attackpointy ?? 0,
      delay: template.attacktime ?? 0,
      side,
      scale: (scale / FightInit.size) * (template.attackscale || 1),
    });
    player.trigger();
  }

  /** One effect a target, by its uid. */
  private createHits(template: SkillTemplate) {
    const hits = new Map<string, SkillPlayer>();
    const effect = parseEffect(template.hit);
    if (!effect) return hits;
    const delay = template.hitanitime || (this.hasBallistic() ? 0 : (template.hittime ?? 0));
    for (const { uid, side } of this.targets) {
      const player = this.obtain(effect, uid, SkillRegion.TOP_LEVEL, {
        ...this.getRoleVec2(uid),
        offsetX: template.hitpointx ?? 0,
        offsetY: template.hitpointy ?? 0,
        delay,
        side,
        scale: template.hitscale || 1,
        bloodTime: template.bloodtime ?? 0,
        // a blow stays where it has struck; what helps goes along with who is helped
        unit: side === this.holder?.side ? this.context?.getRoleEntity(uid) : undefined,
      });
      player.setOnTrigger((target) => this.onStrike?.(target));
      hits.set(uid, player);
    }
    return hits;
  }

  /** Sends the shots. Answers the effects on targets that they bring. */
  private startShots(template: SkillTemplate, { side }: Fighter, hits: ReadonlyMap<string, SkillPlayer>) {
    const arrivals = new Set<SkillPlayer>();
    for (const { key, target, reactions } of this.aims(template, hits)) {
      for (const row of this.ballistics) {
        const player = this.createShot(row, key, side, target);
        if (!template.hitanitime) {
          player.setReaction(reactions);
          for (const hit of reactions) arrivals.add(hit);
        }
        player.trigger();
      }
    }
    return arrivals;
  }

  /** Where shots go: to each target, or to the middle of the army. */
  private aims({ range }: SkillTemplate, hits: ReadonlyMap<string, SkillPlayer>) {
    if (isArea(range)) {
      const coordinates = this.targets[0]?.side === FightConst.SIDE_LEFT ? FightInit.COORD_LEFT : FightInit.COORD_RIGHT;
      const target = coordinates[FightConst.POS_ARMY_CENTER];
      return target ? [{ key: SkillScript.TAG_AOE, target, reactions: [...hits.values()] }] : [];
    }
    return this.targets.map(({ uid, scale }) => {
      const { x, y } = this.getRoleVec2(uid);
      const hit = hits.get(uid);
      return { key: uid, target: { x, y: y - TARGET_OFFY * scale }, reactions: hit ? [hit] : [] };
    });
  }

  private createShot(row: BallisticRow, key: string, side: number, target: Point) {
    const offset = pointOf(row.startoffset);
    const { x, y } = this.startPoint;
    const kind = Number(row.state);
    return this.obtain({ name: row.name, kind, blendMode: 'normal', action: row.dbani }, key, row.balllayoutid, {
      x: x + (side === FightConst.SIDE_LEFT ? -offset.x : offset.x),
      y: y + offset.y,
      offsetX: Number(row.ballisticpointx ?? 0),
      offsetY: Number(row.ballisticpointy ?? 0),
      delay: Number(row.time ?? 0),
      side,
      scale: Number(row.ballisticscale) || 1,
      ballistic: {
        curve: Number(row.curve ?? 0),
        point: { x: Number(row.pointx ?? 0), y: Number(row.pointy ?? 0) },
        speed: Number(row.speed ?? 0),
        target,
        c1: pointOf(row.deviation1),
        c2: pointOf(row.deviation2),
        rotateEnable: Number(row.rotate) === 1,
        extraDistance: Number(row.extradis ?? 0),
      },
    });
  }

  private obtain(effect: EffectText, owner: string, region: number | string | undefined, param: SkillPlayerParam) {
    const player = SkillPlayer.obtain(this.enableVirtualPlayer ? VirtualSkillPlayer : playerClass(effect.kind));
    player.isUserCharacter = this.isUserCharacter;
    player.ownerUid = owner;
    if (effect.name) player.setSource(effect.name);
    player.setParam({ ...param, blendMode: effect.blendMode, action: effect.action });
    player.setContainer(this.context?.getSkillLayer(region ? Number(region) : undefined));
    player.onEnter();
    this.effects.push(player);
    return player;
  }

  private get startPoint() {
    return this.holderTargetCoord ?? this.getRoleVec2(this.holder!.uid);
  }

  private getRoleVec2(uid: string): Point {
    const figure: Figure | undefined = this.context?.getRoleEntity(uid);
    return figure?.getCenterCoord() ?? { x: 0, y: 0 };
  }

  /** The kinds of shots that there are: rows that are missing, and ranges that aim at nobody, give none. */
  private get ballistics(): BallisticRow[] {
    const { ballistic, range } = this.skillTemplate ?? {};
    if (!ballistic || (range !== SkillRange.SINGLETON && !isArea(range))) return [];
    return String(ballistic).split(';').map((id) => TableReader.row('skill_ballistic', Number(id))).filter((row) => row !== undefined);
  }
}

const isArea = (range: number | undefined) => range === SkillRange.AOE_1 || range === SkillRange.AOE_2;

function playerClass(kind: number): new () => SkillPlayer {
  if (kind === SkillPlayerKind.MC) return SkillMcPlayer;
  return kind === SkillPlayerKind.DRAGON ? SkillDragonPlayer : VirtualSkillPlayer;
}

function parseEffect(cell: string | undefined): EffectText | undefined {
  if (!cell) return undefined;
  const [name, kind, glows, action] = cell.split(';');
  // a clip without a name can't tell when it ends
  return { name, kind: name ? Number(kind) : 0, blendMode: glows === '1' ? 'add' : 'normal', action };
}

function pointOf(cell: string | undefined): Point {
  const [x, y] = parts(cell);
  return { x: x || 0, y: y || 0 };
}
