import { tellUnbuilt } from './Unbuilt.ts';

export const world = {
  reportMode: false,
  timeScale: 1,
  curTimeScale: 1,
  otherTimeScale: 1,
  begin() {},
  render(_ms: number) {},
  getTimeScale() {
    return this.timeScale;
  },
};
export const skillRenderManager = { render(_ms: number) {} };
export const flutterTextProcessor = { context: undefined as unknown };
export const reportPlayer = {
  prepare() {
    return this;
  },
  run: tellUnbuilt,
};
