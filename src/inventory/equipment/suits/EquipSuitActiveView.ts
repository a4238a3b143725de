import { ComponentPool } from '../../../core/clips/ComponentPool.ts';
import { i18n, tr2 } from '../../../core/i18n.ts';
import { services } from '../../../core/services.ts';
import { Attribute } from '../../../core/values/Attribute.ts';
import { ColorUtils } from '../../../core/values/ColorUtils.ts';
import { UiImage } from '../../../engine/components/UiImage.ts';
import type { FingerEvent } from '../../../engine/events.ts';
import { UIDef } from '../../../framework/views/UIDef.ts';
import { PopupView } from '../../../ui/popups/PopupView.ts';
import { EquipSuit, type SuitRow } from '../EquipSuit.ts';

const Text = {
  close: 25, title: 940, coloured: 243, active: 140, members: 142, stars: 891, smelt: 907, potential: 951,
} as const;
const ACTIVE = '#52DC73';
const COUNTS = [2, 3, 4] as const;
const PIECE = 132;
const NAME = { size: 24, textColor: 0xf3e3ab, stroke: 2 };

export interface EquipSuitActiveView extends Skins.EquipSuitActiveSkin {}

/** The suits of a hero give something else than before: what works now. */
@UIDef('skins.EquipSuitActiveSkin', 'UI_Popup_Top')
export class EquipSuitActiveView extends PopupView {
  #hero = 0;
  #suits: readonly number[] = [];

  protected override init(): void {
    super.init();
    this.tipsTxt.text = i18n(Text.close);
    this.titleTxt.text = i18n(Text.title);
    this.closesAnywhere();
    this.touchEnabled = false;
  }

  override getShadowConfig() {
    return { alpha: 0.1 };
  }

  /** It lies over the page below the slots: who equips one piece after the other goes on to the next one. */
  override onShadowTouchClose(event: FingerEvent): void {
    this.closeFor(event);
  }

  override open({ hid, suits }: { hid: number; suits: readonly number[] } = { hid: 0, suits: [] }): void {
    super.open();
    this.#show(hid, suits);
  }

  /** What the next piece has brought is told with the last one's. */
  override reopen({ hid, suits }: { hid: number; suits: readonly number[] }): void {
    this.#show(hid, hid === this.#hero ? [...new Set([...this.#suits, ...suits])] : suits);
  }

  #show(hid: number, suits: readonly number[]) {
    this.#hero = hid;
    this.#suits = suits;
    this.scroller.stopAnimation();
    this.grpEffect.scrollV = 0;
    const rows = suits.flatMap((suit) => EquipSuit.getSuit(suit) ?? []);
    this.#clearNames();
    rows.forEach(({ name, quality }, place) => {
      const label = Object.assign(ComponentPool.getLabel(), NAME);
      ColorUtils.setTextColorByQuality(label, name + (place < rows.length - 1 ? '、' : ''), quality);
      this.txtGrp.addChild(label);
    });
    this.#showPieces(hid, suits[0]);
    this.labEffect.textFlow = tr2(rows.map((suit) => effectsOf(hid, suit)).join('').trimEnd());
  }

  override close(): void {
    super.close();
    this.#clearNames();
  }

  /** What the hero wears of a suit. */
  #showPieces(hero: number, suit: number) {
    this.grpPieces.removeChildren();
    for (const { c: { showicon }, v } of EquipSuit.computedActiveSuit(hero, suit).values()) {
      if (v) this.grpPieces.addChild(Object.assign(new UiImage(showicon), { width: PIECE, height: PIECE }));
    }
  }

  #clearNames() {
    for (const label of [...this.txtGrp.children]) ComponentPool.release(label);
    this.txtGrp.removeChildren();
  }
}

/** Markup: the suit, and a line for each bonus that works. */
function effectsOf(hero: number, suit: SuitRow): string {
  const id = suit.equipsuitid;
  const worn = EquipSuit.countWorn(hero, id);
  const gain = (list: string) => Attribute.attribute(list).map(([name, value]) => `${name}+${value}`).join(' ');
  const { build } = services;
  const active = [
    ...COUNTS.filter((count) => worn >= count).map((count) => `${i18n(Text.members, count)}：${gain(suit[`suitattr${count}`])}`),
    ...(EquipSuit.getStarSuits(id) ?? []).filter((row) => EquipSuit.isActiveStarSuit(hero, row.id))
      .map(({ starlevel, starattrdesc }) => `${i18n(Text.stars, starlevel)}：${starattrdesc}`),
    ...EquipSuit.getSmeltSuits(id).filter((row) => EquipSuit.isActiveSmetlSuit(hero, row))
      .map(({ smeltlevel, smeltattr }) => `${i18n(Text.smelt, `+${smeltlevel}`)}：${gain(smeltattr)}`),
    ...EquipSuit.getPotentialSuits(id).filter((row) => EquipSuit.isActivePotentialSuit(hero, row))
      .map(({ potential, potentialsuitattrdesc }) =>
        `${i18n(Text.potential, build.getPotentialNameById(potential))}：${potentialsuitattrdesc}`),
  ];
  const name = i18n(Text.coloured, ColorUtils.getHtmlColorByQuality(suit.quality), `【${suit.name}】`);
  const mark = i18n(Text.coloured, ACTIVE, `（${i18n(Text.active)}）`);
  return `${name}\n${active.map((line) => `${line}${mark}\n`).join('')}\n`;
}
