import { Component } from '../../engine/components/Component.ts';
import { registerSkinClass } from '../../engine/skins/theme.ts';
import { OfferCard, type OfferCardData } from './OfferCard.ts';

const WIDTH = 224;
const GAP = 8;
const HEIGHT = 456;

/** Up to three packs side by side, in the middle of its width. For more, `OfferCard` renders a list. */
export class OfferCards extends Component {
  readonly #cards: OfferCard[] = [];

  constructor() {
    super();
    this.height = HEIGHT;
  }

  showOffers(offers: readonly OfferCardData[]): void {
    while (this.#cards.length < offers.length) this.#cards.push(this.addChild(new OfferCard()));
    for (const [i, card] of this.#cards.entries()) {
      card.visible = i < offers.length;
      if (!card.visible) continue;
      Object.assign(card, { horizontalCenter: (i - (offers.length - 1) / 2) * (WIDTH + GAP), verticalCenter: 0, data: offers[i] });
    }
  }
}

registerSkinClass('OfferCards', OfferCards);
