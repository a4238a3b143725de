/** A cell as the search sees it. */
export class PathNode {
  walkable = true;
  /**
   * Factor on the cost of stepping onto this cell. Below 1, the estimate in h could exceed the
   * real cost, and the way found might no longer be the cheapest.
   */
  costMultiplier = 1;
  /** Cost of the way over this cell: `g` and `h`. */
  f = 0;
  /** Cost from the start. */
  g = 0;
  /** What the rest will cost at least. */
  h = 0;
  /**
   * The cell from which the best way known so far comes; buildPath follows these links back from
   * the end.
   */
  parent: PathNode | undefined;

  constructor(readonly x: number, readonly y: number) {}
}

export class PathGrid {
  /**
   * Column first, then row.
   */
  readonly #nodes: PathNode[][];
  startNode!: PathNode;
  endNode!: PathNode;

  constructor(readonly numCols: number, readonly numRows: number) {
    this.#nodes = Array.from({ length: numCols }, (_, x) => Array.from({ length: numRows }, (__, y) => new PathNode(x, y)));
  }

  /**
   * Expects a cell inside the grid: an x outside throws, a y outside gives undefined.
   */
  getNode(x: number, y: number): PathNode {
    return this.#nodes[x][y];
  }

  setStartNode(x: number, y: number): void {
    this.startNode = this.getNode(x, y);
  }

  setEndNode(x: number, y: number): void {
    this.endNode = this.getNode(x, y);
  }

  setWalkable(x: number, y: number, flag: boolean): void {
    this.getNode(x, y).walkable = flag;
  }
}

/**
 * A shortest way over a grid, never diagonally. Of several it is always the same one: the order of neighbours and
 * the exchange sort decide, so neither may change.
 */
export class AStar {
  readonly _straightCost = 1;
  _grid!: PathGrid;
  _startNode!: PathNode;
  _endNode!: PathNode;
  _open: PathNode[] = [];
  _closed: PathNode[] = [];
  _path: PathNode[] = [];

  get path(): PathNode[] {
    return this._path;
  }

  /**
   * Start and end must be set on the grid before. Costs left in the cells by an earlier search do
   * no harm, since they are read only for cells that this search has reached. On failure path
   * keeps its earlier value, so the result tells whether it is new.
   */
  findPath(grid: PathGrid): boolean {
    this._grid = grid;
    this._open = [];
    this._closed = [];
    this._startNode = grid.startNode;
    this._endNode = grid.endNode;
    const start = this._startNode;
    start.g = 0;
    start.h = this.manhattan(start);
    start.f = start.g + start.h;
    return this.search();
  }

  manhattan({ x, y }: PathNode): number {
    return (Math.abs(x - this._endNode.x) + Math.abs(y - this._endNode.y)) * this._straightCost;
  }

  /**
   * Takes the cheapest open cell until that is the end. If start and end are the same cell, the
   * path is that one cell; an empty open list means that the end can't be reached.
   */
  search(): boolean {
    let node = this._startNode;
    while (node !== this._endNode) {
      for (const next of this.#neighbours(node)) this.#reach(next, node);
      this._closed.push(node);
      if (!this._open.length) {
        console.log('AStar >> no path found');
        return false;
      }
      sortByCost(this._open);
      node = this._open.shift()!;
    }
    this.buildPath();
    return true;
  }

  buildPath(): void {
    let node = this._endNode;
    this._path = [node];
    while (node !== this._startNode) {
      node = node.parent!;
      this._path.unshift(node);
    }
  }

  #neighbours({ x, y, walkable }: PathNode): PathNode[] {
    const { numCols, numRows } = this._grid;
    // Concerns a blocked start, since blocked neighbours are filtered out below.
    if (!walkable) return [];
    return [[x - 1, y], [x, y - 1], [x, y + 1], [x + 1, y]]
      .filter(([atX, atY]) => atX >= 0 && atX < numCols && atY >= 0 && atY < numRows)
      .map(([atX, atY]) => this._grid.getNode(atX, atY)).filter((node) => node.walkable);
  }

  #reach(node: PathNode, parent: PathNode) {
    // The cell entered sets the price: from g = 2 onto a cell with multiplier 3 gives 5.
    const g = parent.g + this._straightCost * node.costMultiplier;
    const h = this.manhattan(node);
    const f = g + h;
    const isKnown = this._open.includes(node) || this._closed.includes(node);
    // On a tie the first parent stays, which is part of what keeps the result the same.
    if (isKnown && node.f <= f) return;
    Object.assign(node, { f, g, h, parent });
    if (!isKnown) this._open.push(node);
  }
}

/**
 * Not stable: costs 5a, 5b, 3 become 3, 5b, 5a, because the 3 changes places with 5a. A built-in
 * sort would keep 5a ahead of 5b and could lead to another way.
 */
function sortByCost(nodes: PathNode[]) {
  for (let i = 0; i < nodes.length; i++) {
    for (let j = i + 1; j < nodes.length; j++) {
      if (nodes[i].f > nodes[j].f) [nodes[i], nodes[j]] = [nodes[j], nodes[i]];
    }
  }
}
