import { SOUND_END } from '../../engine/events.ts';
import { resources } from '../../engine/resources/resources.ts';
import type { Sound, SoundChannel } from '../../engine/sound/Sound.ts';

export const SoundKind = { MUSIC: 0, EFFECT: 1 } as const;

/** Volumes go in tenths; what is below the first is silence. */
export const formatVolume = (value: number | undefined) => (value && value > 0 ? Math.floor(value * 10) / 10 : 0);

/** One sound: a music that can be stopped and played again, or an effect that ends for good. */
export class H5Sound {
  _volume = 0;
  #channel: SoundChannel | undefined;
  /** The play that waits for its file. */
  #pending: { key: string } | undefined;

  /** A play count of 0 is without end. */
  constructor(public _key: string, readonly _type: 0 | 1, readonly _loop: number, volume: number) {
    this.setVolume(volume);
  }

  setVolume(value: number) {
    this._volume = formatVolume(value);
    if (this.#channel) this.#channel.volume = this._volume;
  }

  get isPlaying(): boolean {
    return this.#channel !== undefined;
  }

  /** False when it plays already. */
  playSound(): boolean {
    if (this.#channel) {
      console.warn('the sound is playing now!please stop before next play!');
      return false;
    }
    if (this.#pending?.key !== this._key) void this.#load(this._key);
    return true;
  }

  /** Also ends a play that still waits for its file. */
  stopSound() {
    this.#pending = undefined;
    if (!this.#channel) return;
    this.#channel.stop();
    this.#end();
  }

  async #load(key: string) {
    const pending = (this.#pending = { key });
    try {
      const sound = (resources.get(key) ?? (await resources.load(key))) as Sound | undefined;
      if (this.#pending !== pending) return;
      this.#pending = undefined;
      if (!sound) throw new Error(`no sound ${key}`);
      this.#play(sound);
    } catch (error) {
      if (this.#pending === pending) this.#pending = undefined;
      console.error(error);
    }
  }

  #play(sound: Sound) {
    this.#channel = sound.play(this._loop);
    this.#channel.volume = this._volume;
    this.#channel.once(SOUND_END, this.#end, this);
  }

  #end() {
    this.#channel = undefined;
    // an effect never plays again
    if (this._loop > 0) this._key = '';
  }
}
