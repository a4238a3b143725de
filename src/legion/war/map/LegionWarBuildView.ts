/*
 * Lists the configured strengths of defenders, a row for each, and lets the player challenge them.
 * The view model's curBuildType decides whether the popup speaks of the current building or of the
 * treasure event, and standing() picks the matching record from the war state. View and rows read
 * that record afresh when they draw, and a tap reads it once more, because it can change or vanish
 * while the popup is open.
 */
import { EventMgr } from '../../../boot/EventMgr.ts';
import { GameEvent } from '../../../core/GameEvent.ts';
import { i18n, tr1, tr2 } from '../../../core/i18n.ts';
import { user } from '../../../core/user.ts';
import { TextColor } from '../../../core/values/TextColor.ts';
import { ListRow } from '../../../engine/components/ListRow.ts';
import { VerticalLayout } from '../../../engine/layout/layouts.ts';
import { observer } from '../../../engine/state.ts';
import { holdsUp } from '../../../framework/behaviors/Click.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { ListBind } from '../../../ui/lists/ListBind.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { ToastUtils } from '../../../ui/tips/ToastUtils.ts';
import { UIUtils } from '../../../ui/UIUtils.ts';
import { Layer } from '../../../ui/views/Layer.ts';
import { LegionWarConfig } from '../LegionWarConfig.ts';
import { BELOW_DEFENDERS, LegionWarBuildType } from '../LegionWarDefine.ts';
import { LegionWarViewModel, scoreOf } from '../LegionWarViewModel.ts';

const Text = { done: 1432, hint: 2907, left: 2928, gone: 2952, challenge: 7081, award: 7824 } as const;
const LEVELS = ['jtzb_fonts_ry_png', 'jtzb_fonts_pt_png', 'jtzb_fonts_kn_png', 'jtzb_fonts_em_png'];

const isTreasure = () => LegionWarViewModel.getInst().curBuildType === LegionWarBuildType.BUILD_2;
/** Who stands at what was tapped; nothing when it is gone. */
const standing = () => {
  const { se, eventVo } = user.legionWar;
  if (!isTreasure()) return se?.b;
  return LegionWarViewModel.getInst().hasEventVo ? eventVo : undefined;
};

export interface LegionWarBuildView extends Skins.LegionWarBuildViewSkin {}

/** The defenders of a building or of the treasure house, by their strength. */
@UIDef(['skins.LegionWarBuildViewSkin', 'skins.LegionWarBuildItemSkin'], Layer.UI_Popup_Top)
export class LegionWarBuildView extends PopupView {
  #list!: ListBind<LegionWarBuildItem>;

  protected override init(): void {
    this.descTxt1.text = i18n(Text.hint);
    this.#list = this.itemGrp.addComponent(ListBind).initialize({
      render: LegionWarBuildItem, renderSkin: 'skins.LegionWarBuildItemSkin', arrowShow: true, layout: new VerticalLayout({ gap: 8 }),
    });
  }

  override open(): void {
    super.open();
    // Paired with the removal in close(): both must name the same method and owner, or a closed
    // popup would go on redrawing.
    EventMgr.inst.on(GameEvent.LEGIONWAR_UPDATE_BUILD, this.updateView, this);
  }

  override close(...given: Parameters<PopupView['close']>): void {
    super.close(...given);
    EventMgr.inst.remove(GameEvent.LEGIONWAR_UPDATE_BUILD, this.updateView, this);
  }

  @observer protected updateView(): void {
    this.#list.setListData(LegionWarConfig.getLegionWarEnemys());
    const { eventVo, se } = user.legionWar;
    // At most one of event and build is found, as they ask for opposite types. When the treasure
    // is gone both are undefined, and the return below leaves the old title and description in
    // place.
    const event = isTreasure() && standing() ? LegionWarConfig.getLegionWarEventVo(eventVo?.eid ?? 0) : undefined;
    const build = isTreasure() ? undefined : LegionWarConfig.getLegionWarBuildVo(se?.b?.bid ?? 0);
    const about = event?.eventdes ?? build?.desc;
    if (about === undefined) return;
    this.descTxt2.textFlow = tr2(about);
    this.setTitle((event ?? build)!.name);
  }
}

interface LegionWarBuildItem extends Skins.LegionWarBuildItemSkin {}

class LegionWarBuildItem extends ListRow<Tables['legwar_enemy']> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.score.icon = '';
    this.btn.onclick = () => this.clickFunc();
  }

  protected override dataChanged(): void {
    const { id } = this.data;
    // one fight at a time
    holdsUp(this.btn, this.parent!);
    this.score.setDes(i18n(Text.award));
    // The strength's id is the index here, so ids 0 to 3 have a picture.
    this.img.source = LEVELS[id];
    const there = standing();
    // A strength missing from dcn counts as 0 left, and so as done.
    const left = there?.dcn?.[id] ?? 0;
    this.btn.label = i18n(there && left <= 0 ? Text.done : Text.challenge);
    // With no record at all the button stays coloured and offers the challenge; the tap then
    // answers with Text.gone.
    UIUtils.setGrayFilter(this.btn, there !== undefined && left <= 0);
    // Count and score keep what they showed before when there is nothing to read them from.
    if (!there) return;
    this.countTxt.textFlow = tr1(Text.left, TextColor._GRAY, left, there.dtn?.[id] ?? 0);
    this.score.setContent(scoreOf(this.data, isTreasure()));
  }

  clickFunc(): unknown {
    const { id } = this.data;
    const war = LegionWarViewModel.getInst();
    const there = standing();
    // Written as a negated "> 0" so that a missing record, a missing strength and 0 all end in a
    // message and send no challenge.
    if (!((there?.dcn?.[id] ?? 0) > 0)) return ToastUtils.showTipsDownToUp(i18n(there ? Text.done : Text.gone), false, BELOW_DEFENDERS);
    return isTreasure() ? war.legionWarTsChanllenge(id) : war.legionWarChallenge(id);
  }
}
