import { after, mellow, row, sound } from "../synth/sound";
import { glide, rustle, strike } from "../synth/voices";

const ballHit = (pitch: number, level = 1) => [
  strike({ of: "clay", pitch, level, ring: 0.8 }),
  strike({ pitch: pitch * 0.5, level: level * 0.35, ring: 0.6 }),
];

/** A ball is kicked: two hits, as the leather gives and springs back. */
const kick = (pitch: number, level = 1) => [
  strike({ of: "skin", pitch, level: level * 0.8 }),
  strike({ pitch: pitch * 2.3, level: level * 0.7 }),
  glide({ seconds: 0.11, from: pitch * 3, to: pitch, crest: 0.05, level: level * 0.8 }),
];

const net = rustle({ seconds: 0.24, pitch: [1500, 800], crest: 0.12, level: 0.9 });

export const balls = {
  /** Leather meets the ball: one dry, soft knock. */
  cue: sound(
    strike({ pitch: 680, ring: 0.8 }),
    rustle({ seconds: 0.02, pitch: 1200, crest: 0.1, level: 0.8 }),
  ),
  breakShot: sound(
    strike({ pitch: 560 }),
    [0.035, 0.05, 0.062, 0.085, 0.11, 0.15, 0.2].map((at, n) =>
      after(at, ballHit(1150 + ((n * 97) % 260), 1 - 0.11 * n)),
    ),
  ),
  click: sound(ballHit(1500)),
  /** A hard hit: two balls collide one after the other. */
  clack: sound(ballHit(1250), after(0.035, ballHit(1750, 0.7))),
  /** The rubber first, then the wood behind it. */
  cushion: sound(
    strike({ of: "skin", pitch: 330, ring: 0.5 }),
    rustle({ seconds: 0.09, pitch: [620, 820], crest: 0.5, level: 0.9 }),
    strike({ pitch: 540, at: 0.045, level: 0.6, ring: 0.8 }),
  ),
  /** The ball drops and rolls down a wooden channel. */
  pocket: sound(
    strike({ pitch: 430 }),
    row(6, 0.055, (n) =>
      strike({ pitch: 860 - 60 * n, at: 0.09, level: 0.95 - 0.12 * n, ring: 0.8 }),
    ),
  ),

  flick: sound(
    rustle({ seconds: 0.07, pitch: [2400, 900], crest: 0.1 }),
    strike({ pitch: 520, level: 0.6, ring: 0.6 }),
  ),
  discs: sound(strike({ pitch: 900 }), strike({ of: "clay", pitch: 1350, level: 0.5 })),
  kick: sound(kick(250)),
  /** A sharp kick, then the ball hisses away. */
  hardKick: sound(
    kick(230),
    strike({ of: "clay", pitch: 980, level: 0.9 }),
    rustle({ at: 0.05, seconds: 0.3, pitch: [1700, 700], crest: 0.1, level: 0.6 }),
  ),
  /** The ball bounces off a head or a shoulder: short and hollow. */
  touch: sound(
    strike({ of: "clay", pitch: 640, ring: 1.4 }),
    strike({ of: "skin", pitch: 420, at: 0.045, level: 0.5, ring: 0.5 }),
  ),
  whiff: sound(rustle({ seconds: 0.16, pitch: [700, 1500], width: 0.8, crest: 0.5 })),
  /** Boots push off, then a rising spring. */
  jump: sound(
    strike({ pitch: 560, level: 0.7, ring: 0.7 }),
    glide({ at: 0.02, seconds: 0.13, from: 520, to: 1150, crest: 0.3, level: 0.6, reed: 0.3 }),
  ),
  grass: sound(
    strike({ of: "skin", pitch: 330, level: 0.4, ring: 0.5 }),
    rustle({ seconds: 0.11, pitch: [1900, 1000], crest: 0.1, level: 1.2 }),
  ),
  /** The ball hits the boards around the pitch, which rattle. */
  boards: sound(
    strike({ pitch: 720, ring: 1.5 }),
    after(0.05, strike({ pitch: 960, level: 0.6 })),
    after(0.085, strike({ pitch: 880, level: 0.35 })),
  ),
  post: sound(
    strike({ pitch: 840, ring: 1.4 }),
    strike({ of: "brass", pitch: 840, level: 0.6, ring: 1 }),
  ),
  net: sound(net),
  /** The net and a drum roll. It has no melody, because `win` or `lose` plays at the same time. */
  goal: mellow(
    net,
    row(9, 0.055, (n) => [
      strike({ of: "skin", pitch: 300, at: 0.12, level: n % 3 ? 0.45 : 0.9, ring: 0.7 }),
      strike({ pitch: 620, at: 0.12, level: n % 3 ? 0.35 : 0.8, ring: 0.6 }),
    ]),
  ),
  whistle: sound(
    row(6, 0.035, () => glide({ seconds: 0.05, from: 1180, to: 1240, crest: 0.4, reed: 0.08 })),
  ),
  longWhistle: sound(
    row(3, 0.035, () => glide({ seconds: 0.05, from: 1180, to: 1240, crest: 0.4, reed: 0.08 })),
    after(
      0.17,
      row(10, 0.035, (n) =>
        glide({ seconds: 0.05, from: 1200 - 8 * n, to: 1240 - 12 * n, crest: 0.4, reed: 0.08 }),
      ),
    ),
  ),
};
