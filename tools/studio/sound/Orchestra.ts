import { readFileSync } from 'node:fs';
import type { Instrument } from './instruments.ts';
import { player, soundBankFile, type Synth } from './packages.ts';
import type { Note } from './score.ts';
import { noiseOf, RATE, seconds, type Stereo } from './wave.ts';

const BLOCK = 128;
const DRUMS = 9;
/** As keyboards number their controllers. */
const BANK = 0;
const ATTACK = 73;
/** Seconds before the first beat: who plays early needs them. */
export const LEAD = 0.15;

/** Plays notes on recorded instruments. */
export class Orchestra {
  private constructor(private readonly newSynth: () => Synth) {}

  static async open() {
    const { SoundBankLoader, SpessaSynthProcessor } = await player();
    const { buffer, byteOffset, length } = readFileSync(soundBankFile());
    const bank = SoundBankLoader.fromArrayBuffer(buffer.slice(byteOffset, byteOffset + length) as ArrayBuffer);
    return new Orchestra(() => {
      const synth = new SpessaSynthProcessor(RATE, { effectsEnabled: false, eventsEnabled: false, maxBufferSize: BLOCK });
      synth.soundBankManager.addSoundBank(bank, 'main');
      return synth;
    });
  }

  /** One part alone, without room. Nobody plays quite on the beat or twice alike, but each time it comes out the same. */
  async play(name: string, instrument: Instrument, notes: Note[], beat: number, length: number): Promise<Stereo> {
    const synth = this.newSynth();
    await synth.processorInitialized;
    const { kit, struck, program, bank = 0, early = 0, attack } = instrument;
    const channel = kit ? DRUMS : 0;
    synth.controllerChange(channel, BANK, bank);
    synth.programChange(channel, program);
    if (attack !== undefined) synth.controllerChange(channel, ATTACK, attack);

    const noise = noiseOf(name);
    const events = notes.flatMap(({ at, beats, key, strength }) => {
      const start = LEAD + at * beat - early + noise() * 0.008;
      // let go before the same key is struck again
      const end = start + beats * beat - 0.025;
      const force = Math.round(Math.max(12, Math.min(124, strength + noise() * 6)));
      return [
        { at: seconds(start), key: struck ?? key, force },
        { at: seconds(end), key: struck ?? key, force: 0 },
      ];
    });
    events.sort((a, b) => a.at - b.at || a.force - b.force);

    const sound: Stereo = [new Float32Array(length), new Float32Array(length)];
    let next = 0;
    for (let at = 0; at < length; ) {
      for (; next < events.length && events[next].at <= at; next++) {
        const { key, force } = events[next];
        if (force) synth.noteOn(channel, key, force);
        else if (!struck) synth.noteOff(channel, key);
      }
      const count = Math.min(BLOCK, length - at, (events[next]?.at ?? length) - at);
      synth.process(sound[0], sound[1], at, count);
      at += count;
    }
    if (instrument.breathes) breathe(sound, notes, beat, early);
    return sound;
  }
}

/** Long notes grow and fade. */
function breathe(sound: Stereo, notes: Note[], beat: number, early: number) {
  const shape = new Float32Array(sound[0].length).fill(0.9);
  for (const { at, beats } of notes) {
    if (beats * beat < 0.7) continue;
    const [from, to] = [seconds(LEAD + at * beat - early), seconds(LEAD + (at + beats) * beat - early)];
    for (let index = from; index < to && index < shape.length; index++) {
      const way = (index - from) / (to - from);
      shape[index] = 0.78 + 0.27 * Math.sin(Math.PI * Math.min(1, way * 0.85 + 0.12));
    }
  }
  let level = 0.9;
  shape.forEach((value, index) => {
    level += (value - level) * 0.0006;
    sound[0][index] *= level;
    sound[1][index] *= level;
  });
}
