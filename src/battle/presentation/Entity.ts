/** Something of a battle's picture that moves from frame to frame. */
export abstract class Entity {
  /** Only then the world calls `render`. */
  renderDirty = false;

  /** In battle milliseconds since the last frame. */
  abstract render(dt: number): void;

  onEnter(): void {}
  onExit(): void {}
  pause(): void {}
  resume(): void {}
}
