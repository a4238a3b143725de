import { STEEL, type Tone } from '../screen/tone.ts';

/** What comes down through the air of a land. */
export interface Falling {
  picture: string;
  size: number;
  count: number;
  /** Pixels a second. */
  speed: number;
  /** Near things, which nothing shines through. */
  isSolid?: boolean;
}

interface Land {
  scene: string;
  /** How it goes on at both sides of a photo with a thing in it, on wide screens. */
  beside?: string;
  /** The picture hangs from the upper edge, with so much of it cut off: on tall phones more of its floor shows, not of its sky. */
  top?: number;
  /** The same land from further away, behind things: from the tops of its hills to the ground on which they stand. */
  afar?: string;
  tone: Tone;
  falling?: Falling;
}

const PETALS: Falling = { picture: 'ev_img_petal_png', size: 22, count: 26, speed: 42 };
const SNOW: Falling = { picture: 'ev_img_flake_png', size: 16, count: 60, speed: 56 };
const LEAVES: Falling = { picture: 'ev_img_leaf_png', size: 28, count: 26, speed: 50 };
const TICKER: Falling = { picture: 'ev_img_ticker_png', size: 20, count: 30, speed: 60 };
const DUST: Falling = { picture: 'ev_img_ticker_png', size: 9, count: 24, speed: 16 };

/** The plates of the floor, hardly seen. */
const GROUND = { groundAlpha: 0.3 };
const SPRING: Tone = {
  panel: 'ev_panel_spring_png', light: 'ev_light_spring_png', tab: 'ev_tab_spring_png', floor: 0x1e0a12, fade: 'ev_fade_spring_png', ...GROUND,
};
const WINTER: Tone = {
  panel: 'ev_panel_winter_png', light: 'ev_light_winter_png', tab: 'ev_tab_winter_png', floor: 0x0a1526, fade: 'ev_fade_winter_png', ...GROUND,
};
const BOATS: Tone = {
  panel: 'ev_panel_boats_png', light: 'ev_light_boats_png', tab: 'ev_tab_boats_png', floor: 0x071e20, fade: 'ev_fade_boats_png', ...GROUND,
};
const HARVEST: Tone = {
  panel: 'ev_panel_harvest_png', light: 'ev_light_harvest_png', tab: 'ev_tab_harvest_png', floor: 0x1a0f0a, fade: 'ev_fade_harvest_png', ...GROUND,
};
const PARADE: Tone = {
  panel: 'ev_panel_parade_png', light: 'ev_light_parade_png', tab: 'ev_tab_parade_png', floor: 0x12160a, fade: 'ev_fade_parade_png', ...GROUND,
};
const VAULT: Tone = {
  panel: 'ev_panel_vault_png', light: 'ev_light_vault_png', tab: 'ev_tab_vault_png', floor: 0x150c20, fade: 'ev_fade_vault_png', ...GROUND,
};

const FIELD = { top: 120 };
const ROOM = { top: 0 };

/** Where events take place. */
export const LANDS = {
  spring: { scene: 'ev_spring_jpg', beside: 'ev_spring_beside_jpg', tone: SPRING, falling: PETALS },
  winter: { scene: 'ev_winter_jpg', beside: 'ev_winter_beside_jpg', tone: WINTER, falling: SNOW },
  boats: { scene: 'ev_boats_jpg', beside: 'ev_boats_beside_jpg', tone: BOATS },
  /** Where pirates dig, and who travels around the world comes ashore. */
  cove: { scene: 'ev_cove_jpg', tone: HARVEST },
  coast: { scene: 'ev_cove_jpg', tone: BOATS },
  harvest: { scene: 'ev_harvest_jpg', beside: 'ev_harvest_beside_jpg', tone: HARVEST, falling: LEAVES },
  parade: { scene: 'ev_parade_jpg', beside: 'ev_parade_beside_jpg', tone: PARADE, falling: TICKER },
  vault: { scene: 'ev_vault_jpg', beside: 'ev_vault_beside_jpg', tone: VAULT, falling: DUST },
  yard: { scene: 'ev_yard_jpg', beside: 'ev_yard_beside_jpg', tone: STEEL, falling: DUST },
  desert: { ...FIELD, scene: 'com_bg_desert_jpg', afar: 'com_bg_dunes_jpg', tone: HARVEST },
  dusk: { ...FIELD, scene: 'com_bg_dusk_jpg', tone: STEEL },
  night: { ...FIELD, scene: 'com_bg_night_jpg', afar: 'com_bg_camp_jpg', tone: WINTER },
  armoury: { ...ROOM, scene: 'bg_armoury_jpg', tone: STEEL },
  hangar: { ...ROOM, scene: 'bg_hangar_jpg', tone: STEEL },
  office: { ...ROOM, scene: 'bg_office_jpg', tone: STEEL },
  /** The office by lamplight. */
  study: { ...ROOM, scene: 'bg_office_jpg', tone: HARVEST },
  radio: { ...ROOM, scene: 'bg_radio_jpg', tone: WINTER },
  recruit: { ...ROOM, scene: 'bg_recruit_jpg', tone: STEEL },
  workshop: { ...ROOM, scene: 'bg_workshop_jpg', tone: STEEL },
  /** The workshop by the light of drawings. */
  plans: { ...ROOM, scene: 'bg_workshop_jpg', tone: WINTER },
} satisfies Record<string, Land>;
export type LandName = keyof typeof LANDS;

export const landOf = (name: LandName): Land => LANDS[name];
