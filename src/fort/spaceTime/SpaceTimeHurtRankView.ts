import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { DateUtils } from '../../core/values/DateUtils.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { App } from '../../framework/App.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { pageRanking } from '../../ui/lists/pageRanking.ts';
import type { RankEntry } from '../../pvp/ranking/RankData.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import type { CommRankData } from '../../ui/screen/CommRankRow.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { serverRank, ServerRankRow } from '../ranking/ServerRankRow.ts';

const Text = { about: 2511, awardsByMail: 2508, left: 2524, damage: 2512, challenges: 2513, nobody: 2566 } as const;
const SECOND = 1000;
const CLOCK = 1;
const GAP = 8;

export interface SpaceTimeHurtRankView extends Skins.SpaceTimeHurtRankViewSkin {}

/** Who has done most damage to the boss. */
@UIDef('skins.SpaceTimeHurtRankViewSkin')
export class SpaceTimeHurtRankView extends Fragment {
  readonly type: number = 11;
  readonly caption: number = Text.damage;
  readonly #own = new ServerRankRow();
  #list!: ListBind<ServerRankRow>;

  override onCreateView(): void {
    this.tipsTxt.text = i18n(Text.awardsByMail);
    this.descTxt.text = i18n(Text.about);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: ServerRankRow, layout: new VerticalLayout({ gap: GAP }), arrowShow: true, waits: true, nothing: [this.hint],
    });
    this.hint.show(i18n(Text.nobody));
    pageRanking(this.#list, () => this.type);
    this.myGrp.addChild(this.#own);
    super.onCreateView();
  }

  override open(): void {
    App.TimerMgr.doTimer(SECOND, 0, this.updateCountDown, this);
    this.updateCountDown();
    void user.rank.openViewRankData(this.type);
  }

  override close(): void {
    App.TimerMgr.removeAll(this);
  }

  updateCountDown(): void {
    const { stateCd } = services.spaceTime;
    this.timeTxt.textFlow = stateCd > 0 ? tr1(Text.left, DateUtils.formatByType(stateCd, CLOCK)) : undefined;
  }

  @observer protected updateView(): void {
    const ranking = user.rank.ranking(this.type);
    if (!ranking) return;
    this.#list.setListData(ranking.as.map((entry) => this.#rowOf(entry)));
    if (ranking.me) this.#own.showOwn(this.#rowOf(ranking.me));
  }

  #rowOf(entry: RankEntry): CommRankData {
    return serverRank(entry, `${i18n(this.caption)} ${BigNumUtils.format(entry.v || 0)}`);
  }
}

/** Who has fought him most often. */
@UIDef('skins.SpaceTimeHurtRankViewSkin')
export class SpaceTimeAtkRankView extends SpaceTimeHurtRankView {
  override readonly type = 10;
  override readonly caption = Text.challenges;
}
