import { after, cancel } from '../loop.ts';
import { packedSeconds } from './mp3.ts';

/** A sound that runs, or waits until the host lets it out. */
export interface Playing {
  volume: number;
  stop(): void;
}

/** What the engine needs of a loudspeaker. */
export interface AudioOutput {
  /** Browsers let no sound out before the first touch. */
  readonly open: boolean;
  /** The player touches the page: the moment to ask for more. */
  unlock(): void;
  decode(bytes: Uint8Array): Promise<AudioData>;
  /** Plays from the start, without end for 0 times. `ended` is not called after `stop`. */
  start(sound: AudioData, times: number, ended: () => void): Playing;
}

/** A sound that can be played. */
export interface AudioData {
  readonly duration: number;
  readonly buffer?: AudioBuffer;
  /** The part of its middle that goes round when it plays without end. */
  readonly round?: number;
}

/**
 * Music has so many seconds of itself before and after what goes round. Each browser's decoder cuts off a little of an
 * MP3's ends, or puts silence there: within the edges the round can begin anywhere.
 */
export const MUSIC_EDGE = 0.048;
/** The share of both edges that lies before the round: a file's first packet is its worst. */
const BEFORE = 0.6;

class BrowserAudio implements AudioOutput {
  readonly #context = new AudioContext();

  get open() {
    return this.#context.state === 'running';
  }

  async decode(bytes: Uint8Array) {
    const packed = packedSeconds(bytes);
    const buffer = await this.#context.decodeAudioData(bytes.slice().buffer);
    const { duration } = buffer;
    return { buffer, duration, round: packed ? Math.min(duration, packed - MUSIC_EDGE * 2) : duration };
  }

  start({ buffer, duration, round = duration }: AudioData, times: number, ended: () => void): Playing {
    const gain = this.#context.createGain();
    const source = this.#context.createBufferSource();
    source.buffer = buffer!;
    source.loop = times !== 1;
    if (!times) {
      source.loopStart = (duration - round) * BEFORE;
      source.loopEnd = source.loopStart + round;
    }
    source.connect(gain).connect(this.#context.destination);
    source.onended = ended;
    source.start(0, source.loopStart);
    if (times > 1) source.stop(this.#context.currentTime + times * duration);
    return {
      get volume() {
        return gain.gain.value;
      },
      set volume(value) {
        gain.gain.value = value;
      },
      stop() {
        source.onended = null;
        source.stop();
        gain.disconnect();
      },
    };
  }

  /** A host may close the lock again while the game is hidden. */
  unlock() {
    if (!this.open) void this.#context.resume();
  }
}

/** Where there is no loudspeaker sounds take their time all the same. */
class Silence implements AudioOutput {
  get open() {
    return true;
  }

  unlock() {}

  async decode(bytes: Uint8Array) {
    const WAVE_HEADER = 44;
    const bytesPerSecond = new DataView(bytes.buffer, bytes.byteOffset, bytes.length).getUint32(28, true);
    return { duration: packedSeconds(bytes) || (bytes.length - WAVE_HEADER) / bytesPerSecond };
  }

  start(sound: AudioData, times: number, ended: () => void): Playing {
    const end = times > 0 ? after(sound.duration * times * 1000, ended) : undefined;
    return { volume: 1, stop: () => cancel(end) };
  }
}

let output: AudioOutput | undefined;

/** Made at the first touch, or when the first sound is there. */
export function audio(): AudioOutput {
  output ??= typeof AudioContext === 'undefined' ? new Silence() : new BrowserAudio();
  return output;
}

/** For the page: touches let the sound out. */
export function hearGestures() {
  for (const gesture of ['pointerdown', 'pointerup', 'touchend', 'keydown']) {
    document.addEventListener(gesture, () => audio().unlock(), true);
  }
}
