import { band } from "./filter";
import { type Material, materials } from "./materials";
import type { Layer, RenderContext } from "./sound";

/** Number of decay times until a sound has fallen to a thousandth. */
const HEARD_DECAYS = 6.9;

export interface Strike {
  readonly of?: keyof typeof materials;
  /** Pitch of the lowest resonance, in Hz or as a note such as "d5". */
  readonly pitch: number | string;
  readonly at?: number;
  readonly level?: number;
  /** Factor on the material's own decay times. */
  readonly ring?: number;
}

export function strike({ of = "wood", pitch, at = 0, level = 1, ring = 1 }: Strike): Layer {
  const { modes, touch, onset }: Material = materials[of];
  const [touchLevel, touchPitch, touchDecay] = touch;
  const hertz = typeof pitch === "number" ? pitch : noteToHertz(pitch);
  return {
    at,
    play: ({ rate, chance }) => {
      const longest = Math.max(touchDecay, ...modes.map(([, , decay]) => decay * ring));
      const samples = new Float64Array(Math.ceil((longest / 1000) * HEARD_DECAYS * rate));
      for (const [ratio, strength, decay] of modes) {
        if (hertz * ratio > rate * 0.45) continue;
        const turn = (2 * Math.PI * hertz * ratio) / rate;
        const fall = Math.exp(-1000 / (decay * ring * rate));
        let force = strength * level;
        for (let i = 0; i < samples.length && force > 1e-5; i++, force *= fall) {
          samples[i]! += force * Math.sin(turn * i);
        }
      }
      const puff = band(rate, 1.4);
      const fall = Math.exp(-1000 / (touchDecay * rate));
      let force = touchLevel * level * 2;
      for (let i = 0; i < samples.length && force > 1e-5; i++, force *= fall) {
        samples[i]! += puff((chance() * 2 - 1) * force, touchPitch);
      }
      const rise = Math.max(1, Math.round((onset / 1000) * rate));
      for (let i = 0; i < rise; i++) samples[i]! *= i / rise;
      return samples;
    },
  };
}

export interface Rustle {
  readonly at?: number;
  readonly seconds: number;
  /** The centre of the noise in Hz, or its start and end. */
  readonly pitch: number | readonly [from: number, to: number];
  /** 0.3 sounds like a whistle, 2 is broad. */
  readonly width?: number;
  /** The loudest moment, from 0 (start) to 1 (end). */
  readonly crest?: number;
  readonly level?: number;
}

/** Noise that swells and fades: cards, cloth, air, water, sand. */
export function rustle({
  at = 0,
  seconds,
  pitch,
  width = 1.2,
  crest = 0.2,
  level = 1,
}: Rustle): Layer {
  const [from, to] = typeof pitch === "number" ? [pitch, pitch] : pitch;
  return {
    at,
    play: ({ rate, chance }) => {
      const pass = band(rate, width);
      return new Float64Array(Math.ceil(seconds * rate)).map((_, i, { length }) => {
        const done = i / length;
        return pass(
          (chance() * 2 - 1) * level * 3 * swell(done, crest),
          from * (to / from) ** done,
        );
      });
    },
  };
}

export interface Glide {
  readonly at?: number;
  readonly seconds: number;
  readonly from: number;
  readonly to: number;
  readonly crest?: number;
  readonly level?: number;
  /** Level of the second and third harmonic. */
  readonly reed?: number;
}

/** A tone that rises or falls: a drop, a bubble, a slide, a wooden whistle. */
export function glide({
  at = 0,
  seconds,
  from,
  to,
  crest = 0.15,
  level = 1,
  reed = 0.15,
}: Glide): Layer {
  return {
    at,
    play: ({ rate }) => {
      let turn = 0;
      return new Float64Array(Math.ceil(seconds * rate)).map((_, i, { length }) => {
        const done = i / length;
        turn += (2 * Math.PI * from * (to / from) ** done) / rate;
        const tone = Math.sin(turn) + reed * Math.sin(2 * turn) + reed * 0.6 * Math.sin(3 * turn);
        return tone * level * swell(done, crest);
      });
    },
  };
}

/**
 * Continuous noise for loops, such as wind or tyres. It swells `sways` times per loop by `depth`.
 * Several numbers without a common factor make irregular gusts.
 */
export function noiseLoop({
  pitch,
  width = 1,
  level = 1,
  sways = 1,
  depth = 0.3,
}: {
  pitch: number;
  width?: number;
  level?: number;
  sways?: number | readonly number[];
  depth?: number;
}): Layer {
  return {
    at: 0,
    play: ({ rate, chance, period }: RenderContext) => {
      const noise = new Float64Array(period).map(() => chance() * 2 - 1);
      const rhythms = [sways].flat();
      const pass = band(rate, width);
      const filtered = () =>
        noise.map((sample, i) => {
          const sway = rhythms.reduce(
            (sum, times, n) => sum + Math.sin(2 * Math.PI * ((times * i) / period + n * 0.37)),
            0,
          );
          return pass(sample * level * 3, pitch * (1 + depth * sway)) * (1 + depth * sway);
        });
      // The first pass only fills the filter, so that the end of the loop runs on into its start.
      filtered();
      return filtered();
    },
  };
}

function swell(done: number, crest: number): number {
  return done < crest
    ? Math.sin((Math.PI / 2) * (done / crest)) ** 2
    : (1 - (done - crest) / (1 - crest)) ** 2;
}

const STEPS = { c: -9, d: -7, e: -5, f: -4, g: -2, a: 0, b: 2 } as const;

/** Converts a note to Hz: "a4" is 440. A sharp is written "f#5", a flat "bb4". */
export function noteToHertz(note: string): number {
  const [, letter, sign, octave] = /^([a-g])([#b]?)(\d)$/.exec(note) ?? [];
  if (!letter) throw new Error(`${note} is no note`);
  const shift = sign === "#" ? 1 : sign === "b" ? -1 : 0;
  const steps = STEPS[letter as keyof typeof STEPS] + shift + 12 * (Number(octave) - 4);
  return 440 * 2 ** (steps / 12);
}
