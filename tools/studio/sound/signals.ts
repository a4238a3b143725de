import type { Piece } from './score.ts';

/** Short phrases out of the same call as the music. */
export const signals: Record<string, Piece> = {
  win: {
    tempo: 126,
    form: { A: 'D' },
    parts: {
      trumpets: { level: -22, A: 'mf D5:.75 E5:.25 A5:2.4 -:.6' },
      horns: { level: -23, A: 'mf F#4+A4:.75 A4:.25 D4+F#4:2.4 -:.6' },
      trombones: { level: -26, A: 'mf D3+A3:.75 A3:.25 D3+A3:2.4 -:.6' },
      timpani: { level: -27, A: 'mf D3:.75 A2:.25 f D3:3' },
      snare: { level: -32, A: '5..35...........' },
      cymbal: { level: -36, A: '....5...........' },
    },
  },
  lose: {
    tempo: 92,
    form: { A: 'Dm' },
    parts: {
      horns: { level: -23, A: 'mp D4:.75 E4:.25 > A3:2.2 p -:.8' },
      violas: { level: -27, A: 'p F4:1 D4+F4:2.2 -:.8' },
      celli: { level: -25, A: 'mp D3+A3:1 > Bb2+F3:2.2 p -:.8' },
      timpani: { level: -30, A: 'p D3:1 A2:3' },
    },
  },
  prize: {
    tempo: 132,
    form: { A: 'D' },
    parts: {
      celesta: { level: -24, A: 'mf D5:.25 E5:.25 A5:.25 D6+F#5:1.25 -:2' },
      harp: { level: -23, A: 'mf D4:.25 A4:.25 D5:.25 F#4+A4+D5:1.25 -:2' },
      plucked: { level: -27, A: 'mf D3:.75 D3:1.25 -:2' },
    },
  },
};
