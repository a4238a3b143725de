import { MapEntity } from '../../battle/presentation/stage/MapEntity.ts';

export const DEFAULT_SCENE = 10005;

/** The land of stories. */
export class StoryMapEntity extends MapEntity {
  override init(scene = DEFAULT_SCENE): void {
    super.init(scene);
  }
}
