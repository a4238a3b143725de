/** Something that is always in one of several states, known by their keys. */
export interface StateMechine<K extends string> {
  getState(): K | undefined;
  /** Leaves the present state and enters another, or the same one anew. */
  setState(key: K): void;
}

export interface IGameState {
  enter(): void;
  exit(): void;
  /** Every battle tick, with the battle milliseconds since the last. */
  Update(dt: number): void;
}
