/** A step of every frame, given the frame's time. */
export type FrameStep = (time: number) => void;
/** The same, answering whether something changed. */
export type MovingStep = (time: number) => boolean;

/**
 * The inside of a frame, in this order. Each module puts its own step in, so the loop needs
 * none of them.
 */
export const frameSteps: {
  tweens: FrameStep;
  /** The default of `uiHooks.scrollStep`. */
  scroll: MovingStep;
  /** The default of `uiHooks.animationStep`. */
  animations: MovingStep;
  clips: FrameStep;
  skeletons: FrameStep;
  particles: FrameStep;
  /** Answers whether there was anything to lay out. */
  layout: () => boolean;
  draw: () => void;
} = {
  tweens() {},
  scroll: () => false,
  animations: () => false,
  clips() {},
  skeletons() {},
  particles() {},
  layout: () => false,
  draw() {},
};
