import { mellow, type Parts } from "../synth/sound";
import { noteToHertz, rustle, strike } from "../synth/voices";

/** The lowest note that phone speakers can play. */
const LOWEST_HEARD_HZ = 520;

/**
 * A wooden bar. Low notes get a second one an octave higher, so that phone speakers play them too.
 */
const bar = (pitch: string, at = 0, ring = 1): Parts => {
  const note = { of: "bar", pitch, at, ring } as const;
  const hertz = noteToHertz(pitch);
  if (hertz > LOWEST_HEARD_HZ) return strike(note);
  return [strike(note), strike({ ...note, pitch: 2 * hertz, level: 0.9, ring: 0.85 * ring })];
};

/** Notes on wooden bars, one every `every` seconds; "." is a rest. The last one rings longest. */
function phrase(notes: string, every: number, ring = 0.7): Parts[] {
  const row = notes.split(" ");
  return row.map((pitch, n) =>
    pitch === "."
      ? []
      : [
          bar(pitch, n * every, n === row.length - 1 ? ring * 1.4 : ring),
          strike({ pitch: 460, at: n * every, level: 0.8, ring: 0.7 }),
        ],
  );
}

/** Short phrases that say how the game stands, all in one key and on the same instrument. */
export const signals = {
  win: mellow(phrase("d5 f#5 a5 . d6", 0.085)),
  lose: mellow(phrase("c5 a4 f4 . d4", 0.1)),
  tie: mellow(phrase("d5 . . d5", 0.1)),
  urgent: mellow(phrase("a5 a5 . a5 a5", 0.075, 0.25)),

  check: mellow(phrase("e5 f5", 0.08, 0.5)),
  promote: mellow(phrase("a4 d5 f#5 a5", 0.065, 0.6)),
  mill: mellow(phrase("a5 a5 d6", 0.075, 0.6)),
  pass: mellow(phrase("a4 e4", 0.12, 0.45)),
  out: mellow(phrase("a5 a5 . e5", 0.07, 0.35)),
  score: mellow(phrase("a4 d5", 0.09, 0.6)),
  bonus: mellow(phrase("d5 a5 d6", 0.075)),
  unit: mellow(phrase("d5 e5 a5", 0.06, 0.6)),
  pair: mellow(phrase("d5 a5", 0.09, 0.65)),
  hint: mellow(phrase("a5 . f#5", 0.07, 0.6)),
  round: mellow(phrase("d5 . d5 a4", 0.065, 0.6)),
  roundWin: mellow(phrase("a4 d5 f#5", 0.075, 0.6)),
  roundLose: mellow(phrase("f4 e4 d4", 0.09, 0.5)),
  roundTie: mellow(phrase("a4 . a4", 0.065, 0.5)),
  ready: mellow(phrase("d4 a4 d5", 0.09, 0.6)),
  point: mellow(phrase("a5 d6", 0.07, 0.55)),
  best: mellow(phrase("a5 d6 a5 d6 . f#6", 0.065, 0.6)),
  speed: mellow(phrase("a4 b4 d5 e5", 0.045, 0.4)),
  finish: mellow(phrase("a4 d5 . a5 . a5", 0.08, 0.6)),
  over: mellow(phrase("d5 c5 a4 . d4", 0.09, 0.6)),

  /** The game raises the pitch for each further box of a chain, so this is a single clear tone. */
  box: mellow(strike({ of: "bar", pitch: "d5", ring: 0.8 }), strike({ pitch: 587, level: 0.4 })),
  chain: mellow(phrase("f#5 a5 f#5 a5", 0.055, 0.5)),
  /** A start lamp, a gate or a link: a single note, because it repeats often. */
  lamp: mellow(bar("a4", 0, 0.7), strike({ pitch: 440, level: 0.5 })),
  gate: mellow(strike({ of: "bar", pitch: "a5", ring: 0.5 }), strike({ pitch: 880, level: 0.3 })),
  link: mellow(phrase("e5 a5", 0.05, 0.45)),
  star: mellow(strike({ of: "brass", pitch: "d6", level: 0.5 }), phrase("a5 d6", 0.05, 0.7)),
  ping: mellow(
    strike({ of: "bar", pitch: "f#5", ring: 1.3 }),
    strike({ of: "bar", pitch: "f#5", at: 0.16, level: 0.3 }),
  ),
  pickup: mellow(phrase("d5 f#5", 0.05, 0.4)),
  delivery: mellow(
    phrase("a4 d5 a5", 0.07, 0.6),
    strike({ of: "brass", pitch: "a5", at: 0.16, level: 0.3 }),
  ),
  garden: mellow(
    rustle({ seconds: 0.35, pitch: [800, 1700], width: 0.7, crest: 0.35, level: 0.35 }),
    phrase("a4 d5 e5 a5", 0.07, 0.65),
  ),
};
