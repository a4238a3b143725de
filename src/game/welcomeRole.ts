import { IdleBattleDrawing } from '../battle/presentation/IdleBattleDrawing.ts';
import { battleSpeed } from '../battle/simulation/battleSpeed.ts';
import { MainData } from '../boot/MainData.ts';
import { GameSystemOpen } from '../core/gates/GameSystemOpen.ts';
import { services } from '../core/services.ts';
import { socket } from '../core/socket.ts';
import { newUser, user } from '../core/user.ts';
import { onReset } from '../engine/reset.ts';
import { App } from '../framework/App.ts';
import { forget, startNewRole } from '../framework/newRole.ts';
import type { GameViewStrategy } from './GameViewStrategy.ts';

/** Account and server of the last login. */
let lastRole: string | undefined;

/** A role has logged in. If it is another one than last time, nothing of that one stays. */
export function welcomeRole(): void {
  const { uid, lastServer } = MainData.accountData;
  const role = `${uid}@${lastServer!.id}`;
  if (lastRole !== undefined && lastRole !== role) forgetLastRole();
  lastRole = role;
}

function forgetLastRole() {
  services.battle.dungeonMgr.transMission.setData(0);
  battleSpeed.curTimeScale = battleSpeed.otherTimeScale;
  IdleBattleDrawing.getInst().destroy();
  startNewRole();
  services.battle.drawing = IdleBattleDrawing.getInst();
  (App.ViewMgr.strategy as GameViewStrategy).destroyPools();
  socket.forgetListeners();
  for (const store of Object.values(user)) if (store instanceof Object) forget(store);
  forget(user);
  GameSystemOpen.forget();
  newUser();
  services.chatRouter.init();
}

onReset(() => {
  lastRole = undefined;
});
