import { i18n } from '../../core/i18n.ts';
import { AppearanceKind } from '../../core/kinds/AppearanceKind.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { arm } from '../../heroes/commander/Role.ts';
import { HeroUtils } from '../../heroes/HeroUtils.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { ArenaView } from './ArenaInfo.ts';
import { ArenaViewModel } from './ArenaViewModel.ts';
import { ROW, standOf } from './ladderPlaces.ts';

const Text = { challenge: 1681, power: 1684, sweep: 1693 } as const;
/** The first three of all are larger. */
const FIGURE_SCALE = { first: 1.16, others: 1 } as const;
const FIRST = 3;
const Button = { challenge: 'zjm_btn_vip_png', sweep: 'jjc_btn_sdan_png' };

export interface ArenaItemRenderer extends Skins.ArenaRankItemSkin {}

/** Somebody on the ladder: their figure on its stand, and what the player can do about them. */
export class ArenaItemRenderer extends ListRow<ArenaView> {
  readonly #rules = ArenaViewModel.getInst();
  #figure: SpineAnimator | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnChallenge.label = i18n(Text.challenge);
    this.grpAvatarInfo.addComponent(Click).trigger = () => this.#rules.openChallengeReq(this.data);
    this.btnChallenge.addComponent(Click).trigger = () => {
      // their heroes can be looked at all the same
      this.#rules.refuses(this.data.r);
      return this.#rules.openChallengeReq(this.data);
    };
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#drop();
  }

  protected override dataChanged(): void {
    const { m, ap, n, s, r } = this.data;
    if (!TableReader.row('skin_base', m)) {
      this.#drop();
      console.error('illegal data proto.ArenaView', this.data);
      return;
    }
    const { x, y } = standOf(this.itemIndex);
    Object.assign(this.grpStand, { x: x - this.avatar.x, y: y - ROW.top - this.itemIndex * ROW.pitch - this.avatar.y });
    this.#figure = HeroUtils.addHeroAnimator(this.avatar, this.#figure, m, r <= FIRST ? FIGURE_SCALE.first : FIGURE_SCALE.others);
    arm(this.#figure, ap?.[AppearanceKind.WEAPON]);
    this.labName.text = n;
    this.labScore.text = i18n(Text.power) + StringUtils.getScoreStr(s);
    this.imgRank.source = this.#rules.getRankFlag(r);
    this.labRank.visible = this.#rules.isRankTextRender(r);
    this.labRank.text = r;
    this.zIndex = this.itemIndex;
    const isOwn = r === user.arena.selfRank;
    const isBelow = this.#rules.isBelow(this.data);
    this.imgAvatar.visible = isOwn;
    this.btnChallenge.visible = !isOwn;
    this.btnChallenge.icon = isBelow ? Button.sweep : Button.challenge;
    this.btnChallenge.label = i18n(isBelow ? Text.sweep : Text.challenge);
    UIUtils.setGrayFilter(this.btnChallenge, this.#rules.isOutOfReach(r));
  }

  #drop() {
    HeroUtils.removeHeroAnimator(this.#figure);
    this.#figure = undefined;
  }
}
