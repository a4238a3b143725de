/*
 * Forwards the game's sound calls to one player that is set from outside. SoundMgr implements the
 * same interface as that player, so callers needn't know whether one is there. Without a player a
 * call does nothing and isn't remembered.
 */
import { BaseClass } from './BaseClass.ts';

/** What really plays. */
export interface SoundPlayer {
  playBgMusic(name: string): void;
  playFightMusic(name: string): void;
  stopBgMusic(): void;
  stopFightMusic(): void;
  playEffectMusic(name: string): void;
  playClick(): void;
  pause(): void;
  resume(): void;
  restart(): void;
  destroySound(): void;
}

/** The way to the game's sounds; silent until the game has set its player. */
export class SoundMgr extends BaseClass implements SoundPlayer {
  player: SoundPlayer | undefined;

  /**
   * Takes effect from the next call on; music asked for earlier isn't started afterwards.
   */
  setPlayer(player: SoundPlayer) {
    this.player = player;
  }

  getPlayer() {
    return this.player;
  }

  playBgMusic(name: string) {
    this.player?.playBgMusic(name);
  }

  playFightMusic(name: string) {
    this.player?.playFightMusic(name);
  }

  stopBgMusic() {
    this.player?.stopBgMusic();
  }

  stopFightMusic() {
    this.player?.stopFightMusic();
  }

  playEffectMusic(name: string) {
    this.player?.playEffectMusic(name);
  }

  playClick() {
    this.player?.playClick();
  }

  pause() {
    this.player?.pause();
  }

  resume() {
    this.player?.resume();
  }

  restart() {
    this.player?.restart();
  }

  destroySound() {
    this.player?.destroySound();
  }
}
