import { after, loop, mellow, row, sound, withLevel } from "../synth/sound";
import { glide, noiseLoop, rustle, strike } from "../synth/voices";

const splash = [
  rustle({ seconds: 0.26, pitch: [2400, 1100], width: 1.4, crest: 0.12 }),
  row(3, 0.07, (n) =>
    glide({ at: 0.07, seconds: 0.07, from: 420 + 90 * n, to: 800 + 120 * n, level: 0.5 }),
  ),
].flat();

const thud = [
  strike({ of: "skin", pitch: 150, ring: 1.3 }),
  strike({ of: "skin", pitch: 360, level: 0.75 }),
  rustle({ seconds: 0.22, pitch: [900, 300], crest: 0.04, level: 1.1 }),
];

const rush = (from: number, to: number, seconds = 0.25) =>
  rustle({ seconds, pitch: [from, to], width: 0.9, crest: 0.45 });

const pop = (pitch: number) => [
  rustle({ seconds: 0.05, pitch: 1500, width: 1.8, crest: 0.02, level: 1.2 }),
  strike({ of: "skin", pitch, ring: 0.7 }),
];

/** One turn of an engine: muffled knocks, each a little different. */
const engine = (strokes: number, seconds: number, pitch: number) =>
  row(strokes, seconds / strokes, (n) => [
    strike({
      of: "skin",
      pitch: pitch * (1 + 0.04 * (n % 3)),
      level: n % 4 === 0 ? 1 : 0.75,
      ring: 0.45,
    }),
    // Higher tones, because small speakers don't play the low ones.
    strike({ pitch: pitch * 3.1, level: 0.7, ring: 0.6 }),
    strike({ pitch: pitch * 4.7, level: 0.35, ring: 0.5 }),
  ]);

