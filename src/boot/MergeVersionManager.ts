import { warn } from '../engine/host.ts';
import { random } from '../engine/loop.ts';
import { bring, readJson } from '../engine/resources/files.ts';
import type { VersionController } from '../engine/resources/resources.ts';
import { MainData } from './MainData.ts';

/** Folders hold folders and files; a file's text changes with its content. */
interface VersionTree { [name: string]: string | VersionTree }

const ROOT = 'resource/';

/** Gives every resource an address that changes with its content, so that caches never serve an old one. */
export class MergeVersionManager implements VersionController {
  versionData: VersionTree = {};
  /** File name to what replaces the address from "resource" on. */
  overlayData: Record<string, string> = {};

  constructor(readonly defaultVersion: string) {}

  async init(): Promise<void> {
    await Promise.all([this.loadVersionData(), this.loadOverlayData()]);
  }

  async loadVersionData(): Promise<void> {
    const { resURL = '', version } = MainData.gameCfg;
    this.versionData = await this.#fetchTable(`${resURL}${ROOT}version.json?t=${version}`);
  }

  /** Whether the server has other files by now than those that the table names. */
  async hasOtherFiles(): Promise<boolean> {
    const { resURL = '', version } = MainData.gameCfg;
    const reply = await fetch(`${resURL}${ROOT}version.json?t=${version}`, { cache: 'no-cache' });
    const known = Object.keys(this.versionData).length > 0;
    return reply.ok && known && JSON.stringify(await reply.json()) !== JSON.stringify(this.versionData);
  }

  async loadOverlayData(): Promise<void> {
    const { resURL = '', repRes = '' } = MainData.gameCfg;
    const overlay = repRes.trim();
    if (!overlay) return;
    this.overlayData = await this.#fetchTable(`${resURL}overlay/${overlay}/${overlay}.json?t=${random()}`);
  }

  getVirtualUrl(url: string): string {
    // the base address may hold the word too
    const { resURL = '' } = MainData.gameCfg;
    const base = url.startsWith(resURL) ? resURL.length : 0;
    const start = Math.max(base, url.indexOf('resource', base));
    const path = url.slice(start);
    const file = path.split('?', 1)[0];
    const name = file.slice(file.lastIndexOf('/') + 1);
    if (Object.hasOwn(this.overlayData, name)) return url.slice(0, start) + this.overlayData[name];
    return `${url}${url.includes('?') ? '&' : '?'}t=${this.#versionOf(file)}`;
  }

  #versionOf(file: string) {
    let node: string | VersionTree | undefined = this.versionData;
    for (const part of file.slice(ROOT.length).split('/')) {
      node = typeof node === 'object' && Object.hasOwn(node, part) ? node[part] : undefined;
    }
    return typeof node === 'string' ? node : this.defaultVersion;
  }

  /** An empty table when it can't be had: the client starts without it. */
  #fetchTable(address: string) {
    return bring(address, readJson).catch((error) => {
      warn(String(error));
      return {};
    });
  }
}
