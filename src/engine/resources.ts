/**
 * Describes by types alone how files are loaded by key. A configuration gives each key an address
 * and a type, and gathers keys into named groups. Loading is asynchronous, by group, key or
 * address, while `get` answers at once and so has to come after a load. As `resources` is only
 * declared, this module creates no such value at run time.
 */
export type ResourceType = 'image' | 'sheet' | 'font' | 'json' | 'text' | 'bin' | 'sound';
export interface ResourceConfig {
  groups: Record<string, string[]>;
  resources: Record<string, { url: string; type: ResourceType }>;
}
/** A sheet: pictures by key in one file, which lies beside this one. */
export interface SheetFile { file: string; frames: Record<string, [number, number, number, number]> }
export interface VersionController { init(): Promise<unknown>; getVirtualUrl(url: string): string }
export interface LoadReporter { onProgress?(loaded: number, total: number): void }

export declare const resources: {
  versions: VersionController | undefined;
  maxLoads: number;
  crossOrigin: string | undefined;
  loadConfig(file: string, root: string): Promise<void>;
  loadGroup(name: string, reporter?: LoadReporter, priority?: number): Promise<void>;
  createGroup(name: string, keys: readonly string[]): void;
  groupKeys(name: string): string[];
  addResource(name: string, type: ResourceType, url: string): void;
  get(key: string): any;
  load(key: string): Promise<any>;
  loadUrl(url: string, type: ResourceType): Promise<any>;
  resolve(name: string): string | undefined;
  destroy(key: string): boolean;
};
