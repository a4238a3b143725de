import { registerSkinClass } from '../../../engine/skins/theme.ts';
import type { AwardEntry } from '../../../core/items/Item.ts';
import { cellScale, PrizeCell } from './PrizeCell.ts';
import { type Rhythm, rushing } from './rhythms.ts';
import { RunningLight } from './RunningLight.ts';
import { Toy } from './Toy.ts';

export interface CellPlace {
  x: number;
  y: number;
  size?: number;
}

const SIZE = 110;
const USUAL = rushing(300, 3000, 4000);

/** Prizes in a ring, and a light that runs over them in their order. */
export class PrizeRing extends Toy {
  readonly cells: PrizeCell[] = [];
  #light = new RunningLight(0, () => {});

  /** `places` are the upper left corners of the cells, within the ring. */
  setPlaces(places: readonly CellPlace[]): void {
    this.skip();
    for (const cell of this.cells) this.removeChild(cell);
    this.cells.splice(0, Infinity, ...places.map(({ x, y, size = SIZE }) =>
      this.addChild(Object.assign(new PrizeCell(), { x, y, scaleX: cellScale(size), scaleY: cellScale(size) }))));
    this.#light = new RunningLight(places.length, (lit) => this.light(lit));
  }

  showPrizes(awards: readonly (AwardEntry | undefined)[], taken: (cell: number) => boolean = () => false): void {
    for (const [i, cell] of this.cells.entries()) cell.show(awards[i], awards[i] && taken(i));
  }

  /** One cell alone; -1: none. */
  light(lit: number): void {
    this.#light.at = lit;
    for (const [i, cell] of this.cells.entries()) cell.isLit = i === lit;
    this.#dim();
  }

  /** Runs, and rests on a cell. A cell that isn't there ends it, too. */
  run(target: number, rhythm: Rhythm = USUAL): Promise<boolean> {
    return this.play((done) => void this.#light.run(target, rhythm).then((isWhole) => isWhole && done()));
  }

  protected override settle(): void {
    this.#light.skip();
    this.#dim();
  }

  /** While the light runs, all other prizes wait in the dark. */
  #dim() {
    for (const cell of this.cells) cell.isDim = this.isPlaying && !cell.isLit;
  }
}

registerSkinClass('PrizeRing', PrizeRing);
