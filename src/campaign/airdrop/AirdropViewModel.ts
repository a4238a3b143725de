import { MathUtils } from '../../core/values/MathUtils.ts';
import type { Point } from '../../engine/display/space.ts';
import { singleton } from '../../framework/singleton.ts';
import { ViewModel } from '../../framework/views/ViewModel.ts';

/** The way of the balloon, there and back. */
export class AirdropViewModel extends ViewModel {
  readonly bezierArray: readonly Point[] = [
    { x: 100, y: 349 }, { x: 198, y: 196 }, { x: 318, y: 593 }, { x: 429, y: 199 }, { x: 526, y: 349 },
  ];
  order = true;

  static getInstance(): AirdropViewModel {
    return singleton(AirdropViewModel);
  }

  override init(): void {
    this.order = true;
  }

  updateOrder(): void {
    this.order = !this.order;
  }

  bezier(t: number): Point {
    return MathUtils.bezier(t, this.order ? this.bezierArray : this.bezierArray.toReversed());
  }
}
