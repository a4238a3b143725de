import { Group } from '../../engine/components/Group.ts';
import { HorizontalLayout } from '../../engine/layout/layouts.ts';
import type { ListRow } from '../../engine/components/ListRow.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import { Button } from '../../framework/widgets/Button.ts';
import { CampCheckBoxItem } from '../../ui/hero/CampCheckBoxItem.ts';
import { HeroAttrItemRenderer } from '../../ui/hero/HeroAttrItemRenderer.ts';
import { HeroItemRenderer } from '../../ui/hero/HeroItemRenderer.ts';
import { HeroPropItemRenderer } from '../../ui/hero/HeroPropItemRenderer.ts';
import type { CommIconData } from '../../ui/icons/CommIconData.ts';
import { AwardPowerRank } from '../../ui/popups/AwardPowerRank.ts';
import { CommonBoxItem } from '../../ui/widgets/CommonBoxItem.ts';
import { startGameData } from '../items.ts';
import { column, section } from '../parts.ts';

const HEROES: [id: number, look: CommIconData][] = [
  [21001, {}],
  [21002, { extra: { lv: 57, star: 0, country: 2 } }],
  [21003, { extra: { lv: 120, star: 4, break: 3, adv: 2, country: 1 }, red: true }],
  [22001, { isBottom: false, extra: { quality: 7, lv: 8 } }],
];

function filled<T extends ListRow>(row: T, data: unknown, skinName?: string) {
  return Object.assign(row, skinName ? { skinName } : {}, { data });
}

/** Hero cards and what belongs to heroes' growth, reward boxes, and the pop-up of a changed fight score. */
export async function show(page: Group) {
  const { userProperty } = await startGameData({ 1011: '2', 1001: '500' });
  const rows = column(page);
  const row = (caption: string, height: number, ...things: Parameters<Group['addChild']>[0][]) => {
    section(rows, caption, height, ...things).layout = new HorizontalLayout({ gap: 16 });
  };

  row('Cards', 140, ...HEROES.map(([id, look]) => filled(new HeroItemRenderer(), { itemData: ItemConfig.getData(id), ...look })));
  row('What a step costs, and brings', 130,
    ...[1011, 1001].map((k, i) =>
      filled(new HeroPropItemRenderer(), { item: { k, v: '5' }, isEnough: i === 1 }, 'skins.HeroPropItemRendererSkin')),
    filled(new HeroAttrItemRenderer(), [{ k: 101, v: 236 }, { k: 201, v: 68 }, { k: 301, v: 1650 }], 'skins.HeroAttrItemRendererSkin'));
  row('Camps', 64, ...['帝国', '联邦', '生化'].map((checkDes, index) =>
    filled(new CampCheckBoxItem(), { ischecked: index === 1, index, checkDes })));

  const boxes = [RewardState.NOTATTAIN, RewardState.NOTGET, RewardState.HASGET].map((state) => {
    const box = new CommonBoxItem();
    return { box, data: { state, boxSource: 'ceng_box_png', openBoxSource: 'ceng_box1_png', openShine: true } };
  });
  row('Reward boxes: not yet, now, claimed', 100, ...boxes.map(({ box }) => box));
  for (const { box, data } of boxes) box.setData(data);

  const rank = Object.assign(new AwardPowerRank(), { skinName: 'skins.AwardPowerRankSkin' });
  rank.init('zjm_fonts_fzjg_png', 0);
  row('A ranking that ends', 54, rank);
  rank.updateData('我的战力', '12.5K', 93_784);

  const change = (by: number) => userProperty.updateAvatarPush({ s: userProperty.fightScore + by });
  const button = (label: string, by: number) =>
    Object.assign(new Button(), { skinName: 'skins.ButtonBlueSkin', label, width: 200, onclick: () => change(by) });
  row('The fight score', 66, button('+500', 500), button('-300', -300));
  userProperty.parseData({ s: 12_000 });
  const by = Number(new URLSearchParams(location.search).get('score'));
  if (by) change(by);
}
