import type { Group } from '../../engine/Group.ts';
import { tellUnbuilt } from './Unbuilt.ts';

export const world = { reportMode: false, begin() {}, render(_ms: number) {} };
export const storyRaid = { addRaid(_group: Group) {} };
export const skillRenderManager = { render(_ms: number) {} };
export const flutterTextProcessor = { context: undefined as unknown };
export const reportPlayer = {
  playingState: false,
  prepare() {
    return this;
  },
  run: tellUnbuilt,
};
