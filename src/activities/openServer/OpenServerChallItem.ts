/*
 * A list row that shows one boss with his chapter, marks the chosen one and greys the picture of a
 * beaten one. A tap calls the onTap that came with the row's data, so the list's owner decides
 * what choosing does.
 */
import { i18n } from '../../core/i18n.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { UIUtils } from '../../ui/UIUtils.ts';
import type { OpenServerChallengeModel } from './OpenServerChallengeModel.ts';

const CHAPTER = 160;
const HERO = 2;

type BossRow = OpenServerChallengeModel['chapterBossDatas'][number] & { isSelected: boolean; onTap(): void };

export interface OpenServerChallItem extends Skins.OpenServerChallItemSkin {}

/** A boss to choose. */
export class OpenServerChallItem extends ListRow<BossRow | undefined> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addComponent(Click).trigger = () => this.data?.onTap();
  }

  protected override dataChanged(): void {
    super.dataChanged();
    if (!this.data) return;
    const { chapter, isPass, isSelected, confData: { mvo: { ic, q } } } = this.data;
    // The icon takes item data, so the boss's picture and quality are wrapped in a nameless item
    // of hero type.
    this.grpIcon.show({ itemData: { id: 1, name: '', icon: ic, type: HERO, quality: q }, isClick: false });
    this.labChapter.text = i18n(CHAPTER, chapter);
    this.selectImg.visible = isSelected;
    UIUtils.setGrayFilter(this.grpIcon, isPass);
  }
}
