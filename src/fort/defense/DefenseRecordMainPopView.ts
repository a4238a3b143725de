import { i18n, tr1 } from '../../core/i18n.ts';
import { services } from '../../core/services.ts';
import { user } from '../../core/user.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import type { DisplayObject } from '../../engine/display/DisplayObject.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { escapeMarkup } from '../../engine/text/markup.ts';
import { Wait } from '../../framework/behaviors/Wait.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { TabbedView } from '../../ui/tabs/TabbedView.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { Layer } from '../../ui/views/Layer.ts';
import { DefenseConst } from './DefenseConst.ts';
import { DefenseRank, DefenseRecordFilter, DefenseRecordKind } from './DefenseDefine.ts';
import { DefenseUtils } from './DefenseUtils.ts';

const Text = { score: 7061, defense: 7062, holder: 7048, held: 7049, points: 7050, nothing: 7095 } as const;

export interface DefenseRecordMainPopView extends Skins.DefenseRecordMainPopSkin {}

/** What has happened to the post, and what the player has got points for. */
@UIDef(['skins.DefenseRecordMainPopSkin', 'skins.DefenseSelectItemRendererSkin'], Layer.UI_Popup_Top)
export class DefenseRecordMainPopView extends TabbedView {
  override getContainer() {
    return this.grpPage;
  }

  protected override init(): void {
    super.init();
    this.setPages(this.tabView, [
      { id: DefenseRecordKind.SCORE, name: i18n(Text.score), page: DefenseRecordScorePopView },
      { id: DefenseRecordKind.DEFENSE, name: i18n(Text.defense), page: DefenseRecordDefensePopView },
    ]);
  }

  override open({ index = DefenseRecordKind.SCORE }: { index?: number } = {}): void {
    super.open();
    services.defense.selectRecordType(DefenseRecordFilter.ALL);
    this.pages.open(index);
  }

  protected override turnTo(page: number): void {
    this.setTitle(i18n(page === DefenseRecordKind.SCORE ? Text.score : Text.defense));
  }
}

/** Until the first records come, a ring turns in their place. */
function look(kind: number, place: DisplayObject, known: unknown) {
  const reply = services.defense.lookRecord(kind);
  if (!known) new Wait(place, true).for(reply);
}

interface DefenseRecordScorePopView extends Skins.DefenseRecordScorePopSkin {}

@UIDef('skins.DefenseRecordScorePopSkin')
class DefenseRecordScorePopView extends Fragment {
  override open(): void {
    this.scRecord.viewport!.scrollV = 0;
    look(DefenseRecordKind.SCORE, this.scRecord, user.defense.pr);
  }

  @observer protected updateScore(): void {
    this.labScore.textFlow = tr1(Text.points, user.defense.mg?.[DefenseRank.SCORE]?.my?.s ?? 0);
  }

  @observer protected updateRecord(): void {
    const { pr } = user.defense;
    DefenseUtils.updateRecord(this.labRecordName, pr ?? [], DefenseRecordKind.SCORE);
    if (!pr || pr.length) this.hint.hide();
    else this.hint.show(i18n(Text.nothing));
  }
}

interface DefenseRecordDefensePopView extends Skins.DefenseRecordDefensePopSkin {}

@UIDef('skins.DefenseRecordDefensePopSkin')
class DefenseRecordDefensePopView extends Fragment {
  #filters!: ListBind<DefenseSelectItemRenderer>;

  override onCreateView(): void {
    this.#filters = this.grpSelect.addComponent(ListBind)
      .initialize({ render: DefenseSelectItemRenderer, renderSkin: 'skins.DefenseSelectItemRendererSkin', layout: new HorizontalLayout({ gap: 8 }), arrowShow: false },
        ({ type }: { type: number }) => services.defense.selectRecordType(type));
    super.onCreateView();
  }

  override open(): void {
    look(DefenseRecordKind.DEFENSE, this.scRecord, user.defense.rr);
  }

  @observer protected updateHolder(): void {
    const { n = '', t = 0, id } = user.defense;
    const isHeld = Boolean(id) && !services.defense.isStateShow;
    this.labName.textFlow = isHeld ? tr1(Text.holder, escapeMarkup(n)) : undefined;
    this.labTime.textFlow = isHeld ? tr1(Text.held, Math.round(t)) : undefined;
  }

  @observer protected updateRecord(): void {
    const { defenseRecord } = services.defense;
    DefenseUtils.updateRecord(this.labRecordName, defenseRecord, DefenseRecordKind.DEFENSE);
    if (!user.defense.rr || defenseRecord.length) this.hint.hide();
    else this.hint.show(i18n(Text.nothing));
  }

  @observer protected updateSelect(): void {
    this.#filters.setListData(services.defense.recordSelectDatas);
    this.scRecord.viewport!.scrollV = 0;
  }
}

interface DefenseSelectItemRenderer extends Skins.DefenseSelectItemRendererSkin {}

/** One of the filters of the records. */
class DefenseSelectItemRenderer extends ListRow<{ type: number; isSelect: boolean }> {
  protected override dataChanged(): void {
    const { type, isSelect } = this.data;
    this.imgName.source = DefenseConst.recordSelectTypeSource[type];
    this.imgSelect.visible = isSelect;
  }
}
