import { type Filter, lowCut } from "./filter";
import { loudness, peakOf } from "./measure";
import type { Sound } from "./sound";

/** Highest sample value: -3 dB. */
export const CEILING = 10 ** (-3 / 20);
/** Decibels. All sounds are equally loud, so that tables can balance them by volume. */
const LOUDNESS = -18;

export const wantedLoudness = ({ quieterBy = 0 }: Sound): number => LOUDNESS - quieterBy;

const BASS_EDGE_HZ = 150;
const FADE_SECONDS = 0.025;
/**
 * The end of a sound is cut where it stays below this share of the peak: inaudible, but it would
 * cost bytes.
 */
const SILENCE = 0.01;

/** Renders a recipe to samples: filtered, levelled, and without a click at either end. */
export function render(sound: Sound): Float64Array {
  const raw = mix(sound);
  const clean = sound.loop ? cleanedLoop(raw, sound.rate) : cleaned(raw, sound.rate);
  return levelled(clean, sound.rate, wantedLoudness(sound));
}

function mix({ layers, rate, loop }: Sound): Float64Array {
  const period = Math.round((loop ?? 0) * rate);
  const chance = seededRandom();
  const played = layers.map(({ at, play }) => ({
    start: Math.round(at * rate),
    samples: play({ rate, chance, period }),
  }));
  const length = period || Math.max(...played.map(({ start, samples }) => start + samples.length));
  const mixed = new Float64Array(length);
  for (const { start, samples } of played) {
    // What rings past the end of a loop continues at its start.
    samples.forEach((sample, i) => {
      mixed[(start + i) % length]! += sample;
    });
  }
  return mixed;
}

function cleaned(samples: Float64Array, rate: number): Float64Array {
  const clean = samples.map(lowCut(rate, BASS_EDGE_HZ));
  const floor = peakOf(clean) * SILENCE;
  const fade = Math.round(FADE_SECONDS * rate);
  const end = clean.findLastIndex((sample) => Math.abs(sample) > floor) + 1;
  return clean
    .subarray(0, end)
    .map((sample, i) => sample * Math.sin((Math.PI / 2) * Math.min(1, (end - 1 - i) / fade)) ** 2);
}

function cleanedLoop(samples: Float64Array, rate: number): Float64Array {
  const filter: Filter = lowCut(rate, BASS_EDGE_HZ);
  samples.forEach((sample) => {
    filter(sample);
  });
  return samples.map(filter);
}

/** Scales the samples to the wanted loudness. Peaks that would pass the ceiling are rounded off. */
function levelled(samples: Float64Array, rate: number, wanted: number): Float64Array {
  let gain = 1 / peakOf(samples);
  let result = samples;
  for (let attempt = 0; attempt < 6; attempt++) {
    result = samples.map((sample) => softClipped(sample * gain));
    gain *= 10 ** ((wanted - loudness(result, rate)) / 20);
  }
  return result;
}

const KNEE = 0.6 * CEILING;

function softClipped(sample: number): number {
  const size = Math.abs(sample);
  if (size <= KNEE) return sample;
  const room = CEILING - KNEE;
  return Math.sign(sample) * (KNEE + room * Math.tanh((size - KNEE) / room));
}

/** A seeded random generator, so that unchanged sounds give identical files in every build. */
function seededRandom(): () => number {
  let state = 0x2545f491;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
