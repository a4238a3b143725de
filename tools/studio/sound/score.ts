/** Times in beats, keys and strengths from 0 to 127 as keyboards count them. */
export interface Note {
  at: number;
  beats: number;
  key: number;
  strength: number;
}

export interface Piece {
  /** Beats a minute, four to a bar. */
  tempo: number;
  /** Music that goes round without end. */
  round?: boolean;
  /** The chords of each section, in the order in which they are played. */
  form: Record<string, string>;
  /** Loudness of each part while it plays, in decibels, and what it plays in which section. */
  parts: Record<string, { level: number } & { [section: string]: string | Figure | number }>;
}

/**
 * Broken chords: each bar's steps name tones of the chord, counted upward from the key `from`, several at once as "02";
 * "b" is its bass.
 */
export interface Figure {
  steps: string;
  from: string;
  mark: string;
}

const BAR = 4;
const MARKS: Record<string, number> = { ppp: 28, pp: 40, p: 52, mp: 64, mf: 78, f: 94, ff: 110 };
const STEPS: Record<string, number> = { C: 0, D: 2, E: 4, F: 5, G: 7, A: 9, B: 11 };
const KINDS: Record<string, number[]> = {
  '': [0, 4, 7],
  m: [0, 3, 7],
  7: [0, 4, 7, 10],
  m7: [0, 3, 7, 10],
  sus4: [0, 5, 7],
  add9: [0, 2, 4, 7],
};

export function barsOf(piece: Piece) {
  return Object.values(piece.form).reduce((sum, chords) => sum + chords.split('|').length, 0);
}

/** All notes of a part, section after section. */
export function notesOf(piece: Piece, part: string): Note[] {
  let start = 0;
  return Object.entries(piece.form).flatMap(([section, chords]) => {
    const bars = chords.split('|');
    const plays = piece.parts[part][section];
    const place = `${part}, ${section}`;
    const notes =
      typeof plays === 'object' ? figureNotes(plays, bars)
      : typeof plays !== 'string' ? []
      : /[A-G]/.test(plays) ? melodyNotes(plays, bars.length, place)
      : strokeNotes(plays, bars.length);
    const moved = notes.map((note) => ({ ...note, at: note.at + start }));
    start += bars.length * BAR;
    return moved;
  });
}

/** "C#4" is 61. */
export function keyOf(name: string) {
  const [, letter, sign, octave] = /^([A-G])([#b]?)(-?\d)$/.exec(name) ?? [];
  if (!letter) throw new Error(`"${name}" is no note`);
  return STEPS[letter] + (sign === '#' ? 1 : sign === 'b' ? -1 : 0) + (Number(octave) + 1) * 12;
}

/**
 * Notes with their beats where it isn't one, "D5:1.5", chords "D3+A3:4", rests "-:2"; "'" shortens and "!" stresses.
 * Marks from ppp to ff hold until the next; after "<" or ">" the strength goes over to it step by step.
 */
function melodyNotes(text: string, bars: number, place: string): Note[] {
  const notes: Note[] = [];
  const marks: { from: number; strength: number; slides?: boolean }[] = [{ from: 0, strength: MARKS.mp }];
  const lines = text.split('|');
  if (lines.length !== bars) throw new Error(`${place}: ${lines.length} bars in place of ${bars}`);
  lines.forEach((line, bar) => {
    let at = 0;
    const tokens = line.trim().split(/\s+/);
    for (const token of tokens) {
      if (MARKS[token]) marks.push({ from: notes.length, strength: MARKS[token] });
      else if (token === '<' || token === '>') marks.at(-1)!.slides = true;
      else {
        const [, names, short, stress, length = '1'] = /^([^:'!]+)('?)(!?)(?::([\d.]+))?$/.exec(token) ?? [];
        if (!names) throw new Error(`${place}, bar ${bar + 1}: "${token}" is no note`);
        const beats = tokens.length === 1 && names === '-' ? BAR : Number(length);
        for (const name of names === '-' ? [] : names.split('+')) {
          notes.push({ at: bar * BAR + at, beats: short ? beats * 0.45 : beats, key: keyOf(name), strength: stress ? 14 : 0 });
        }
        at += beats;
      }
    }
    if (Math.abs(at - BAR) > 0.01) throw new Error(`${place}, bar ${bar + 1}: ${at} beats`);
  });
  notes.forEach((note, index) => {
    const now = marks.findLastIndex(({ from }) => from <= index);
    const [{ from, strength, slides }, next] = [marks[now], marks[now + 1]];
    const way = slides && next ? (index - from) / (next.from - from) : 0;
    note.strength += strength + way * ((next?.strength ?? strength) - strength);
  });
  return notes;
}

/** Strokes of a drum: sixteen steps a bar, from 1 to 9 in strength; "r" is a short roll. The bars go round. */
function strokeNotes(text: string, bars: number): Note[] {
  const lines = text.split('|').map((line) => line.replace(/\s/g, ''));
  return Array.from({ length: bars }, (_, bar) => {
    const line = lines[bar % lines.length];
    const step = BAR / line.length;
    return [...line].flatMap((stroke, index) => {
      const at = bar * BAR + index * step;
      const hit = (strength: number, late = 0) => ({ at: at + late * step, beats: step, key: 0, strength });
      if (stroke === 'r') return [0, 1, 2, 3].map((count) => hit(26 + count * 5, count / 4));
      return stroke === '.' ? [] : [hit(16 + Number(stroke) * 12)];
    });
  }).flat();
}

function figureNotes({ steps, from, mark }: Figure, bars: string[]): Note[] {
  const tokens = steps.split(/\s+/);
  const step = BAR / tokens.length;
  return bars.flatMap((bar, index) => {
    const chords = bar.trim().split(/\s+/);
    return tokens.flatMap((token, count) => {
      if (token === '-') return [];
      const tones = tonesOf(chords[Math.floor((count / tokens.length) * chords.length)], keyOf(from));
      const stress = count === 0 ? 8 : (count * step) % 1 === 0 ? 3 : -4;
      return [...token].map((tone) => ({
        at: index * BAR + count * step,
        beats: step,
        key: tone === 'b' ? tones.bass : tones.upward[Number(tone)],
        strength: MARKS[mark] + stress,
      }));
    });
  });
}

function tonesOf(chord: string, from: number) {
  const [, root, kind, bass = root] = /^([A-G][#b]?)([^/]*)(?:\/(.+))?$/.exec(chord) ?? [];
  if (!KINDS[kind]) throw new Error(`"${chord}" is no chord`);
  const first = keyOf(`${root}0`);
  const isIn = (key: number) => KINDS[kind].includes((((key - first) % 12) + 12) % 12);
  const low = keyOf(`${bass}0`);
  return {
    bass: from + ((((low - from) % 12) + 12) % 12),
    upward: Array.from({ length: 36 }, (_, index) => from + index).filter(isIn),
  };
}
