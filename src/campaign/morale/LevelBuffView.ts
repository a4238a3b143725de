import { BigNumUtils } from '../../core/values/BigNumUtils.ts';
import { i18n, tr1 } from '../../core/i18n.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { user } from '../../core/user.ts';
import { VerticalLayout } from '../../engine/layout/layouts.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { observer } from '../../engine/state.ts';
import { UIDef } from '../../framework/views/UIDef.ts';
import { ListBind } from '../../ui/lists/ListBind.ts';
import { PopupView } from '../../ui/popups/PopupView.ts';
import { parseRange } from '../levels/tables.ts';

/** A row of "dragon_levelbuff". */
interface LevelBuffRow {
  id: number;
  /** Level. */
  lv: number;
  /** For how many levels behind the others: from and to. */
  level: string;
  attack: number;
  life: number;
  icon: string;
}

const Text = {
  about: 3951, others: 3952, own: 3953, behind: 3954, buff: 3955, levels: 3956, lv: 3957, attack: 3958,
  life: 3959, range: 3960, bonus: 3961,
} as const;

const rows = (): LevelBuffRow[] => [...(TableReader.getConfig().dragon_levelbuff?.values() ?? [])];
const percent = (factor: number) => BigNumUtils.integerValue(BigNumUtils.mult(factor, 100));

export interface LevelBuffView extends Skins.LevelBuffViewSkin {}

/** The help that the army gets when its player lags behind the others of the server. */
@UIDef(['skins.LevelBuffViewSkin', 'skins.LevelBuffItemSkin'], 'UI_Popup_Top')
export class LevelBuffView extends PopupView {
  #list!: ListBind<LevelBuffItem>;

  protected override init(): void {
    super.init();
    this.descTxt.text = i18n(Text.about);
    this.descTxt2.text = i18n(Text.levels);
    this.descTxt3.text = i18n(Text.lv);
    this.descTxt4.text = i18n(Text.attack);
    this.descTxt5.text = i18n(Text.life);
    const { width, height } = this.grpList;
    this.#list = this.grpList.addComponent(ListBind).initialize({
      width, height, render: LevelBuffItem, renderSkin: 'skins.LevelBuffItemSkin',
      layout: new VerticalLayout({ gap: 2 }), arrowShow: true,
    });
  }

  override open(): void {
    super.open();
    this.#list.itemList.scrollToTop();
    void user.levels.loadLevelBuff();
  }

  @observer protected drawList(): void {
    this.#list.setListData(rows());
  }

  @observer protected drawFigures(): void {
    const { ave = 0, oid = 0, idleInfo } = user.levels;
    const level = idleInfo?.blv ?? 0;
    this.leadTxt.textFlow = tr1(Text.others, ave);
    this.curTxt.textFlow = tr1(Text.own, oid);
    this.lowTxt.textFlow = tr1(Text.behind, ave - oid);
    this.curLvTxt.textFlow = tr1(Text.buff, level);
    const row = rows().find(({ lv }) => lv === level);
    this.curAttrTxt.textFlow = row
      ? tr1(Text.bonus, i18n(Text.attack), percent(row.attack), i18n(Text.life), percent(row.life))
      : [];
  }
}

interface LevelBuffItem extends Skins.LevelBuffItemSkin {}

class LevelBuffItem extends ListRow<LevelBuffRow> {
  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { level, lv, attack, life, icon } = this.data;
    this.hookTxt.text = i18n(Text.range, ...parseRange(level));
    this.lvTxt.text = lv;
    this.atkTxt.text = `${percent(attack)}%`;
    this.lifeTxt.text = `${percent(life)}%`;
    this.icon.source = icon;
  }
}
