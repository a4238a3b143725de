/** How fast battles run: battle time is real time multiplied by the scale of the current scene. */
export const battleSpeed = {
  /** In the idle scene. */
  timeScale: 1,
  /** In every other scene. */
  otherTimeScale: 1,
  /** The last temporary speed, which the idle scene takes up again when it is entered. */
  curTimeScale: 1,
  /** Whether the idle scene is shown; asked at every reading. */
  isIdleScene: (): boolean => false,

  getTimeScale(): number {
    return battleSpeed.isIdleScene() ? battleSpeed.timeScale : battleSpeed.otherTimeScale;
  },
};
