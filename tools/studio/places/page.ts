import { base, building, type Building, BUILDINGS, parcel, type Traffic, traffic } from './base.ts';
import { far, near } from './battlefields.ts';
import { cloud } from './cloud.ts';
import { fort, type FortPlaces, stronghold } from './fort.ts';
import { front, type Land } from './fronts.ts';
import { giant } from './giant.ts';
import { lanes } from './lanes.ts';
import type { Point } from './mapLand.ts';
import { post } from './post.ts';
import { room } from './rooms.ts';
import { type Piece, tower } from './tower.ts';
import { valley } from './valley.ts';
import { warLand, warThing } from './warLand.ts';

// Runs in the browser. A canvas comes back as base64.

const send = (canvas: HTMLCanvasElement) => canvas.toDataURL('image/webp', 0.95).split(',')[1];

Object.assign(globalThis, {
  places: {
    buildings: Object.keys(BUILDINGS),
    near: (kind: string, samples: number, draft: number) => send(near(kind, { samples, draft })),
    far: (kind: string, samples: number, draft: number) => send(far(kind, { samples, draft })),
    base: (samples: number, draft: number) => send(base(draft, samples)),
    front: (kind: string, camps: { x: number; y: number }[], samples: number, draft: number) =>
      send(front(kind.replace('2', '') as Land, camps, kind.endsWith('2'), { samples, draft })),
    building: (kind: Building, samples: number) => send(building(kind, samples)),
    traffic: (kind: Traffic, samples: number) => send(traffic(kind, samples)),
    room: (kind: string, samples: number) => send(room(kind, samples)),
    cloud: () => send(cloud()),
    fort: (places: FortPlaces, samples: number, draft: number) => send(fort(places, samples, draft)),
    stronghold: (name: string, samples: number) => send(stronghold(name, samples)),
    war: (corners: [number, number][], samples: number, draft: number) => send(warLand(corners, samples, draft)),
    warThing: (name: string, samples: number) => send(warThing(name, samples)),
    valley: (sites: Point[], samples: number, draft: number) => send(valley(sites, samples, draft)),
    tower: (piece: Piece, samples: number) => send(tower(piece, samples)),
    lanes: (ways: Point[][], feet: Point[], samples: number, draft: number) => send(lanes(ways, feet, samples, draft)),
    giant: (what: 'pit' | 'boss', samples: number, draft: number) => send(giant(what, samples, draft)),
    post: (samples: number, draft: number) => send(post(samples, draft)),
    parcel: (samples: number) => send(parcel(samples)),
  },
});
