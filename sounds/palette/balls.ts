import { after, mellow, row, sound } from "../synth/sound";
import { glide, rustle, strike } from "../synth/voices";

const ballHit = (pitch: number, level = 1) => [
  strike({ of: "clay", pitch, level, ring: 0.8 }),
  strike({ pitch: pitch * 0.5, level: level * 0.35, ring: 0.6 }),
];

/** A ball is struck: the skin gives, then springs back. */
const kick = (pitch: number, level = 1) => [
  strike({ of: "skin", pitch, level }),
  glide({ seconds: 0.11, from: pitch * 3, to: pitch, crest: 0.05, level: level * 0.8 }),
];

const net = rustle({ seconds: 0.24, pitch: [1500, 800], crest: 0.12, level: 0.9 });

/** Balls: on cloth, on grass and in the air. */
export const balls = {
  cue: sound(strike({ pitch: 470 }), strike({ of: "clay", pitch: 1250, level: 0.4 })),
  breakShot: sound(
    strike({ pitch: 560 }),
    [0.035, 0.05, 0.062, 0.085, 0.11, 0.15, 0.2].map((at, n) =>
      after(at, ballHit(1150 + ((n * 97) % 260), 1 - 0.11 * n)),
    ),
  ),
  click: sound(ballHit(1500)),
  clack: sound(ballHit(1150), strike({ pitch: 430, level: 0.5 })),
  cushion: sound(
    strike({ of: "skin", pitch: 240, ring: 0.6 }),
    rustle({ seconds: 0.06, pitch: 700, level: 0.5 }),
  ),
  pocket: sound(
    strike({ of: "skin", pitch: 250 }),
    strike({ pitch: 330, level: 0.7 }),
    row(4, 0.05, (n) =>
      strike({ pitch: 420 - 30 * n, at: 0.08, level: 0.4 - 0.08 * n, ring: 0.6 }),
    ),
  ),

  flick: sound(
    rustle({ seconds: 0.07, pitch: [2400, 900], crest: 0.1 }),
    strike({ pitch: 520, level: 0.6, ring: 0.6 }),
  ),
  discs: sound(strike({ pitch: 900 }), strike({ of: "clay", pitch: 1350, level: 0.5 })),
  kick: sound(kick(210)),
  hardKick: sound(kick(190), rustle({ at: 0.01, seconds: 0.2, pitch: [1800, 700], level: 0.6 })),
  touch: sound(kick(300, 0.8)),
  whiff: sound(rustle({ seconds: 0.16, pitch: [700, 1500], width: 0.8, crest: 0.5 })),
  jump: sound(
    glide({ seconds: 0.12, from: 300, to: 620, level: 0.5 }),
    rustle({ seconds: 0.1, pitch: [700, 1400], level: 0.3 }),
  ),
  grass: sound(
    strike({ of: "skin", pitch: 190, ring: 0.6 }),
    rustle({ seconds: 0.09, pitch: 900, level: 0.5 }),
  ),
  boards: sound(strike({ pitch: 330, ring: 1.3 }), strike({ pitch: 455, level: 0.6 })),
  post: sound(
    strike({ pitch: 560, ring: 2.4 }),
    strike({ of: "brass", pitch: 560, level: 0.35, ring: 0.7 }),
  ),
  net: sound(net),
  goal: mellow(
    net,
    row(5, 0.07, (n) =>
      strike({
        of: "bar",
        pitch: ["d5", "f#5", "a5", "a5", "d6"][n]!,
        at: 0.1,
        ring: n === 4 ? 1 : 0.5,
      }),
    ),
    row(5, 0.07, (n) =>
      strike({ of: "skin", pitch: 260, at: 0.1, level: n % 2 ? 0.3 : 0.6, ring: 0.6 }),
    ),
  ),
  /** A wooden whistle with a pea in it. */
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
