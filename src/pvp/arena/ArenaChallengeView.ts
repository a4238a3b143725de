import { i18n } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { keyValues } from '../../core/tables/keyValues.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { ColorUtils } from '../../core/values/ColorUtils.ts';
import type { Point } from '../../engine/display/space.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { ArenaChallengeHeroItem } from './ArenaChallengeHeroItem.ts';
import { type ArenaOpponent, ArenaViewModel } from './ArenaViewModel.ts';
import { FormationDrag } from './FormationDrag.ts';
import { playerQuality, showOpponent } from './opponents.ts';

const Text = { challenge: 1681, power: 1684, legion: 1697, rank: 1698, hint: 1701, left: 1702, none: 26 } as const;
/** Where the player's formation stands, by position; the other side's mirrors it. */
const OWN: Readonly<Record<number, Point>> = {
  1: { x: 116, y: 50 }, 3: { x: 116, y: 160 }, 4: { x: 0, y: 0 }, 5: { x: 0, y: 105 }, 6: { x: 0, y: 210 },
};
const FOES: readonly Point[] = Object.values(OWN).map(({ x, y }) => ({ x: 116 - x, y }));

const slotAt = (place: Point) => Object.assign(new ArenaChallengeHeroItem(), place);

export interface ArenaChallengeView extends Skins.ArenaChallengeSkin {}

/** Both sides before a fight in the arena. The player can still rearrange their own. */
@UIDef(['skins.ArenaChallengeSkin', 'skins.ArenaChallengeHeroItemSkin'], Layer.UI_Popup_Top)
export class ArenaChallengeView extends PopupView {
  readonly #rules = ArenaViewModel.getInst();
  #opponent: ArenaOpponent | undefined;
  #slots: ArenaChallengeHeroItem[] = [];
  #drag: FormationDrag | undefined;

  protected override init(): void {
    super.init();
    for (const label of [this.lbGrpTip0, this.lbGrpTip1]) label.text = i18n(Text.legion);
    for (const label of [this.lbPowerTip0, this.lbPowerTip1]) label.text = i18n(Text.power);
    for (const label of [this.lbRankTip0, this.lbRankTip1]) label.text = i18n(Text.rank);
    this.lbtip.text = i18n(Text.hint);
    this.btnChallenge.label = i18n(Text.challenge);
    this.btnChallenge.addComponent(Click).trigger = () => {
      const { r, aid } = this.#opponent!.arenaData;
      return this.#rules.challenge(r, aid);
    };
  }

  /** More can be bought from here. */
  @observer protected drawLeft(): void {
    this.lbLeftcd.text = i18n(Text.left, user.arena.challengeCount, this.#rules.fightInitCount);
  }

  /** A fight that was left may still change it. Who stands below the player by then is no longer challenged. */
  @observer protected drawRank(): void {
    this.lbRank0.text = user.arena.selfRank;
    if (this.#opponent && this.#rules.isBelow(this.#opponent.arenaData)) this.closeWidget();
  }

  override open(opponent: ArenaOpponent): void {
    super.open(opponent);
    this.#opponent = opponent;
    UIUtils.setGrayFilter(this.btnChallenge, this.#rules.isOutOfReach(opponent.arenaData.r));
    this.#showOwn();
    const quality = showOpponent(opponent, { head: this.foePortrait, legion: this.lbGrp1, power: this.lbPower1, rank: this.lbRank1 });
    ColorUtils.setTextColorByQualityAndType(this.lbFoeName, escapeMarkup(opponent.arenaData.n), quality);
    const { victory, fail } = TableReader.getInit('arena_init');
    this.grpAward1.showAwards(keyValues.str2kv(victory));
    this.grpAward2.showAwards(keyValues.str2kv(fail));
    this.#makeSlots(opponent);
    this.updateEmBattleItem();
  }

  override close(): void {
    super.close();
    this.#opponent = undefined;
    this.#drag?.dispose();
    this.#drag = undefined;
    this.#slots = [];
    this.groHero.removeChildren();
    this.grpFoe.removeChildren();
  }

  @observer protected updateEmBattleItem(): void {
    const heroes = services.heroEmbattle.getFightHero();
    for (const slot of this.#slots) slot.data = heroes[slot.getPosTag()];
  }

  #showOwn() {
    const quality = playerQuality();
    this.headPortrait.init(user.appearance.headPicture);
    ColorUtils.setTextColorByQualityAndType(this.lbHeroName, escapeMarkup(user.userInfo.name), quality);
    this.lbGrp0.text = user.legion.lvo?.n || i18n(Text.none);
    this.lbPower0.text = BigNumUtils.format(user.userProperty.fightScore);
  }

  #makeSlots({ body }: ArenaOpponent) {
    this.#slots = Object.entries(OWN).map(([position, place]) => {
      const slot = this.groHero.addChild(slotAt(place));
      slot.setPosTag(Number(position));
      return slot;
    });
    this.#drag = new FormationDrag(this.#slots, (position, hero) => services.hero.heroFight(position, hero));
    const foes = this.#rules.getBattleArrayData(body);
    for (const [i, place] of FOES.entries()) this.grpFoe.addChild(slotAt(place)).data = foes[i];
  }
}
