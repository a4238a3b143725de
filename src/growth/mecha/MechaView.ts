import { i18n } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { getAttrName, getAttrValue, shownAttr } from '../../core/values/getAttrStr.ts';
import { StringUtils } from '../../core/values/StringUtils.ts';
import { openView } from '../../core/views.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import { observer } from '../../engine/state.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { Reddot } from '../../framework/behaviors/Reddot.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import { Fragment } from '../../ui/views/Fragment.ts';
import { MechaConfig } from './MechaConfig.ts';
import './MechaHeader.ts';
import { MechaSkillShowItem } from './MechaSkillShowItem.ts';
import { MechaUtils } from './MechaUtils.ts';
import { MechaViewModel, type MechaSkillSlotData } from './MechaViewModel.ts';

const Text = { battle: 2003, recast: 2004, skill: 212, attribute: 2035 } as const;
const SLOT = { width: 168, gap: 10, most: 606, shown: 4 };
const EMPTY_SIZE = 20;

export interface MechaView extends Skins.MechaViewSkin {}

/** What a mecha is, does and has learnt. */
@UIDef(['skins.MechaViewSkin', 'skins.MechaHeaderSkin', 'skins.MechaItemSkin', 'skins.MechaSkillShowItemSkin'])
export class MechaView extends Fragment {
  readonly #model = MechaViewModel.getInst();
  #talents!: ListBind<MechaItem>;

  override onCreateView(): void {
    const model = this.#model;
    this.#talents = this.grpTalents.addComponent(ListBind).initialize({
      render: MechaItem, renderSkin: 'skins.MechaItemSkin', layout: new HorizontalLayout({ gap: SLOT.gap }), arrowShow: true,
    });
    this.btnBattle.label = i18n(Text.battle);
    this.btnBattle.onclick = () => model.mechaBattle(model.uid);
    this.btnRecast.label = i18n(Text.recast);
    this.btnRecast.onclick = () => model.mechaRecast(model.uid);
    this.btnInherit.addComponent(Click).trigger = () => model.openInheritView(model.uid);
    this.btnBook.addComponent(Click).trigger = () => openView('MechaBookShowView');
    this.btnBook.addComponent(Reddot).listener = () => model.bookCanUp;
    super.onCreateView();
  }

  @observer protected drawMecha(): void {
    const mecha = this.#model.getMsDataVo(this.#model.uid);
    if (!mecha) return;
    this.header.show({ ...mecha });
    const all = this.#model.mss(true);
    const at = all.findIndex(({ id }) => id === mecha.id);
    this.header.expect(all[at + 1], all[at - 1]);
    this.markBattle.visible = mecha.id === user.mecha.bm;
    this.btnBattle.visible = this.btnRecast.visible = !this.markBattle.visible;
    // a tap still says why
    UIUtils.setGrayFilter(this.btnInherit, this.markBattle.visible);
    const { name, desc } = TableReader.row('skill_base', MechaConfig.getMechaBaseVo(mecha.tid)!.skill)!;
    this.labSkill.textFlow = StringUtils.formatTextFlow(i18n(Text.skill, name, '#E4E4E4', desc));
  }

  @observer protected drawTalents(): void {
    const mecha = this.#model.getMsDataVo(this.#model.uid);
    if (!mecha) return;
    const slots = this.#model.mechaSkillShowList({ ...mecha });
    const { length } = slots;
    this.grpTalents.width = length < SLOT.shown ? SLOT.width * length + SLOT.gap * (length - 1) : SLOT.most;
    this.#talents.setListData(slots).startAt(0, mecha.id);
  }
}

interface MechaItem extends Skins.MechaItemSkin {}

/** A slot for a talent; an empty one leads to where talents are learnt. */
class MechaItem extends ListRow<MechaSkillSlotData | undefined> {
  #badge: MechaSkillShowItem | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => {
      const { data } = this;
      if (data && !data.hasTalent) void openView('MechaSkillLearnView', data.dataVo.id);
    };
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    this.#badge ??= this.grpBadge.addChild(new MechaSkillShowItem());
    if (data.ts) this.#showTalent(data.ts, data.star ?? 0);
    else {
      this.#badge.showSlot(this.itemIndex + 1, EMPTY_SIZE);
      this.labAttr.text = '';
    }
  }

  #showTalent(id: number, stars: number) {
    this.#badge!.showTalent(id, stars, true);
    const [attribute] = MechaUtils.getAttrTalentValue(id, stars);
    const shown = shownAttr(attribute.k);
    this.labAttr.textFlow = StringUtils.formatTextFlow(
      i18n(Text.attribute, `${getAttrName(shown)}+`, '#E3D7BB', getAttrValue(shown, attribute.v)),
    );
  }
}
