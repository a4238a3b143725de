import { action, observable } from 'mobx';

export const Operation = { add: 1, del: 2, cover: 3, mod: 4, 1: 'add', 2: 'del', 3: 'cover', 4: 'mod' } as const;
export type Operation = 1 | 2 | 3 | 4;

/** One record of the server, and how its updates change it. */
export class ModelBase<T extends object = any> {
  /** What a model shows before the server has sent anything. */
  static defaultValue: object | undefined;

  @observable accessor serverData: T = this.#default() as T;
  useDefault = true;

  @action updateFromServer(operation: Operation, data?: any): void {
    if (operation === Operation.cover) this.coverData(data);
    else if (operation === Operation.mod) this.modData(data);
    else this.customUpdateFromServer(data);
  }

  coverData(data?: any): void {
    const initial = this.#default();
    this.useDefault = !data && initial !== undefined;
    if (!this.useDefault) this.serverData = this.create(data);
    else this.serverData ??= initial as T;
  }

  /** Takes over the fields that are there; null is a value. */
  modData(data: any): void {
    this.serverData ??= {} as T;
    for (const [key, value] of Object.entries(data ?? {})) {
      if (value !== undefined) (this.serverData as Record<string, unknown>)[key] = value;
    }
  }

  /** Overridable. */
  customUpdateFromServer(_data: any): void {}

  /** Overridable: the server's record in the model's own form. */
  create(data: any): T {
    return data;
  }

  /** A copy: the class's own must not change with the first merge. */
  #default() {
    const { defaultValue } = this.constructor as typeof ModelBase;
    return defaultValue && structuredClone(defaultValue);
  }
}
