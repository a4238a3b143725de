import { audio, type AudioData, type Playing } from './audio.ts';
import { Dispatcher, EngineObject } from '../Dispatcher.ts';
import { SOUND_END } from '../events.ts';
import { after } from '../loop.ts';

/** A sound that plays. It raises `SOUND_END` when it has run out, not when it is stopped. */
export class SoundChannel extends Dispatcher {
  #playing: Playing | undefined;

  constructor(sound: AudioData, times: number) {
    super();
    const ended = () => {
      if (!this.#playing) return;
      this.#playing = undefined;
      this.dispatchEventWith(SOUND_END);
    };
    // a short sound makes no sense later, music does
    if (audio().open || times === 0) this.#playing = audio().start(sound, times, ended);
    else {
      this.#playing = { volume: 1, stop() {} };
      after(0, ended);
    }
  }

  /** From 0 to 1. */
  get volume() {
    return this.#playing?.volume ?? 0;
  }

  set volume(value: number) {
    if (this.#playing) this.#playing.volume = value;
  }

  stop() {
    this.#playing?.stop();
    this.#playing = undefined;
  }
}

/** A loaded sound. */
export class Sound extends EngineObject {
  constructor(private readonly data: AudioData) {
    super();
  }

  static async decode(bytes: Uint8Array) {
    return new Sound(await audio().decode(bytes));
  }

  /** Plays from the start; 0 times is without end. */
  play(times = 1): SoundChannel {
    return new SoundChannel(this.data, times);
  }
}
