import { after, mellow, row, sound } from "../synth/sound";
import { rustle, strike } from "../synth/voices";

const knock = (pitch: number, level = 1) => [
  strike({ pitch, level }),
  strike({ of: "skin", pitch: pitch * 0.45, level: level * 0.45, ring: 0.5 }),
];

const drag = (seconds: number, level = 0.25) =>
  rustle({ seconds, pitch: [900, 1500], crest: 0.7, level });

export const board = {
  place: sound(knock(520)),
  move: sound(drag(0.07), after(0.06, knock(440))),
  step: sound(strike({ pitch: 690, ring: 0.7 })),
  capture: sound(knock(610, 0.8), after(0.075, knock(370))),
  castle: sound(knock(440, 0.85), after(0.13, knock(520))),
  remove: sound(
    knock(640, 0.7),
    rustle({ at: 0.03, seconds: 0.12, pitch: [700, 1900], level: 0.4 }),
  ),
  crown: sound(
    knock(480),
    after(0.09, knock(600, 0.8)),
    strike({ of: "brass", pitch: "a5", at: 0.17, level: 0.5 }),
  ),
  build: sound(knock(400, 0.8), after(0.09, knock(500)), after(0.16, knock(630, 0.6))),
  wall: sound(
    drag(0.05),
    after(0.045, knock(300), strike({ pitch: 760, level: 0.9 })),
    after(0.085, knock(350, 0.6), strike({ pitch: 880, level: 0.5 })),
  ),
  line: sound(drag(0.05, 0.3), strike({ pitch: 820, at: 0.04, ring: 0.8 })),
  /** A disc falls down the rack and comes to rest. */
  drop: sound(
    strike({ pitch: 880, level: 0.5, ring: 0.6 }),
    after(0.13, knock(560)),
    after(0.21, knock(590, 0.4)),
    after(0.26, knock(610, 0.2)),
  ),
  peg: sound(strike({ pitch: 760, level: 0.6, ring: 0.5 }), after(0.035, knock(560))),
  /** Four pegs are checked one after the other. */
  read: sound(row(4, 0.075, (n) => strike({ pitch: 560 + 70 * n, level: 0.7 + 0.1 * n }))),
  latch: sound(strike({ pitch: 980, level: 0.6, ring: 0.6 }), after(0.05, knock(390))),
  refuse: sound(
    strike({ of: "skin", pitch: 260, level: 0.6, ring: 0.7 }),
    strike({ pitch: 640 }),
    after(
      0.11,
      strike({ of: "skin", pitch: 205, level: 0.6, ring: 0.7 }),
      strike({ pitch: 530, ring: 1.2 }),
    ),
  ),
  /** A heavy floor is set on the tower. */
  land: sound(
    strike({ of: "skin", pitch: 270, level: 0.6, ring: 0.9 }),
    strike({ pitch: 560, ring: 1.3 }),
    after(0.05, strike({ pitch: 760, level: 0.5 })),
  ),
  release: sound(
    strike({ pitch: 900, level: 0.8, ring: 0.6 }),
    rustle({ at: 0.02, seconds: 0.16, pitch: [1400, 600], level: 0.4 }),
  ),
  /** Wood creaks under load, slower and slower. */
  creak: sound(
    Array.from({ length: 17 }, (_, n) =>
      strike({
        pitch: 520 - 9 * n,
        at: 0.012 * n + 0.00085 * n * n,
        level: 0.35 + 0.6 * Math.sin((Math.PI * n) / 16),
        ring: 0.45,
      }),
    ),
  ),
  collapse: mellow(
    Array.from({ length: 15 }, (_, n) =>
      strike({
        pitch: 300 + ((n * 173) % 340),
        at: 0.052 * n + 0.013 * (n % 3),
        level: 1 - 0.05 * n,
      }),
    ),
    rustle({ seconds: 0.7, pitch: [700, 350], crest: 0.15, level: 0.5 }),
  ),
  switch: sound(
    strike({ pitch: 620, level: 0.7 }),
    after(0.07, knock(340, 0.8)),
    strike({ of: "brass", pitch: 930, at: 0.07, level: 0.4, ring: 0.5 }),
  ),
};
