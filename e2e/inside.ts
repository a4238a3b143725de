// Journeys look into the running game by this: the build names modules and what they export anew.
export { MainData } from '../src/boot/MainData.ts';
export { GameData } from '../src/core/GameData.ts';
export { brought } from '../src/core/features.ts';
export { services } from '../src/core/services.ts';
export { user } from '../src/core/user.ts';
export { momentsNow } from '../src/core/attention.ts';
export { commands, route, ROUTE_CUSTOM } from '../src/core/route.ts';
export { openView, viewOf } from '../src/core/views.ts';
export { frameSteps } from '../src/engine/animation/frameSteps.ts';
export { App } from '../src/framework/App.ts';
export { holdTime } from '../src/gallery/timeline.ts';
export { tellTaps } from './tellTaps.ts';
