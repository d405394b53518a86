import { spectrum } from "./measure";

const SLOT_SECONDS = 0.025;
/** Quarter octaves, from the lowest frequency that phone speakers play. */
const BANDS = { from: 500, perOctave: 4, count: 16 };
/** Exponent that raises quiet parts of a sound, as hearing does. */
const HEARING = 0.6;

/** The level of each frequency band in each time slot. */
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

/**
 * Compares two sounds: 0 means nothing in common, 1 means equal. Small shifts in time are ignored.
 */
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
