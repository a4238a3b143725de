/** Pages of the mecha window. */
export const MechaPage = {
  MECHA_PAGE1: 0, MECHA_PAGE2: 1, MECHA_PAGE3: 2, MECHA_PAGE4: 3, MECHA_PAGE5: 4, MECHA_PAGE6: 5, MECHA_PAGE7: 6,
} as const;
export const MechaComposeTab = { MECHA_COMPOSE1: 0, MECHA_COMPOSE2: 1 } as const;
/** One level, or as many as can be paid. */
export const MechaLvUpOpt = { MECHA_OPT1: 1, MECHA_OPT2: 2 } as const;
export const MechaLearnKind = { MECHA_LEARN1: 1, MECHA_LEARN2: 2, MECHA_LEARN3: 3 } as const;
/** The mecha that gives, and the one that receives. */
export const MechaInheritSlot = { MECHA_INHERIT1: 1, MECHA_INHERIT2: 2 } as const;
/** Keep the talents learnt anew, or discard them. */
export const MechaSkillOpt = { MECHA_SKILLOPT1: 1, MECHA_SKILLOPT2: 2 } as const;
export const MechaEvent = { MECHALVUP: 'mechaLvUp', MECHAUPSTAR: 'mechaUpStar' } as const;
