import { i18n, tr2 } from '../../core/i18n.ts';
import { ItemConfig } from '../../core/items/ItemConfig.ts';
import { TableReader } from '../../core/tables/TableReader.ts';
import { TextColor } from '../../core/values/TextColor.ts';
import { Component } from '../../engine/components/Component.ts';
import { Rect } from '../../engine/components/Rect.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import type { TextFlow } from '../../engine/text/markup.ts';
import { App } from '../../framework/App.ts';
import { Click } from '../../framework/behaviors/Click.ts';
import { CommIcon } from '../icons/CommIcon.ts';
import { CommIconContainer } from '../icons/CommIconContainer.ts';

const GO = 413;
const ICON = { scale: 0.8, width: 110, gap: 14 };
/** What a hall leaves free above and below its cards. */
const FRAME = 116;

/** A card that is taller still cuts off the machines in its picture. */
const MOST_GROWN = 1.5;

/** As high as so many cards have to be to fill a hall; tall phones have more room for them. */
export function cardHeight(count: number, least: number, gap: number): number {
  const filling = Math.floor((App.StageUtils.getHeight() - App.StageUtils.above - FRAME + gap) / count) - gap;
  return Math.min(MOST_GROWN * least, Math.max(least, filling));
}

export interface ModeCard extends Skins.ModeCardSkin {}

/** A mode in the list of a hall: what it is, what it may bring, how it stands, and the button that leads there. */
export class ModeCard extends Component {
  #icons!: CommIconContainer;
  #items = '';

  constructor() {
    super();
    this.skinName = 'skins.ModeCardSkin';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnLink.label = i18n(GO);
  }

  protected override leftStage(): void {
    super.leftStage();
    this.#icons?.clear();
    this.#items = '';
  }

  /** Its picture and its button lead there. Both only lead on: whoever knows the way goes through the hall without a rest. */
  leadsTo(go: () => unknown): void {
    for (const part of [this.imgBg, this.btnLink]) {
      part.taps = 'exit';
      part.addComponent(Click).trigger = go;
    }
  }

  /** Taller than its skin, it shows its picture larger; what then lies outside is at both sides, or with `focus` 1 at the left. */
  grow(height: number, focus = 0.5): void {
    const { imgBg } = this;
    const { left, top, bottom } = imgBg as { left: number; top: number; bottom: number };
    const least = this.height;
    if (height <= least) return;
    imgBg.mask = this.addChild(Object.assign(new Rect(), { left, right: left, top, bottom }));
    const frame = top + bottom;
    const beyond = (this.width - 2 * left) * ((height - frame) / (least - frame) - 1);
    Object.assign(imgBg, { left: left - beyond * focus, right: left - beyond * (1 - focus) });
    this.height = height;
  }

  /** Items without a count (`v`) show none. */
  showMode(systemId: number, picture: string, rule: string, items: readonly { k: number; v?: number }[]): void {
    this.imgBg.source = picture;
    this.labName.text = TableReader.row('open_system', systemId)?.name ?? '';
    this.labRule.textFlow = tr2(rule);
    // a countdown draws the card anew each second: its icons stay, and can be tapped
    const shown = JSON.stringify(items);
    if (shown === this.#items) return;
    this.#items = shown;
    this.#icons ??= Object.assign(CommIconContainer.addContainer(this.grpIcon), { scaleX: ICON.scale, scaleY: ICON.scale });
    this.#icons.clear();
    this.#icons.push(items.map(({ k, v }) => CommIcon.create({ itemData: ItemConfig.getData(k), count: v })));
    this.#icons.combineDrawCall(ICON.width, ICON.gap);
  }

  /** One line over the picture; an empty one takes its ground with it. */
  showState(text: string | TextFlow, textColor: number = TextColor.WHITE): void {
    Object.assign(this.labText, { textFlow: typeof text === 'string' ? tr2(text) : text, textColor });
    this.imgTextBg.visible = text.length > 0;
  }
}

registerSkinClass('ModeCard', ModeCard);
