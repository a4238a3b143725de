/** A step of every frame, given the frame's time. */
export type FrameStep = (time: number) => void;

/**
 * What moves by itself in a frame, in this order. Each module puts its own step in,
 * so the loop needs none of them.
 */
export const frameSteps: { tweens: FrameStep; clips: FrameStep; skeletons: FrameStep } = {
  tweens() {},
  clips() {},
  skeletons() {},
};
