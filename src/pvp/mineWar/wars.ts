/** What tells the two mine wars apart: that among several servers, and its twin on the player's own. */
export interface MineWar {
  readonly system: number;
  readonly route: number;
  /** The place that leads there. */
  readonly hall: number;
  /** What a holder's line-up is asked with. */
  readonly lineUp: number;
  readonly store: 'minewar' | 'localMinewar';
  readonly service: 'mineWar' | 'localMineWar';
  readonly tables: {
    readonly mines: 'minewar_mine' | 'localminewar_mine';
    readonly kinds: 'minewar_city' | 'localminewar_city';
    readonly settings: 'minewar_init' | 'localminewar_init';
  };
  readonly opcodes: MineWarOpcodes;
  readonly views: {
    readonly map: 'MineWarView' | 'LocalMineWarView';
    readonly occupy: 'MineWarOccupyView' | 'LocalMineWarOccupyView';
    readonly addTime: 'MineWarAddTimeView' | 'LocalMineWarAddTimeView';
    readonly shop: 'MineWarShopView' | 'LocalMineWarShopView';
    readonly protect: 'MineWarFreeView' | 'LocalMineWarFreeView';
    readonly help: 'MineWarHelpView' | 'LocalMineWarHelpView';
    readonly records: 'MineWarRecordView' | 'LocalMineWarRecordView';
  };
  /** Ids of texts. */
  readonly texts: {
    readonly title: number;
    readonly hint?: number;
    readonly bonus: number;
    readonly won: number;
    readonly lost: number;
    readonly ended: number;
  };
}

interface MineWarOpcodes {
  load: 4601 | 5051;
  info: 4602 | 5052;
  area: 4603 | 5053;
  occupy: 4604 | 5054;
  rob: 4605 | 5055;
  buySigns: 4606 | 5056;
  useSigns: 4607 | 5057;
  buyTokens: 4608 | 5058;
  addTime: 4609 | 5059;
  finish: 4610 | 5060;
  package: 4611 | 5061;
  claim: 4612 | 5062;
  records: 4613 | 5063;
  share: 4614 | 5064;
  back: 4615 | 5065;
  changed: 4616 | 5066;
}

export const CROSS_SERVER: MineWar = {
  system: 25, route: 3201, hall: 3703, lineUp: 5, store: 'minewar', service: 'mineWar',
  tables: { mines: 'minewar_mine', kinds: 'minewar_city', settings: 'minewar_init' },
  opcodes: {
    load: 4601, info: 4602, area: 4603, occupy: 4604, rob: 4605, buySigns: 4606, useSigns: 4607, buyTokens: 4608, addTime: 4609,
    finish: 4610, package: 4611, claim: 4612, records: 4613, share: 4614, back: 4615, changed: 4616,
  },
  views: {
    map: 'MineWarView', occupy: 'MineWarOccupyView', addTime: 'MineWarAddTimeView', shop: 'MineWarShopView',
    protect: 'MineWarFreeView', help: 'MineWarHelpView', records: 'MineWarRecordView',
  },
  texts: { title: 661, hint: 659, bonus: 660, won: 3336, lost: 3335, ended: 656 },
};

export const OWN_SERVER: MineWar = {
  system: 88, route: 3202, hall: 3702, lineUp: 6, store: 'localMinewar', service: 'localMineWar',
  tables: { mines: 'localminewar_mine', kinds: 'localminewar_city', settings: 'localminewar_init' },
  opcodes: {
    load: 5051, info: 5052, area: 5053, occupy: 5054, rob: 5055, buySigns: 5056, useSigns: 5057, buyTokens: 5058, addTime: 5059,
    finish: 5060, package: 5061, claim: 5062, records: 5063, share: 5064, back: 5065, changed: 5066,
  },
  views: {
    map: 'LocalMineWarView', occupy: 'LocalMineWarOccupyView', addTime: 'LocalMineWarAddTimeView', shop: 'LocalMineWarShopView',
    protect: 'LocalMineWarFreeView', help: 'LocalMineWarHelpView', records: 'LocalMineWarRecordView',
  },
  texts: { title: 634, bonus: 7900, won: 3338, lost: 3337, ended: 635 },
};

/** The items that pay for an occupation beyond the free ones, and for an hour's peace. */
export const MineItem = { token: 11, sign: 12 } as const;

/** The last group of areas. */
export const MineWarDefine = { DIGGINGS: 5 } as const;