export const world = {
  explosion: sound(thud, after(0.06, withLevel(0.5, thud))),
  /** Far away, over water. */
  gun: sound(
    strike({ of: "skin", pitch: 260, level: 0.8, ring: 0.7 }),
    rustle({ seconds: 0.42, pitch: [1300, 420], crest: 0.04 }),
    rustle({ at: 0.2, seconds: 0.3, pitch: [700, 380], crest: 0.2, level: 0.5 }),
  ),
  splash: sound(splash),
  /** Iron rings and planks splinter. */
  shipHit: sound(
    strike({ of: "brass", pitch: 620, ring: 0.8 }),
    strike({ of: "skin", pitch: 330, level: 0.6 }),
    row(5, 0.042, (n) =>
      strike({ pitch: 1250 - ((n * 290) % 520), at: 0.03, level: 1 - 0.16 * n, ring: 0.8 }),
    ),
  ),
  shipSunk: sound(
    withLevel(0.9, thud),
    row(5, 0.085, (n) =>
      glide({ at: 0.2, seconds: 0.09, from: 430 - 45 * n, to: 640 - 60 * n, level: 0.55 }),
    ),
  ),
  deploy: sound(
    strike({ pitch: 560 }),
    strike({ pitch: 780, at: 0.06, level: 0.6 }),
    after(0.1, withLevel(0.3, splash)),
  ),
  dig: sound(
    rustle({ seconds: 0.06, pitch: [1200, 700], crest: 0.1, level: 0.8 }),
    strike({ pitch: 540, at: 0.012, level: 0.8, ring: 0.7 }),
  ),
  flag: sound(
    rustle({ seconds: 0.08, pitch: [1200, 1900], level: 0.35 }),
    strike({ pitch: 460, at: 0.05 }),
  ),
  reveal: sound(
    rush(600, 1500, 0.16),
    strike({ of: "skin", pitch: 230, at: 0.13 }),
    strike({ pitch: 420, at: 0.13, level: 0.7 }),
  ),

  air: mellow(rush(700, 1300, 0.45)),
  heart: mellow(
    row(2, 0.13, (n) => [
      strike({ of: "skin", pitch: 270 - 40 * n, level: 0.6 - 0.1 * n, ring: 0.8 }),
      strike({ pitch: 620 - 90 * n, level: 0.9 - 0.2 * n, ring: 1.2 }),
    ]),
  ),
  pin: mellow(
    strike({ of: "bar", pitch: "a4", ring: 0.45 }),
    strike({ pitch: 880, level: 0.9, ring: 0.9 }),
  ),
  burst: sound(
    pop(260),
    rustle({ at: 0.02, seconds: 0.22, pitch: [1600, 500], crest: 0.05, level: 0.7 }),
  ),
  balloon: sound(
    pop(560),
    glide({ at: 0.015, seconds: 0.07, from: 900, to: 1900, crest: 0.1, level: 0.6 }),
  ),

  ladder: mellow(row(6, 0.055, (n) => strike({ pitch: 440 * 2 ** (n / 6), ring: 1.5 }))),
  snake: mellow(
    glide({ seconds: 0.5, from: 760, to: 210, level: 0.8 }),
    rustle({ seconds: 0.45, pitch: [2200, 900], crest: 0.2, level: 0.25 }),
  ),
  bite: sound(
    strike({ pitch: 700, ring: 0.6 }),
    rustle({ at: 0.01, seconds: 0.05, pitch: [1900, 1200], level: 0.7 }),
  ),

  robotStep: sound(
    strike({ pitch: 660, ring: 0.6 }),
    strike({ of: "skin", pitch: 280, at: 0.03, level: 0.7, ring: 0.5 }),
  ),
  /** A crate scrapes over planks and bumps into the next thing. */
  push: sound(
    rustle({ seconds: 0.17, pitch: [620, 860], crest: 0.5, level: 1.2 }),
    strike({ pitch: 540, at: 0.15, level: 0.9 }),
  ),
  /** A magnet snaps on, then a winch turns. */
  pull: sound(
    strike({ of: "brass", pitch: 1080, level: 0.5, ring: 0.4 }),
    row(4, 0.055, (n) => strike({ pitch: 600 + 60 * n, at: 0.07, level: 0.7, ring: 0.5 })),
  ),
  /** Two pipes of a small steam whistle. */
  departure: mellow(
    row(2, 0.2, (n) => [
      glide({ seconds: n ? 0.34 : 0.16, from: 585, to: 587, crest: 0.2, level: 0.6 }),
      glide({ seconds: n ? 0.34 : 0.16, from: 738, to: 740, crest: 0.2, level: 0.5 }),
      rustle({ seconds: 0.12, pitch: 1300, level: 0.2 }),
    ]),
  ),

  /** Paper tears, a stick snaps. */
  torn: sound(
    rustle({ seconds: 0.09, pitch: [2200, 1300], crest: 0.1 }),
    strike({ pitch: 980, at: 0.07, level: 0.8, ring: 0.5 }),
    rustle({ at: 0.14, seconds: 0.22, pitch: [1700, 800], crest: 0.3, level: 0.6 }),
  ),
  takeOff: mellow(rush(500, 1100, 0.3)),
  turn: mellow(
    row(2, 0.1, () => rustle({ seconds: 0.11, pitch: [800, 1500], width: 0.8, crest: 0.5 })),
  ),
  /** An engine revs up: its strokes get faster and higher. */
  boost: mellow(
    Array.from({ length: 11 }, (_, n) =>
      strike({
        pitch: 520 + 45 * n,
        at: 0.05 * n - 0.0019 * n * n,
        level: 0.5 + 0.05 * n,
        ring: 0.8,
      }),
    ),
    glide({ seconds: 0.4, from: 330, to: 980, crest: 0.8, level: 0.3, reed: 0.4 }),
  ),
  /** One car passes another: a rush of air and a low wooden note. */
  overtake: mellow(
    rush(1700, 560, 0.26),
    strike({ of: "bar", pitch: "d5", at: 0.2, level: 0.6, ring: 0.5 }),
  ),
  wheelsDown: sound(
    row(2, 0.055, (n) => strike({ pitch: 640 + 90 * n, level: 0.8 - 0.2 * n, ring: 0.7 })),
    strike({ of: "skin", pitch: 250, level: 0.5, ring: 0.6 }),
    rustle({ seconds: 0.1, pitch: 1300, level: 0.8 }),
  ),
  /** The suspension hits its limit: a thump, then the frame groans. */
  heavyLanding: sound(
    strike({ of: "skin", pitch: 300 }),
    strike({ pitch: 480, level: 0.9, ring: 1.4 }),
    glide({ at: 0.05, seconds: 0.2, from: 720, to: 430, crest: 0.1, level: 0.5, reed: 0.5 }),
  ),
  /** Two trains collide: iron rings, then the wagons hit each other, slower and slower. */
  wreck: sound(
    strike({ of: "brass", pitch: 590, ring: 0.9 }),
    strike({ of: "skin", pitch: 330, level: 0.8 }),
    rustle({ seconds: 0.16, pitch: [1700, 700], crest: 0.04, level: 0.8 }),
    [0.12, 0.21, 0.33, 0.49].map((at, n) => [
      strike({ pitch: 660 - 45 * n, at, level: 0.9 - 0.15 * n, ring: 1.2 }),
      strike({ of: "brass", pitch: 830 - 60 * n, at, level: 0.3 - 0.05 * n, ring: 0.4 }),
    ]),
  ),
  crash: sound(
    thud,
    row(6, 0.055, (n) =>
      strike({ pitch: 360 + ((n * 131) % 300), at: 0.05, level: 0.9 - 0.13 * n }),
    ),
  ),
  bump: sound(
    strike({ of: "skin", pitch: 300, level: 0.6 }),
    strike({ pitch: 620, ring: 1.3 }),
    rustle({ seconds: 0.1, pitch: [1900, 900], crest: 0.05, level: 1 }),
  ),

  bikeEngine: loop(0.6, 16_000, engine(16, 0.6, 190)),
  carEngine: loop(0.5, 16_000, engine(32, 0.5, 250)),
  brake: loop(0.7, 16_000, noiseLoop({ pitch: 900, width: 0.5, sways: 7, depth: 0.12 })),
  skid: loop(0.7, 16_000, noiseLoop({ pitch: 1250, width: 0.35, sways: 5, depth: 0.1 })),
  wind: loop(4.6, 8000, noiseLoop({ pitch: 640, width: 0.8, sways: [2, 3, 5, 7], depth: 0.07 })),
};
