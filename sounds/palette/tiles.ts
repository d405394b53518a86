import { after, mellow, row, sound } from "../synth/sound";
import { rustle, strike } from "../synth/voices";

const clack = (pitch: number, level = 1) => [
  strike({ of: "clay", pitch, level }),
  strike({ pitch: pitch * 0.42, level: level * 0.5, ring: 0.7 }),
];

const slide = (seconds: number) =>
  rustle({ seconds, pitch: [1300, 2100], crest: 0.6, level: 0.35 });

/** Start of each bounce in seconds; the bounces get shorter until the dice lie still. */
const tumble = [0, 0.055, 0.1, 0.15, 0.2, 0.235, 0.275, 0.3, 0.33, 0.35];

export const tiles = {
  dice: sound(
    tumble.map((at, n) =>
      after(at, clack(1150 + ((n * 211) % 420), n === 0 ? 1 : 0.95 - 0.07 * n)),
    ),
  ),
  hold: sound(clack(1250)),
  tile: sound(clack(1050)),
  drawTile: sound(slide(0.13), after(0.1, clack(1300, 0.6))),
  slide: sound(slide(0.07), after(0.06, clack(880))),
  hit: sound(clack(1200), after(0.045, clack(760)), strike({ of: "skin", pitch: 230, at: 0.045 })),
  bearOff: sound(slide(0.09), after(0.085, clack(980, 0.8)), after(0.15, clack(1120, 0.35))),
  flip: sound(clack(1500, 0.55), after(0.055, clack(1080))),
  swap: sound(
    rustle({ seconds: 0.1, pitch: [900, 1900], crest: 0.5, level: 0.6 }),
    after(0.085, clack(1350, 0.5)),
  ),
  /** Two matching tiles, each with its own note. */
  match: mellow(
    clack(1200, 0.5),
    row(2, 0.07, (n) => strike({ of: "bar", pitch: ["a4", "d5"][n]!, ring: 0.7 })),
  ),
  merge: mellow(
    strike({ pitch: 480, level: 0.8 }),
    strike({ of: "bar", pitch: "d5", at: 0.02, ring: 0.55 }),
  ),
  shift: sound(
    rustle({ seconds: 0.11, pitch: [700, 1300], crest: 0.55, level: 0.7 }),
    strike({ pitch: 560, at: 0.085, level: 0.6, ring: 0.7 }),
  ),
};
