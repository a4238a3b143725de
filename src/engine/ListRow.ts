import { Component } from './Component.ts';

/** Base of the rows that a list makes. */
export declare class ListRow<T = any> extends Component {
  data: T;
  itemIndex: number;
  selected: boolean;
  protected dataChanged(): void;
}
