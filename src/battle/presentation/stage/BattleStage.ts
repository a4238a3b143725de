import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import type { Container } from '../../../engine/display/Container.ts';
import type { DisplayObject } from '../../../engine/display/DisplayObject.ts';
import { Group } from '../../../engine/components/Group.ts';
import { App } from '../../../framework/App.ts';
import { Click } from '../../../framework/behaviors/Click.ts';
import { WindowFit } from '../../../framework/behaviors/WindowFit.ts';
import type { AIUnit } from '../../simulation/units/AIUnit.ts';
import { FightConst } from '../../simulation/FightConst.ts';
import { SkillRegion } from '../battleKinds.ts';
import type { RoleEntity } from '../units/RoleEntity.ts';

/** Battles take place on the design's stage. On taller screens it lies at the bottom, on wider ones in the middle. */
const FIELD = { width: 720, height: 1280, horizontalCenter: 0, bottom: 0, touchEnabled: false, touchChildren: false };

/** The layers that a battle is drawn on. There is one for each kind of battle, moved to where it shows. */
export class BattleStage extends Group {
  readonly grpBackground = this.addLayer();
  readonly grpEffectFloor = this.addLayer();
  /** What the enemies have dropped. */
  readonly grpDrop = this.addLayer();
  readonly grpRole = this.addLayer();
  readonly grpEffectUnit = this.addLayer();
  readonly grpEffect = this.addLayer();
  readonly grpSpeak = this.addLayer();
  /** Whatever somebody says, numbers can be read. */
  readonly grpToast = this.addLayer();
  /** Takes all taps on the battlefield. */
  readonly grpTouch = Object.assign(this.addLayer(), { touchEnabled: true });

  constructor() {
    super();
    Object.assign(this, { width: '100%', height: '100%', touchEnabled: false });
    this.addComponent(WindowFit).fit = () => this.fit();
  }

  /** Moves to a view. In another one than before it begins empty; what was made ready before it first shows stays. */
  protected moveTo(parent: Container, clear: () => void) {
    if (this.parent === parent) return this;
    if (this.parent) clear();
    return parent.addChild(this);
  }

  /** Units take their places, each at the depth of its position. */
  addUnits(units: readonly AIUnit[], visible: boolean) {
    for (const unit of units) {
      const role: RoleEntity | undefined = unit.drawing.getEntity();
      if (!role) continue;
      role.zIndex = FightConst.POS_LAYER[unit.upos];
      this.addRole(role.display, role.zIndex);
      role.pos(unit.getInfo().coord);
      role.onAdd2Container();
      role.display.visible = visible;
    }
    this.sortRole();
  }

  /** How large figures are on this stage: they go from one to the other. */
  protected get figureScale() {
    return 1;
  }

  addRole(display: DisplayObject, zIndex: number) {
    const { figureScale } = this;
    Object.assign(display, { zIndex, scaleX: figureScale, scaleY: figureScale });
    this.grpRole.addChild(display);
  }

  sortRole() {
    this.grpRole.sortChildren();
  }

  /** Where effects of a region show. */
  getSkillLayer(region?: number) {
    if (region === SkillRegion.FLOOR_LEVEL) return this.grpEffectFloor;
    return region === SkillRegion.UNIT_LEVEL ? this.grpEffectUnit : this.grpEffect;
  }

  clearEffects() {
    for (const layer of [this.grpEffectFloor, this.grpEffectUnit, this.grpEffect]) layer.removeChildren();
  }

  protected override childrenCreated() {
    super.childrenCreated();
    const click = this.grpTouch.addComponent(Click);
    click.clickSoundOn = false;
    this.grpTouch.taps = 'shot';
    click.trigger = () => EventMgr.inst.event(GameEvent.BATTLE_CLICK);
  }

  private addLayer() {
    return this.addChild(Object.assign(new Group(), FIELD));
  }

  /** Land and taps reach to the edges of the window. */
  protected fit() {
    const size = { width: App.StageUtils.getWidth(), height: App.StageUtils.getHeight() };
    Object.assign(this.grpTouch, size);
    Object.assign(this.grpBackground, size);
  }
}
