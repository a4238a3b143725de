/** Tabs of the hero window. */
export const HeroViewTab = { GRADE: 0, STAR: 1, BREAK: 2, DEGREE: 3, INFO: 4 } as const;
/** Tabs of the page that describes a hero. */
export const HeroInfoTab = { ATTR: 0, FETTER: 1, STAR: 2, BREAK: 3, DEGREE: 4 } as const;
export const HeroCamp = { EMPIRE: 1, FEDERATION: 2, BIOCHEMISTRY: 3, ALIEN_RACE: 4, GLOBAL: 5 } as const;
export const HeroCareer = { VANGUARD: 1, SPECIAL: 2, ASSASSIN: 3 } as const;
/** What the upgrade button offers. */
export const HeroUpgradeState = { MAX: 1, GRADE: 2, DEGREE: 3 } as const;
export const FetterMemberKind = { HERO: 1, EQUIP: 2, FIGHT: 3 } as const;

/** Ids of fight attributes: the keys of "fight_attribute" and of attribute lists. */
export const HeroAttrId = {
  Attack: 100,
  BaseAttack: 101,
  PercentAttack: 102,
  TotalPercentAttack: 103,
  Defense: 200,
  BaseDefense: 201,
  PercentDefense: 202,
  TotalPercentDefense: 203,
  Hp: 300,
  BaseHp: 301,
  PercentHp: 302,
  TotalPercentHp: 303,
  BlockRate: 401,
  BreakingRate: 402,
  CritcalHitRate: 403,
  AntiRiotRate: 404,
  CriticalHitRatio: 405,
  ControlFreeRate: 406,
  SkillDmgIncreased: 407,
  SkillDmgReduction: 408,
  GeneralAtkDmgIncreased: 409,
  GeneralAtkDmgReduction: 410,
  CriticalDmgReduction: 411,
  InitAnger: 412,
  Offensive: 413,
  Defensive: 414,
  DmgBonus: 415,
  DmgReduction: 416,
  TreatmentEfficiency: 501,
} as const;
