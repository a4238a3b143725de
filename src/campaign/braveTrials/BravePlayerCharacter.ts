import { SkillConfig } from '../../battle/simulation/skills/SkillConfig.ts';
import { MCComponent } from '../../core/clips/MCComponent.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { Container } from '../../engine/display/Container.ts';
import { Rorizedova } from '../../framework/animation/Rorizedova.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { arm } from '../../heroes/commander/Role.ts';

export const CharacterState = { STAND: 1, WALK: 2 } as const;

const STEP = 5;
const FIRST_WEAPON = 3001;
/** Shots without an effect of their own flash at the muzzle: where that lies from the figure's foot. */
const FLASH = { clip: 'zd_mc_muzzle', x: 86, y: 62 };

/** The commander in the scene of the trials: he paces up and down in its middle. */
export class BravePlayerCharacter {
  static readonly SCALE = 0.85;
  rightSide = 370;
  leftSide = 290;
  state: number = CharacterState.STAND;
  readonly avatar = new Container();
  private spine: SpineAnimator | undefined;
  private container: Container | undefined;

  static create(): BravePlayerCharacter {
    return new BravePlayerCharacter();
  }

  /** Where the effects of his shots go. */
  setContainer(container: Container): void {
    this.container = container;
  }

  init(picture: string): void {
    const spine = (this.spine = Rorizedova.createArmature(picture));
    spine.play('idle', true);
    arm(spine, user.appearance.weaponId);
    this.avatar.addChild(spine);
  }

  pos(x: number, y: number): void {
    Object.assign(this.avatar, { x, y });
  }

  get spineAction(): string | undefined {
    return this.spine?.action;
  }

  play(action: string, loop = false): void {
    this.spine?.play(action, loop);
  }

  playAtkAction(): void {
    this.play('atksus');
    this.playAttackMc();
    this.spine?.clear();
    this.spine?.after(() => this.play('idle', true));
  }

  /** Figures face left, and mirrored to the right. */
  updateMove(): void {
    const { avatar, leftSide, rightSide } = this;
    const x = avatar.x + (avatar.scaleX < 0 ? STEP : -STEP);
    avatar.x = Math.max(leftSide, Math.min(rightSide, x));
    this.state = avatar.x === x ? CharacterState.WALK : CharacterState.STAND;
  }

  setPlayerDirection(facesRight: boolean): void {
    const { SCALE } = BravePlayerCharacter;
    Object.assign(this.avatar, { scaleX: facesRight ? -SCALE : SCALE, scaleY: SCALE });
  }

  /** The effect of a shot goes by the weapon and by who fires it. */
  playAttackMc(): void {
    const { skin, weaponId } = user.appearance;
    const weapon = services.avatarConfig.getAvatarAppVoByType(AppearanceKind.WEAPON, weaponId || FIRST_WEAPON);
    const template = SkillConfig.getInstance().getSkillTemplate(Number(`${weapon?.skillid}${skin % 10}`));
    const [clip] = String(template?.attack ?? '').split(';');
    const { x, y, scaleX, scaleY } = this.avatar;
    const effect = MCComponent.obtain(clip || FLASH.clip, 1);
    const anchor = clip
      ? { x: Number(template?.attackpointx ?? 0), y: Number(template?.attackpointy ?? 0) + (this.spine?.display?.height ?? 0) / 2 }
      : FLASH;
    Object.assign(effect.movieClip, { x, y, scaleX, scaleY, anchorOffsetX: anchor.x, anchorOffsetY: anchor.y });
    this.container?.addChild(effect.movieClip);
  }

  destroy(): void {
    this.spine?.destroy();
    this.spine = undefined;
    this.avatar.removeSelf();
  }
}
