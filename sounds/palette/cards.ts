import { after, row, sound, withLevel } from "../synth/sound";
import { rustle, strike } from "../synth/voices";

const slap = [
  rustle({ seconds: 0.045, pitch: [2600, 1500], width: 1.6, crest: 0.06 }),
  strike({ of: "skin", pitch: 260, at: 0.004, level: 0.6, ring: 0.45 }),
];

const flick = (pitch: number) =>
  rustle({ seconds: 0.05, pitch: [pitch, pitch * 1.5], width: 1.4, crest: 0.3, level: 0.7 });

export const cards = {
  card: sound(slap),
  deal: sound(row(7, 0.06, (n) => [flick(1280 + 80 * (n % 3)), after(0.03, withLevel(0.5, slap))])),
  drawCard: sound(
    rustle({ seconds: 0.12, pitch: [950, 1950], crest: 0.65, level: 0.8 }),
    after(0.11, withLevel(0.4, slap)),
  ),
  flipCard: sound(flick(1300), after(0.06, withLevel(0.85, slap))),
  /** Cards are swept together and squared up. */
  gather: sound(
    rustle({ seconds: 0.2, pitch: [1900, 900], crest: 0.5, level: 0.8 }),
    after(0.17, slap),
    after(0.24, withLevel(0.5, slap)),
  ),
  strongCard: sound(
    slap,
    row(2, 0.08, (n) =>
      strike({ of: "bar", pitch: ["a4", "d5"][n]!, at: 0.05, level: 0.7, ring: 0.6 }),
    ),
  ),
  trump: sound(
    slap,
    row(3, 0.085, (n) =>
      strike({ of: "bar", pitch: ["d5", "a4", "d5"][n]!, at: 0.05, level: 0.7, ring: 0.6 }),
    ),
  ),
  /** A paper changes hands and is stamped. */
  deed: sound(
    rustle({ seconds: 0.11, pitch: [1700, 2500], crest: 0.5, level: 0.5 }),
    after(0.14, strike({ of: "skin", pitch: 240 }), strike({ pitch: 390, level: 0.8 })),
  ),
};
