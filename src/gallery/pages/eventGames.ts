import { Component } from '../../engine/components/Component.ts';
import type { Group } from '../../engine/components/Group.ts';
import type { AwardEntry } from '../../core/items/Item.ts';
import { RewardState } from '../../core/kinds/RewardState.ts';
import '../../ui/events/skinClasses.ts';
import type { EventPage } from '../../ui/events/EventPage.ts';
import { CHEST, EventWinView } from '../../ui/events/EventWinView.ts';
import { BoardCell } from '../../ui/events/toys/BoardCell.ts';
import type { CapsuleMachine } from '../../ui/events/toys/CapsuleMachine.ts';
import type { Die } from '../../ui/events/toys/Die.ts';
import { DigPlot } from '../../ui/events/toys/DigPlot.ts';
import type { PrizeRing } from '../../ui/events/toys/PrizeRing.ts';
import type { PrizeWheel } from '../../ui/events/toys/PrizeWheel.ts';
import { ScratchCard } from '../../ui/events/toys/ScratchCard.ts';
import { TurningCard } from '../../ui/events/toys/TurningCard.ts';
import type { Walker } from '../../ui/events/toys/Walker.ts';
import { App } from '../../framework/App.ts';
import type { CostButton } from '../../ui/widgets/CostButton.ts';
import { startGameData } from '../items.ts';

const { NOTATTAIN, NOTGET, HASGET } = RewardState;
const TWO_DAYS = 214_929_000;
const PRIZES: AwardEntry[] = [
  { k: 1, v: 500 }, { k: 1213, v: 1 }, { k: 2, v: 200_000 }, { k: 1022, v: 5 }, { k: 1012, v: 20 }, { k: 1013, v: 3 }, { k: 1072, v: 10 }, { k: 1214, v: 2 },
  { k: 1002, v: 30 }, { k: 1011, v: 8 }, { k: 1021, v: 4 }, { k: 1203, v: 1 },
];
const nothing = () => {};

/** A game on the page of an event: two buttons, of which each plays. */
abstract class Game extends Component {
  declare page: EventPage;
  declare btnOne: CostButton;
  declare btnTen: CostButton;

  constructor(page: string, game: string, labels: readonly [string, string], isWindow = true) {
    super();
    this.skinName = `<Skin width="100%" height="100%">
      <EventPage id="page" form="${isWindow ? 'window game' : 'game'}" width="100%" height="100%" ${page}>
        ${game}
        <CostButton id="btnOne" left="24" bottom="28" width="326" height="92"/>
        <CostButton id="btnTen" right="24" bottom="28" width="326" height="92"/>
      </EventPage>
      ${isWindow ? '<ScreenFrame isBare="true" width="100%" height="100%" titleStr="限时活动" money="1"/>' : ''}
    </Skin>`;
    this.page.showTime(TWO_DAYS);
    this.page.showDiscs([{ look: 'rank', onTap: nothing, isRed: () => true }, { look: 'rule', onTap: nothing }]);
    this.btnOne.showLabel(labels[0], false);
    this.btnTen.showLabel(labels[1]);
    this.btnOne.onclick = () => this.playOne();
    this.btnTen.onclick = () => this.playTen();
  }

  abstract playOne(): unknown;
  abstract playTen(): unknown;
}

class WheelGame extends Game {
  declare wheel: PrizeWheel;

  constructor(isWindow = true) {
    super('land="harvest" title="ev_fonts_wheel_png" stepsIcon="good_ticket_png" footIcon="good_ticket_png"',
      `<PrizeWheel id="wheel" ${isWindow ? 'x="16" bottom="294"' : 'x="98" bottom="282" scaleX="0.84" scaleY="0.84"'}/>`, ['亮灯', '转动'], isWindow);
    this.wheel.showPrizes(PRIZES);
    this.wheel.light(1);
    this.page.showSteps(64, [10, 30, 60, 100, 150].map((at, i) => ({ at, state: i < 2 ? HASGET : i > 2 ? NOTATTAIN : NOTGET, award: PRIZES[i + 3] })), nothing);
    Object.assign(this.page.foot, { words: '转盘券', value: '36' });
  }
  playOne() {
    return this.wheel.run(6);
  }
  playTen() {
    this.wheel.hasPointer = true;
    return this.wheel.turn(3);
  }
}

