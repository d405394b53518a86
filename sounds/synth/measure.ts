import { earWeighting, lowCut } from "./filter";

/** The ear judges the loudness of short sounds over about this time. */
const FAST_SECONDS = 0.125;
const WINDOW = 1024;

export const decibels = (level: number): number => 20 * Math.log10(Math.max(level, 1e-9));

export const peakOf = (samples: Float64Array): number =>
  samples.reduce((most, sample) => Math.max(most, Math.abs(sample)), 0);

/**
 * The loudness of the loudest eighth of a second, in decibels below full scale, weighted by `earWeighting`.
 */
export function loudness(samples: Float64Array, rate: number): number {
  const span = Math.round(FAST_SECONDS * rate);
  const weigh = earWeighting(rate);
  const power = samples.map((sample) => weigh(sample) ** 2);
  let sum = 0;
  let most = 0;
  power.forEach((value, i) => {
    sum += value - (i >= span ? power[i - span]! : 0);
    most = Math.max(most, sum);
  });
  return 10 * Math.log10(Math.max(most / span, 1e-12));
}

/** Phone speakers play little below this. */
const PHONE_EDGE_HZ = 500;

/** The sound as a phone speaker plays it. */
export function onPhone(samples: Float64Array, rate: number): Float64Array {
  const [first, second] = [lowCut(rate, PHONE_EDGE_HZ), lowCut(rate, PHONE_EDGE_HZ)];
  return samples.map((sample) => second(first(sample)));
}

/** The average frequency, weighted by level. It stays below about 2 kHz for warm sounds. */
export function centroid(samples: Float64Array, rate: number): number {
  let weight = 0;
  let total = 0;
  for (const slice of spectrum(samples)) {
    slice.forEach((level, bin) => {
      weight += level * level * ((bin * rate) / WINDOW);
      total += level * level;
    });
  }
  return weight / Math.max(total, 1e-12);
}

/** Levels per frequency, one slice for each quarter window. Bin n stands for n × rate / 1024 Hz. */
export function spectrum(samples: Float64Array): Float64Array[] {
  const slices: Float64Array[] = [];
  for (let start = -WINDOW / 2; start < samples.length; start += WINDOW / 4) {
    const real = new Float64Array(WINDOW);
    const imaginary = new Float64Array(WINDOW);
    for (let i = 0; i < WINDOW; i++) {
      const hann = 0.5 - 0.5 * Math.cos((2 * Math.PI * i) / WINDOW);
      real[i] = (samples[start + i] ?? 0) * hann;
    }
    transform(real, imaginary);
    slices.push(
      Float64Array.from({ length: WINDOW / 2 }, (_, bin) =>
        Math.hypot(real[bin]!, imaginary[bin]!),
      ),
    );
  }
  return slices;
}

/** Fast Fourier transform in place. */
function transform(real: Float64Array, imaginary: Float64Array): void {
  const size = real.length;
  for (let i = 1, j = 0; i < size; i++) {
    let bit = size >> 1;
    for (; j & bit; bit >>= 1) j ^= bit;
    j ^= bit;
    if (i < j) {
      [real[i], real[j]] = [real[j]!, real[i]!];
      [imaginary[i], imaginary[j]] = [imaginary[j]!, imaginary[i]!];
    }
  }
  for (let length = 2; length <= size; length *= 2) {
    const half = length / 2;
    for (let k = 0; k < half; k++) {
      const cos = Math.cos((-2 * Math.PI * k) / length);
      const sin = Math.sin((-2 * Math.PI * k) / length);
      for (let start = k; start < size; start += length) {
        const other = start + half;
        const re = real[other]! * cos - imaginary[other]! * sin;
        const im = real[other]! * sin + imaginary[other]! * cos;
        real[other] = real[start]! - re;
        imaginary[other] = imaginary[start]! - im;
        real[start]! += re;
        imaginary[start]! += im;
      }
    }
  }
}
