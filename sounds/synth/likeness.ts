import { spectrum } from "./measure";

const SLOT_SECONDS = 0.025;
/** Quarters of an octave, from the lowest that a phone's speaker plays. */
const BANDS = { from: 500, perOctave: 4, count: 16 };
/** Quiet parts of a sound count for more than their strength, as they do for the ear. */
const HEARING = 0.6;

/** How strong each band is in each short while: the rhythm and the colour of a sound. */
export type Pattern = readonly (readonly number[])[];

export function patternOf(samples: Float64Array, rate: number): Pattern {
  const slots = Array.from({ length: Math.ceil(samples.length / rate / SLOT_SECONDS) + 1 }, () =>
    new Array<number>(BANDS.count).fill(0),
  );
  for (const [index, slice] of spectrum(samples).entries()) {
    const slot = slots[Math.floor((index * 256) / rate / SLOT_SECONDS)];
    if (!slot) continue;
    for (const [bin, level] of slice.entries()) {
      const octaves = Math.log2((bin * rate) / 1024 / BANDS.from);
      const band = Math.floor(octaves * BANDS.perOctave);
      if (octaves >= 0 && band < BANDS.count) slot[band]! += level ** 2;
    }
  }
  return slots.map((slot) => slot.map((power) => Math.sqrt(power) ** HEARING));
}

/** From 0 for sounds that have nothing in common to 1 for the same sound, also when one comes a little later. */
export function likeness(a: Pattern, b: Pattern): number {
  const whole = Math.sqrt(shared(a, a) * shared(b, b));
  return Math.max(...[-2, -1, 0, 1, 2].map((later) => shared(a, b, later) / whole));
}

function shared(a: Pattern, b: Pattern, later = 0): number {
  let sum = 0;
  for (const [time, slot] of a.entries()) {
    const other = b[time + later];
    if (other) for (const [band, level] of slot.entries()) sum += level * other[band]!;
  }
  return sum;
}