const RING = [[0, 0], [146, 0], [292, 0], [438, 0], [438, 146], [438, 292], [438, 438], [292, 438], [146, 438], [0, 438], [0, 292], [0, 146]];

class RingGame extends Game {
  declare ring: PrizeRing;

  constructor() {
    super('land="night" title="ev_fonts_wheel_png"', '<PrizeRing id="ring" width="548" height="548" horizontalCenter="0" bottom="300"/>', ['抽 1 次', '抽 10 次']);
    this.ring.setPlaces(RING.map(([x, y]) => ({ x, y })));
    this.ring.showPrizes(PRIZES, (cell) => cell === 4);
    this.ring.light(2);
  }
  playOne() {
    return this.ring.run(8);
  }
  playTen() {
    return this.ring.run(99);
  }
}

class CardGame extends Game {
  declare grpCards: Group;
  readonly #cards: TurningCard[] = [];
  readonly #scratch = new ScratchCard();

  constructor() {
    super('land="harvest" scene="ev_table_jpg" sceneBottom="1" title="ev_fonts_cards_png"', '<Group id="grpCards" width="720" height="700" bottom="250"/>', ['翻牌', '刮卡']);
    for (const [i, [x, row]] of [[-170, 0], [0, 0], [170, 0], [-255, 1], [-85, 1], [85, 1], [255, 1], [-170, 2], [0, 2], [170, 2]].entries()) {
      const card = i === 8 ? this.#scratch : new TurningCard();
      if (card instanceof TurningCard) this.#cards.push(card);
      this.grpCards.addChild(Object.assign(card, { x: 282 + x, y: 10 + row * 224 }));
    }
    this.#cards[2].show(PRIZES[4]);
  }
  playOne() {
    return Promise.all([this.#cards[4].turn(PRIZES[7]), this.#cards[5].turn(PRIZES[0])]);
  }
  playTen() {
    return this.#scratch.scratch(PRIZES[1]);
  }
}

class CapsuleGame extends Game {
  declare machine: CapsuleMachine;

  constructor() {
    super('land="spring" title="ev_fonts_capsule_png"', `<UiImage source="zb_img_jsdzc_png" horizontalCenter="0" bottom="130" width="630" height="260"/>
      <CapsuleMachine id="machine" scaleX="0.92" scaleY="0.92" x="105" bottom="250"/>`, ['扭 1 次', '扭 10 次']);
  }
  async playOne() {
    await this.machine.draw(5);
    App.ViewMgr.open(EventWinView, { award: PRIZES[1], thing: CHEST, text: '再抽 36 次必得战神宝箱', again: { label: '再扭 1 次', onTap: () => this.playOne() } });
  }
  playTen() {
    return this.machine.draw(7);
  }
}

class DigGame extends Game {
  declare grpPlots: Group;
  readonly #plots: DigPlot[] = [];

  constructor() {
    super('land="harvest" scene="ev_beach_jpg" beside="ev_beach_beside_jpg" sceneBottom="240" title="ev_fonts_dig_png"', '<Group id="grpPlots" width="720" height="560" bottom="300"/>', ['挖 1 次', '挖 5 次']);
    for (let i = 0; i < 20; i++) {
      const plot = this.grpPlots.addChild(Object.assign(new DigPlot(), { x: 35 + (i % 5) * 130, y: (Math.floor(i / 5)) * 132 }));
      this.#plots.push(plot);
    }
    this.#plots[1].show('open', PRIZES[0]);
    this.#plots[18].show('portal');
  }
  playOne() {
    return this.#plots[7].dig('open', PRIZES[3]);
  }
  playTen() {
    return this.#plots[12].dig('portal');
  }
}

/** Where a board of thirty cells has them, the start below. */
const BOARD: [number, number][] = [
  [286, 720], [219, 688], [152, 656], [85, 624], [153, 591], [220, 559], [153, 525], [86, 492], [152, 460], [218, 427], [150, 393], [83, 361], [151, 328], [218, 295], [286, 262],
  [352, 229], [420, 262], [488, 295], [421, 328], [488, 361], [420, 394], [353, 427], [421, 460], [487, 492], [420, 525], [353, 557], [419, 590], [486, 622], [420, 654], [353, 687],
];
const THINGS = ['good_coins_png', 'good_gem_png', 'good_book_png', 'good_battery_png', 'good_ticket_png', 'good_alloy_png'];

class BoardGame extends Game {
  declare grpBoard: Group;
  declare walker: Walker;
  declare die: Die;
  readonly #cells = BOARD.map(() => new BoardCell());
  #at = 7;

  constructor() {
    super('land="boats" scene="ev_island_jpg" beside="ev_island_beside_jpg" sceneBottom="280" title="ev_fonts_board_png"', `<Group id="grpBoard" x="7" width="720" height="850" bottom="370">
        <Walker id="walker" width="0" height="0" hop="24"><UiImage source="ev_shade_png" x="-55" y="-22" width="110" height="44"/><UiImage source="figure_lead4_png" x="-65" y="-146" width="130" height="154"/></Walker>
      </Group>
      <Die id="die" horizontalCenter="0" bottom="116"/>`, ['掷骰子', '掷 10 次']);
    const { grpBoard, walker } = this;
    const order = [...BOARD.keys()].sort((a, b) => BOARD[a][1] - BOARD[b][1]);
    grpBoard.addChildAt(Object.assign(new BoardCell(), { x: 353, y: 753 }), 0).show('start');
    order.forEach((cell, i) => grpBoard.addChildAt(Object.assign(this.#cells[cell], { x: BOARD[cell][0] - 1, y: BOARD[cell][1] - 3 }), i));
    this.#draw();
    walker.stand(this.#foot(this.#at));
  }
  async playOne() {
    const face = 4;
    await this.die.throwTo(face);
    const way = Array.from({ length: face }, (_, i) => this.#foot(this.#at + i + 1));
    await this.walker.walk(way, 420);
    this.#at += face;
    this.#draw();
  }
  playTen() {
    return this.die.throwTo(6);
  }
  #foot(cell: number) {
    const [x, y] = BOARD[cell % BOARD.length];
    return { x: x + 67, y: y + 34 };
  }
  #draw() {
    for (const [i, cell] of this.#cells.entries()) {
      if (i < this.#at) cell.show('passed');
      else if ([10, 19, 26].includes(i)) cell.show('event');
      else if ([15, 23].includes(i)) cell.show('prize', 'good_chest_gold_png');
      else cell.show('plain', THINGS[i % THINGS.length]);
      cell.isMarked = i === this.#at;
    }
  }
}

const games: Record<string, () => Component> = {
  wheel: () => new WheelGame(), ring: () => new RingGame(), cards: () => new CardGame(), capsules: () => new CapsuleGame(), dig: () => new DigGame(),
  board: () => new BoardGame(), page: () => new WheelGame(false),
};

/** The toys of events, ready to play: `&what=wheel`, ring, cards, capsules, dig, board; page: in the window that activities share. */
export async function show(page: Group) {
  await startGameData({ 1: '3260', 2: '12800000', 1022: '36' });
  const what = new URLSearchParams(location.search).get('what') ?? 'wheel';
  page.addChild(Object.assign(games[what](), { left: 0, right: 0, top: what === 'page' ? 212 : 0, bottom: 0 }));
}
