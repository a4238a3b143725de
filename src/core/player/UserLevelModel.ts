import { MainEvent } from '../../boot/MainEvent.ts';
import { platform } from '../../boot/PlatformAdapter.ts';
import { ModelBase, Operation } from '../../framework/ModelBase.ts';
import { GameSystemOpen } from '../gates/GameSystemOpen.ts';
import { getRoleInfo } from './getRoleInfo.ts';
import { TableReader } from '../tables/TableReader.ts';
import { user } from '../user.ts';

interface Level {
  level: number;
  exp?: number;
}

/** The role's level. A change opens systems and is told to the host. */
export class UserLevelModel extends ModelBase<Level> {
  static override defaultValue: Level = { level: 1, exp: 0 };

  get level(): number {
    return this.serverData.level || user.hero.avatar?.lv || 1;
  }

  parseData({ l }: { l: number }) {
    this.updateFromServer(Operation.cover, { level: l });
  }

  override updateFromServer(operation: Operation, data?: Partial<Level>) {
    const before = this.serverData.level;
    super.updateFromServer(operation, data);
    if (!before || before === this.level) return;
    GameSystemOpen.openSystemByLevel();
    platform.updateRole(getRoleInfo(MainEvent.LEVELUP));
  }

  /** The row of a level, by default the current one. */
  getConfig(level = this.level) {
    return TableReader.row('avatar_level', level);
  }
}
