import { singleton } from '../../framework/singleton.ts';
import { battleSpeed } from '../simulation/battleSpeed.ts';
import type { Entity } from './Entity.ts';

/** Something that the world advances, however it looks. */
interface Rendered {
  render(dt: number): void;
}

/** Moves all that battles show on, once a frame and in battle time. */
export class World {
  static readonly keep = true;

  /** A fight report plays: it is shown though the idle battle rests. */
  reportMode = false;
  private isPaused = false;
  private readonly entities = new Set<Entity>();
  /** Comes after the entities, whether anything of it has changed or not. */
  private character?: Rendered;

  static get instance() {
    return singleton(World);
  }

  begin() {
    this.entities.clear();
  }

  addEntity(entity: Entity) {
    this.entities.add(entity);
  }

  removeEntity(entity: Entity) {
    this.entities.delete(entity);
  }

  addCharacter(character: Rendered) {
    this.character = character;
  }

  removeCharacter() {
    this.character = undefined;
  }

  /** One frame, in real milliseconds. Entities may come and go while it runs. */
  render(ms: number) {
    if (this.isPaused && !this.reportMode) return;
    const dt = ms * this.getTimeScale();
    // each frame: a loop of `for` would leave an object for each of them
    this.entities.forEach((entity) => {
      if (entity.renderDirty) entity.render(dt);
    });
    this.character?.render(dt);
  }

  pause() {
    this.isPaused = true;
    for (const entity of this.entities) entity.pause();
  }

  resume() {
    this.isPaused = false;
    for (const entity of this.entities) entity.resume();
  }

  getTimeScale() {
    return battleSpeed.getTimeScale();
  }
}
