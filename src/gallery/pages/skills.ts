import { BuffProcessor } from '../../battle/presentation/effects/BuffProcessor.ts';
import { FlutterKind } from '../../battle/presentation/effects/flutterMotions.ts';
import { FlutterTextProcessor } from '../../battle/presentation/effects/FlutterTextProcessor.ts';
import { SkillMasking } from '../../battle/presentation/skills/SkillMasking.ts';
import { ShakeHandle } from '../../battle/presentation/skills/ShakeHandle.ts';
import { SkillRenderManager } from '../../battle/presentation/skills/SkillRenderManager.ts';
import { SkillScript } from '../../battle/presentation/skills/SkillScript.ts';
import { BattleRaid } from '../../battle/presentation/stage/BattleRaid.ts';
import { MapEntity } from '../../battle/presentation/stage/MapEntity.ts';
import { StateType } from '../../battle/presentation/states/AIUnitState.ts';
import type { RoleEntity } from '../../battle/presentation/units/RoleEntity.ts';
import { UnitMgr } from '../../battle/presentation/units/UnitMgr.ts';
import { World } from '../../battle/presentation/World.ts';
import type { SkillContext } from '../../battle/simulation/BattleDrawing.ts';
import { BuffVoCode } from '../../battle/simulation/displayRecords.ts';
import { FightConst } from '../../battle/simulation/FightConst.ts';
import { FightInit } from '../../battle/simulation/FightInit.ts';
import { SkillConfig } from '../../battle/simulation/skills/SkillConfig.ts';
import type { Group } from '../../engine/components/Group.ts';
import { App } from '../../framework/App.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import { startGameData } from '../items.ts';
import { label } from '../parts.ts';
import { holdTime, wantedMoment } from '../timeline.ts';

const PAUSE_MS = 2600;
const HP = 1000;
const DAMAGE = 240;
const CUT_IN = 'cutin_21002_png';

/**
 * A skill's script between chosen units, again and again: `skill=1201&from=own_tank&to=foe_mecha,foe_jet&side=2`.
 * `targets` says how many are struck; `blow` is critical or deadly; `cutin=yes` shows the caster large;
 * `buff=1001,1021` puts buffs on the targets, `at=900` holds the moment after so many milliseconds.
 */
export async function show(page: Group) {
  await startGameData();
  const wanted = new URLSearchParams(location.search);
  const skills = SkillConfig.getInstance();
  const template = skills.getSkillTemplate(Number(wanted.get('skill') ?? 1201))!;
  const isRight = wanted.get('side') === '2';
  const raid = BattleRaid.addRaid(page);
  const map = new MapEntity();
  map.init();
  raid.grpBackground.addChild(map);
  page.addChild(label(`${template.id} ${template.name}`, { size: 28, stroke: 3, left: 24, top: 24 }));

  const roles = new Map<string, RoleEntity>();
  const stand = (role: RoleEntity) => {
    role.getUnitState().OnExit();
    role.onAdd2Container();
    role.playAction('idle', true);
    role.initHp(HP, HP, 0, FightInit.angerValue);
  };
  const place = (picture: string, side: number, position: number) => {
    const role = makeRole(picture, side, position, stand);
    roles.set(role.uid!, role);
    raid.addRole(role.display, FightConst.POS_LAYER[position]);
    role.zIndex = FightConst.POS_LAYER[position];
    stand(role);
    return role;
  };
  const [own, other] = isRight ? [2, 1] : [1, 2];
  const caster = place(wanted.get('from') ?? 'own_heavy', own, 2);
  const listOf = (name: string) => wanted.get(name)?.split(',') ?? [];
  const [pictures, buffs] = [listOf('to'), listOf('buff').map(Number)];
  const targets = Array.from({ length: Number(wanted.get('targets') ?? 3) }, (_, i) =>
    place(pictures[i % pictures.length] ?? 'foe_mecha', other, i + 1));

  const context: SkillContext = {
    getRoleEntity: (uid) => roles.get(String(uid)),
    getSkillLayer: (region) => raid.getSkillLayer(region),
    getScene: () => map.mapGroup,
    getFlutterLayer: () => raid.grpToast,
    isBackground: () => false,
  };
  const blow = wanted.get('blow');
  const texts = FlutterTextProcessor.getInst();
  texts.context = context;
  const strike = (role: RoleEntity) => {
    if (blow !== 'deadly') role.PlayHit();
    role.struck(blow === 'critical');
    if (blow === 'critical') texts.crit(role, DAMAGE * 6);
    else texts.damage(role, DAMAGE);
    if (blow === 'deadly') role.setNextState(StateType.DIE);
  };
  const cast = (id = template.id) => {
    const template = skills.getSkillTemplate(id)!;
    const script = SkillScript.create(context, template, caster.data!, targets.map(({ data }) => data!));
    SkillRenderManager.getInst().push(script);
    script.start();
    script.setOnStrikeEvent((tag) => (tag === SkillScript.TAG_AOE ? targets : [roles.get(tag)!]).forEach(strike));
    ShakeHandle.shake(template, map.mapGroup);
    SkillMasking.mask(template, caster, targets, raid.grpRole);
    caster.playAction(template.isSkillAction() ? 'skill' : 'atk', false);
    targets.forEach(({ uid }, i) => {
      const bid = buffs[i % buffs.length];
      if (bid) BuffProcessor.getInst().processBuff({ uid: uid!, bid, c: BuffVoCode.ADD }, context);
    });
    // within a frame: held time takes itself for hidden
    if (wanted.has('cutin')) App.TimerMgr.doFrame(1, 1, () => texts.buff(caster, CUT_IN, FlutterKind.CUT_IN), page);
  };

  App.TimerMgr.doFrame(1, 0, (ms) => World.instance.render(ms), page);
  App.TimerMgr.doFrame(1, 0, (ms) => SkillRenderManager.getInst().render(ms), page);
  const moment = wantedMoment();
  if (moment === undefined) {
    cast();
    App.TimerMgr.doTimer(PAUSE_MS, 0, () => cast(), page);
    return;
  }
  const play = holdTime();
  // the first cast loads what the second shows
  cast();
  await new Promise((resolve) => setTimeout(resolve, 600));
  await play(PAUSE_MS);
  cast();
  Object.assign(globalThis, { play, cast });
  await play(moment);
}

/** Who falls stands up again. */
function makeRole(picture: string, side: number, position: number, stand: (role: RoleEntity) => void) {
  const role = UnitMgr.getInstance().createRoleEntity();
  role.init({ uid: `${side}_${position}`, side, scale: FightInit.size, model: { picture, height: 126 } });
  role.$owner = { getHP: () => HP, getTHP: () => HP, getAnger: () => 0, onDead: () => stand(role) };
  role.spine = Rorizedova.createArmature(picture);
  role.spine.setScale(FightInit.size);
  role.pos(UnitMgr.getInstance().getCoordByPos(position, side));
  return role;
}
