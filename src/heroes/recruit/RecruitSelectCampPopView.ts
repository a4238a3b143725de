import { RecruitKind } from '../../core/kinds/featureKinds.ts';
import { HeroConst } from '../../core/kinds/HeroConst.ts';
import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { after } from '../../engine/loop.ts';
import { observer } from '../../engine/state.ts';
import type { SpineAnimator } from '../../framework/animation/SpineAnimator.ts';
import { Click, holdsUp } from '../../framework/behaviors/Click.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { HeroUtils } from '../HeroUtils.ts';
import { RecruitConfig } from './RecruitConfig.ts';
import { RecruitConst } from './RecruitConst.ts';
import type { CampCard } from './RecruitViewModel.ts';

const FREE = 505;
const COST_SIZE = 18;
const REOPEN_MS = 300;
/** Where the three figures stand, the first one in front. */
const PLACES = [{ x: 320, y: 372, scale: 1.7 }, { x: 130, y: 330, scale: 1.4 }, { x: 510, y: 330, scale: 1.4 }];
/** After so many rounds of waiting a figure cheers again. */
const ROUNDS = 5;

export interface RecruitSelectCampPopView extends Skins.RecruitSelectCampPopSkin {}

/** From which camp shall recruits come? */
@UIDef(['skins.RecruitSelectCampPopSkin', 'skins.RecruitSelectCampItemRendererSkin'], 'UI_Popup_Top')
export class RecruitSelectCampPopView extends PopupView {
  #list!: ListBind<RecruitSelectCampItemRenderer>;
  readonly #figures: (SpineAnimator | undefined)[] = [];
  /** By place: rounds that its figure has waited, whichever it is. */
  #waited: number[] = [];

  protected override init(): void {
    super.init();
    this.#list = this.grpList.addComponent(ListBind).initialize({
      render: RecruitSelectCampItemRenderer, arrowShow: false, layout: new HorizontalLayout({ gap: 10, paddingTop: 4, paddingLeft: 1 }),
    });
    this.btnChange.addComponent(Click).trigger = () => services.recruit.changeCamp();
    holdsUp(this.btnChange, this.grpList);
    this.btnShow.addComponent(Click).trigger = () => this.#watch();
  }

  override open(): void {
    super.open();
    this.#waited = PLACES.map(() => 0);
    const isFree = user.recruit.freeChange <= 0;
    const { k, v } = services.recruit.changeCost;
    this.cost.icon = isFree ? '' : ItemConfig.getData(k)?.icon ?? '';
    this.cost.setContent(isFree ? i18n(FREE) : String(v), COST_SIZE);
  }

  override close(): void {
    for (const figure of this.#figures.splice(0)) HeroUtils.removeHeroAnimator(figure);
    super.close();
  }

  @observer protected drawCards(): void {
    this.#list.setListData(services.recruit.selectCampDatas);
  }

  @observer protected drawCamp(): void {
    const camp = services.recruit.getSelectCamp;
    const { contrydesc = '', contrychange = '' } = RecruitConfig.getCampConfig(camp) ?? {};
    this.imgScene.source = RecruitConst.selCampBgSource[camp];
    this.labDesc.textFlow = tr2(contrydesc);
    contrychange.split(',').map(Number).forEach((skin, place) => this.#showFigure(skin, place));
  }

  #showFigure(skin: number, place: number) {
    const { x, y, scale } = PLACES[place];
    const figure = HeroUtils.addHeroAnimator(this.grpFigures, this.#figures[place], skin, scale);
    this.#figures[place] = figure;
    if (!figure) return;
    Object.assign(figure, { x, y });
    figure.play('vict');
    figure.after(() => {
      const hasWaited = figure.action === 'idle' && ++this.#waited[place] % ROUNDS === 0;
      figure.play(hasWaited ? 'vict' : 'idle');
    });
  }

  /** Plays a fight of the camp's heroes, and comes back here. */
  #watch() {
    const video = Number(RecruitConfig.getCampConfig(services.recruit.getSelectCamp)?.showvideo);
    if (!video) return undefined;
    return services.reportPlayer.fightLookVideo(video, () => {
      services.recruit.jumpToView(RecruitKind.CAMP);
      after(REOPEN_MS, () => openView('RecruitSelectCampPopView'));
    });
  }
}

interface RecruitSelectCampItemRenderer extends Skins.RecruitSelectCampItemRendererSkin {}

class RecruitSelectCampItemRenderer extends ListRow<CampCard> {
  constructor() {
    super();
    this.skinName = 'skins.RecruitSelectCampItemRendererSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => services.recruit.selectCamp(this.data.id);
  }

  protected override dataChanged(): void {
    const { id, isCur, isSelect } = this.data;
    this.imgCamp.source = RecruitConst.selCampSource[id];
    this.labName.text = i18n(HeroConst.countryI18Code[id]);
    this.imgCur.visible = isCur && user.recruit.freeChange > 0;
    this.imgSelect.visible = isSelect;
    this.grpCard.scaleX = this.grpCard.scaleY = isSelect ? 1 : 0.85;
  }
}
