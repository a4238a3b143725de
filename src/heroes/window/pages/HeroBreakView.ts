import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { GameUtils } from '../../../core/GameUtils.ts';
import { i18n } from '../../../core/i18n.ts';
import { HeroViewTab } from '../../../core/kinds/heroKinds.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { observer } from '../../../engine/state.ts';
import { App } from '../../../framework/App.ts';
import { Reddot } from '../../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { Fragment } from '../../../ui/views/Fragment.ts';
import { breakCosts } from '../../growthCosts.ts';
import { HeroConfig } from '../../HeroConfig.ts';
import { HeroUtils } from '../../HeroUtils.ts';
import type { HeroSnapshot } from '../../HeroVo.ts';
import { HeroViewModel } from '../HeroViewModel.ts';
import { CardStrip } from './CardStrip.ts';
import { canPay, CostRow } from './CostRow.ts';

const Text = { up: 219, atBreak: 267 } as const;

export interface HeroBreakView extends Skins.HeroBreakSkin {}

/** Breaks, for fragments and tools. */
@UIDef(['skins.HeroBreakSkin', 'skins.HeroBreakItemRendererSkin', 'skins.HeroPropItemRendererSkin'])
export class HeroBreakView extends Fragment {
  readonly #model = HeroViewModel.getInst();
  #strip!: CardStrip;
  #costs!: CostRow;

  override onCreateView(): void {
    this.#strip = new CardStrip(this.grpProgress, HeroBreakItemRenderer);
    this.#costs = new CostRow(this.grpItemCost);
    super.onCreateView();
    this.btnBreak.label = i18n(Text.up);
    this.btnBreak.onclick = () => this.#model.break();
    this.btnBreak.addComponent(Reddot).listener = () => this.#model.isCurBreakRed;
  }

  override open(): void {
    this.#model.isPlayBreakingTween = false;
    EventMgr.inst.on(GameEvent.HEROBREAK_PLAY_TWEEN, this.#broken, this);
    EventMgr.inst.on(GameEvent.HERO_ITEM_TAP, this.#changed, this);
    this.#strip.appear();
    this.drawCosts();
  }

  override close(): void {
    EventMgr.inst.remove(GameEvent.HEROBREAK_PLAY_TWEEN, this.#broken, this);
    EventMgr.inst.remove(GameEvent.HERO_ITEM_TAP, this.#changed, this);
    this.#strip.stop();
    App.TimerMgr.removeAll(this);
  }

  @observer protected drawBreaks(): void {
    const hero = this.#model.curHeroData;
    if (!hero) return;
    const { id, awk, isMaxBreak } = hero;
    this.labBreak.text = `+${awk}`;
    const { k: level = 0, v: talent } = HeroUtils.getHeroBreakRecentTalentData(id, awk) ?? {};
    this.labUnLock.text = i18n(Text.atBreak, level);
    this.labTalent.text = talent?.desc ?? '';
    this.grpMax.visible = isMaxBreak;
    this.grpBreak.visible = !isMaxBreak;
    const cards = GameUtils.toPairList(HeroConfig.getHeroBreakConfig(id)?.awakentalent)
      .map(({ k }): BreakCard => ({ showBreak: k, curBreak: awk, heroId: id }));
    this.#strip.show(cards, cards.findIndex(({ showBreak }) => showBreak === level));
  }

  @observer protected drawCosts(): void {
    const hero = this.#model.curHeroData;
    if (!hero || hero.isMaxBreak) return;
    const costs = breakCosts(hero);
    const isOff = !hero.isMaxStar || !canPay(costs);
    // while they fly the old ones stay, and a button that fits them
    if (this.#model.isPlayBreakingTween) return;
    this.btnBreak.isOff = isOff;
    this.#costs.show(costs);
  }

  #broken({ data }: { data?: unknown }) {
    this.#model.onPlayHeroUp(
      this.grpBreakEff, this.#costs, this.drawCosts, HeroViewTab.BREAK, this, false, data as HeroSnapshot,
    );
  }

  #changed() {
    this.#model.isPlayBreakingTween = false;
  }
}

interface BreakCard {
  showBreak: number;
  curBreak: number;
  heroId: number;
}

interface HeroBreakItemRenderer extends Skins.HeroBreakItemRendererSkin {}

/** What a break brings that brings a talent. */
class HeroBreakItemRenderer extends ListRow<BreakCard | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.HeroBreakItemRendererSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { showBreak, curBreak, heroId } = this.data;
    const { k, v } = HeroUtils.getHeroBreakRecentTalentData(heroId, showBreak - 1) ?? {};
    this.labBreak.text = `+${curBreak}`;
    this.labUnLock.text = i18n(Text.atBreak, k ?? 0);
    this.labTalent.text = v?.desc ?? '';
  }
}
