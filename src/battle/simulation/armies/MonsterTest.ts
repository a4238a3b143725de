import { TableReader } from '../../../core/tables/TableReader.ts';
import type { AttribRecord } from '../units/Attributes.ts';
import { FightConst } from '../FightConst.ts';
import { FightInit } from '../FightInit.ts';
import { round } from '../FightMath.ts';
import { parts } from '../skills/cells.ts';
import type { MonsterRecord, UnitInfo, UnitModel } from './UnitInfo.ts';

/** What a hero of the roster is asked for. */
export interface HeroRecord {
  id: number;
  skills?: readonly number[];
  skin?: number;
  effectList?: readonly number[];
  getAttrbutes(): readonly AttribRecord[];
}

type Row = Record<string, any>;
type Described = Partial<UnitInfo> &
  Pick<UnitInfo, 'id' | 'name' | 'quality' | 'type' | 'sk1' | 'scale' | 'attr' | 'side'>;

let lastUid = -1;

/** Makes the descriptors from which units are built. */
export const MonsterTest = {
  /** A hero of the player. */
  getHero(hero: HeroRecord): UnitInfo {
    const row = heroRow(hero.id);
    const [sk1, sk2] = hero.skills?.length ? hero.skills : baseSkills(row);
    return describe(hero.skin || row.skin, {
      ...fromHeroRow(hero.id, row),
      sk1,
      sk2,
      attr: { ats: hero.getAttrbutes() },
      side: FightConst.SIDE_CHARACTER,
      effectList: hero.effectList,
    });
  },

  /** The player's mecha, with the attributes that it has by now. */
  getMecha({ tid }: { tid: number }, attributes: readonly AttribRecord[]): UnitInfo {
    const row: Row = TableReader.row('mecha_base', Number(tid)) ?? {};
    return describe(row.skin, {
      id: tid,
      name: row.name,
      quality: row.quality,
      type: FightConst.MECHA,
      sk1: Number(row.skill),
      scale: FightInit.mechaScale,
      attr: { ats: attributes },
      side: FightConst.SIDE_CHARACTER,
    });
  },

  /** A monster of the server. */
  getMonster(monster: MonsterRecord): UnitInfo {
    return describe(monster.mr, {
      id: monster.id,
      name: monster.n,
      quality: monster.q,
      type: FightConst.HERO,
      sk1: monster.sk1,
      sk2: monster.sk2,
      scale: round((monster.s ?? 1) * FightInit.size * 100) / 100,
      vocation: monster.v,
      sex: monster.sx,
      region: monster.c,
      attr: { ats: monster.at?.ats ?? [] },
      side: FightConst.SIDE_ENEMY,
      ic: monster.ic,
      mt: monster.mt,
    });
  },

  /** A unit with the base values of a hero, in any skin and on any side. */
  getBaseMonster(heroId: number, position: number, skinId: number, side: number): UnitInfo {
    const row = heroRow(heroId);
    const [sk1, sk2] = baseSkills(row);
    const pairs = String(row.baseattr ?? '').split(';').filter(Boolean);
    const ats = pairs.map((pair) => parts(pair, ':')).map(([k, v]) => ({ k, v }));
    return describe(skinId, { ...fromHeroRow(heroId, row), sk1, sk2, attr: { ats }, side, pos: position });
  },
};

function describe(skinId: unknown, unit: Described): UnitInfo {
  const model: UnitModel | undefined = TableReader.row('skin_base', Number(skinId));
  return { uid: String(++lastUid), model, range: Number(model?.distance ?? 0), pos: 0, coord: { x: 0, y: 0 }, ...unit };
}

function heroRow(id: number): Row {
  return TableReader.row('hero_base', Number(id)) ?? {};
}

function fromHeroRow(id: number, row: Row) {
  return {
    id,
    name: row.name,
    quality: row.quality,
    type: FightConst.HERO,
    scale: FightInit.size,
    vocation: row.vocation,
    sex: row.sex,
    region: row.country,
    ic: row.icon,
  };
}

function baseSkills(row: Row) {
  return parts(row.baseskill, ';');
}
