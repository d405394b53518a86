import { type Filter, lowCut } from "./filter";
import { loudness, peakOf } from "./measure";
import type { Sound } from "./sound";

/** No sample is stronger than this: -3 dB. */
export const CEILING = 10 ** (-3 / 20);
/** Every sound is as loud as the others, so that tables can balance them by their volumes. */
const LOUDNESS = -18;

/** How loud the finished sound is. */
export const wantedLoudness = ({ behind = 0 }: Sound): number => LOUDNESS - behind;

const BASS_EDGE_HZ = 150;
const FADE_SECONDS = 0.025;
/** What follows below this part of the peak is cut off: nobody hears it, everybody loads it. */
const SILENCE = 0.01;

/** The finished samples of a recipe: clean, equally loud, without a click at either end. */
export function render(sound: Sound): Float64Array {
  const raw = mix(sound);
  const clean = sound.loop ? cleanedLoop(raw, sound.rate) : cleaned(raw, sound.rate);
  return levelled(clean, sound.rate, wantedLoudness(sound));
}

function mix({ layers, rate, loop }: Sound): Float64Array {
  const period = Math.round((loop ?? 0) * rate);
  const chance = dice();
  const played = layers.map(({ at, play }) => ({
    start: Math.round(at * rate),
    samples: play({ rate, chance, period }),
  }));
  const length = period || Math.max(...played.map(({ start, samples }) => start + samples.length));
  const mixed = new Float64Array(length);
  for (const { start, samples } of played) {
    // What rings past the end of a loop is heard at its beginning.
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

/** As loud as asked for; peaks that would pass the ceiling are rounded off. */
function levelled(samples: Float64Array, rate: number, wanted: number): Float64Array {
  let gain = 1 / peakOf(samples);
  let result = samples;
  for (let attempt = 0; attempt < 6; attempt++) {
    result = samples.map((sample) => rounded(sample * gain));
    gain *= 10 ** ((wanted - loudness(result, rate)) / 20);
  }
  return result;
}

const KNEE = 0.6 * CEILING;

function rounded(sample: number): number {
  const size = Math.abs(sample);
  if (size <= KNEE) return sample;
  const room = CEILING - KNEE;
  return Math.sign(sample) * (KNEE + room * Math.tanh((size - KNEE) / room));
}

/** The same numbers each time, so that a build without changes gives the same files. */
function dice(): () => number {
  let state = 0x2545f491;
  return () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
}
