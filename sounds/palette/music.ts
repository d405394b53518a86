import { loop, type Parts, row, type Sound } from "../synth/sound";
import { noteToHertz, rustle, strike } from "../synth/voices";

/** Letters of `rhythm`: T is the middle of a hand drum, k its edge, c a clap, s a shaker. */
const drums: Record<string, Parts> = {
  T: strike({ of: "skin", pitch: 150, level: 0.9, ring: 0.9 }),
  k: strike({ of: "skin", pitch: 430, level: 0.45, ring: 0.4 }),
  c: rustle({ seconds: 0.06, pitch: 2000, width: 1, crest: 0.05, level: 0.8 }),
  s: rustle({ seconds: 0.045, pitch: 3600, crest: 0.2, level: 0.6 }),
  ".": [],
};

interface Tune {
  /** Seconds per step. */
  readonly step: number;
  /** Notes of a plucked string, one per step; "." is a rest, "|" is ignored. */
  readonly melody: string;
  /** Notes of low wooden bars, repeated. */
  readonly bass: string;
  /** One letter per step, repeated. */
  readonly rhythm: string;
}

/** Adds the note an octave higher, which phone speakers play best. */
const pluck = (note: string): Parts => [
  strike({ of: "string", pitch: note, level: 0.5 }),
  strike({ of: "string", pitch: 2 * noteToHertz(note), level: 0.3, ring: 0.7 }),
];

/** A loop of four instruments. Notes that still ring at its end continue at its start. */
function tune({ step, melody, bass, rhythm }: Tune): Sound {
  const notes = steps(melody);
  const low = steps(bass);
  const round = row(notes.length, step, (n) => [
    notes[n] === "." ? [] : pluck(notes[n]!),
    low[n % low.length] === "."
      ? []
      : strike({ of: "bar", pitch: low[n % low.length]!, level: 0.6 }),
    drums[rhythm[n % rhythm.length]!]!,
  ]);
  return { ...loop(notes.length * step, 11_025, round), quieterBy: 5 };
}

const steps = (line: string): string[] => line.split(/[\s|]+/).filter(Boolean);

export const music = {
  /** In 6/8, for a ride over the hills. */
  hills: tune({
    step: 0.19,
    melody: `d5 . e5 f#5 . a5 | b5 . a5 f#5 . . | e5 . f#5 a5 . f#5 | e5 . d5 . . . |
      b4 . d5 e5 . f#5 | a5 . f#5 e5 . . | d5 e5 f#5 e5 . b4 | d5 . . . . a4 |
      g5 . f#5 e5 . d5 | b4 . d5 g5 . . | a5 . g5 f#5 . e5 | c#5 . e5 a5 . . |
      b5 . a5 g5 . f#5 | e5 . g5 f#5 . d5 | e5 f#5 e5 c#5 . a4 | d5 . . . a5 .`,
    bass: `d4 . . a3 . . | d4 . . f#4 . . | a3 . . e4 . . | d4 . . a3 . . |
      b3 . . f#4 . . | a3 . . e4 . . | g3 . . d4 . . | d4 . . a3 . . |
      g3 . . d4 . . | g3 . . b3 . . | a3 . . e4 . . | a3 . . c#4 . . |
      g3 . . d4 . . | e4 . . b3 . . | a3 . . e4 . . | d4 . . a3 . .`,
    rhythm: "TskTks",
  }),
  /** In 4/4, for a fast road at night. */
  road: tune({
    step: 0.165,
    melody: `a4 . . c5 . d5 . e5 | . . e5 d5 . c5 . . | a4 . . c5 . d5 . e5 | g5 . e5 . d5 . . . |
      f5 . . e5 . d5 . c5 | . . d5 . e5 . . . | d5 . c5 . b4 . d5 . | a4 . . . a4 . . . |
      e5 . . g5 . a5 . g5 | . . e5 . d5 . e5 . | c5 . . e5 . g5 . e5 | d5 . . . b4 . . . |
      f5 . e5 . c5 . a4 . | c5 . d5 . f5 . . . | e5 . . g#4 . b4 . e5 | a4 . e5 . a5 . . .`,
    bass: `a3 a3 . a3 a3 . e4 . | a3 a3 . a3 a3 . e4 . | a3 a3 . a3 a3 . e4 . | a3 a3 . a3 a3 . e4 . |
      f3 f3 . f3 f3 . c4 . | g3 g3 . g3 g3 . d4 . | e3 e3 . e3 e3 . b3 . | a3 a3 . a3 a3 . e4 . |
      c4 c4 . c4 c4 . g4 . | c4 c4 . c4 c4 . g4 . | a3 a3 . a3 a3 . e4 . | g3 g3 . g3 g3 . d4 . |
      f3 f3 . f3 f3 . c4 . | d4 d4 . d4 d4 . a3 . | e3 e3 . e3 e3 . b3 . | a3 a3 . a3 a3 . e4 .`,
    rhythm: "TskskTks",
  }),
  /** With claps, for a match before a small crowd. */
  stands: tune({
    step: 0.175,
    melody: `d5 . d5 . f#5 . a5 . | . a5 b5 . a5 . f#5 . | g5 . g5 . f#5 . e5 . | . e5 f#5 . e5 . . . |
      d5 . d5 . f#5 . a5 . | . a5 b5 . d6 . b5 . | a5 . f#5 . e5 . f#5 . | d5 . . . . . . . |
      b5 . a5 . g5 . e5 . | . e5 g5 . b5 . a5 . | a5 . g5 . f#5 . d5 . | . d5 f#5 . a5 . . . |
      g5 . g5 . b5 . d6 . | . b5 a5 . f#5 . a5 . | e5 . f#5 . g5 . c#5 . | d5 . . d5 d5 . . .`,
    bass: `d4 . . d4 a3 . d4 . | d4 . . d4 a3 . d4 . | g3 . . g3 d4 . g3 . | a3 . . a3 e4 . a3 . |
      d4 . . d4 a3 . d4 . | g3 . . g3 d4 . g3 . | a3 . . a3 e4 . a3 . | d4 . . d4 a3 . d4 . |
      g3 . . g3 d4 . g3 . | e4 . . e4 b3 . e4 . | d4 . . d4 a3 . d4 . | b3 . . b3 f#4 . b3 . |
      g3 . . g3 d4 . g3 . | d4 . . d4 a3 . d4 . | a3 . . a3 e4 . a3 . | d4 . . d4 a3 . d4 .`,
    rhythm: "T.csT.cc",
  }),
};
