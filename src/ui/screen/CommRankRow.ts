import { Component } from '../../engine/components/Component.ts';
import { ListRow } from '../../engine/components/ListRow.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { ItemUtils } from '../items/ItemUtils.ts';

export interface CommRankData {
  /** 0: not among them. */
  rank: number;
  name: string;
  /** As it is shown: "169M". */
  value: string;
  guild?: string;
  /** Pictures: for a row, and for the podium. */
  head?: string;
  figure?: string;
  quality?: number;
  honour?: string;
  isUnique?: boolean;
  isOwn?: boolean;
}

const GROUND = { other: 'com_bg_panel_png', own: 'kit_img_own_png' };
const NO_RANK = '—';

export interface CommRankRow extends Skins.CommRankRowSkin {}

/** A row of a ranking. The player's own is also pinned below the list: `row.data = { ..., isOwn: true }`. */
export class CommRankRow extends ListRow<CommRankData | undefined> {
  constructor() {
    super();
    this.skinName = 'skins.CommRankRowSkin';
  }

  protected override dataChanged(): void {
    super.dataChanged();
    const { data } = this;
    if (!data) return;
    const { rank, name, value, guild, head, quality = 1, honour, isUnique, isOwn = false } = data;
    this.imgGround.source = isOwn ? GROUND.own : GROUND.other;
    this.imgEdge.visible = isOwn;
    this.labRank.text = rank || NO_RANK;
    this.imgFrame.source = ItemUtils.getFrameByQuality(quality);
    this.imgHead.source = head;
    this.labName.text = name;
    this.honour.show(honour, isUnique);
    this.labGuild.text = guild;
    this.labValue.text = value;
  }
}

interface PodiumPlace extends Skins.PodiumPlaceSkin {}

class PodiumPlace extends Component {
  constructor(rank: number) {
    super();
    this.skinName = 'skins.PodiumPlaceSkin';
    this.imgStep.source = `kit_img_step${rank}_png`;
    this.labRank.text = rank;
  }

  /** Nobody stands there: the step alone. */
  show({ name, value, figure, honour, isUnique }: Partial<CommRankData> = {}): void {
    this.imgFigure.source = figure;
    this.labName.text = name;
    this.labValue.text = value;
    this.honour.show(honour, isUnique);
  }
}

/** In the middle, on its left, on its right; the winner stands higher and larger. */
const PLACES = [{ x: 234, y: 0, scale: 1.05 }, { x: 6, y: 68, scale: 0.9 }, { x: 498, y: 68, scale: 0.9 }];

/** The first three of a ranking on their steps. */
export class Podium extends Component {
  readonly #places = PLACES.map(({ x, y, scale }, i) => (
    this.addChild(Object.assign(new PodiumPlace(i + 1), { x, y, scaleX: scale, scaleY: scale }))
  ));

  constructor() {
    super();
    Object.assign(this, { width: 720, height: 504 });
  }

  showWinners(winners: readonly CommRankData[]): void {
    this.#places.forEach((place, i) => place.show(winners.find(({ rank }) => rank === i + 1)));
  }
}

registerSkinClass('CommRankRow', CommRankRow);
registerSkinClass('Podium', Podium);
