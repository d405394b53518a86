/** Filters a signal sample by sample; it keeps state between calls. */
export type Filter = (sample: number) => number;

/**
 * A band-pass filter. `middle` (Hz) may change from sample to sample, so that noise can rise or
 * fall. `width` is small for a whistle and 2 or more for a broad rustle.
 */
export function band(rate: number, width: number): (sample: number, middle: number) => number {
  const stages = [resonator(rate, width), resonator(rate, width)];
  return (sample, middle) => stages.reduce((heard, stage) => stage(heard, middle), sample);
}

function resonator(rate: number, width: number) {
  let first = 0;
  let second = 0;
  return (sample: number, middle: number) => {
    const g = Math.tan((Math.PI * Math.min(middle, rate * 0.45)) / rate);
    const through = (first + g * (sample - second)) / (1 + g * (g + width));
    const low = second + g * through;
    first = 2 * through - first;
    second = 2 * low - second;
    return through * width;
  };
}

/**
 * A high-pass filter: removes bass that phones can't play but that would count as loudness, and any
 * constant offset.
 */
export function lowCut(rate: number, edge: number): Filter {
  return biquad(rate, edge, Math.SQRT1_2, (cos) => [(1 + cos) / 2, -(1 + cos), (1 + cos) / 2]);
}

/** Weights frequencies as the ear does: less below 100 Hz, a little more above 1.5 kHz. */
export function earWeighting(rate: number): Filter {
  const bass = lowCut(rate, 38);
  const head = shelf(rate, 1682, 4);
  return (sample) => head(bass(sample));
}

function shelf(rate: number, edge: number, decibels: number): Filter {
  const gain = 10 ** (decibels / 40);
  const angle = (2 * Math.PI * edge) / rate;
  const cos = Math.cos(angle);
  const slope = Math.sin(angle) * Math.SQRT1_2 * 2 * Math.sqrt(gain);
  return direct(
    [
      gain * (gain + 1 + (gain - 1) * cos + slope),
      -2 * gain * (gain - 1 + (gain + 1) * cos),
      gain * (gain + 1 + (gain - 1) * cos - slope),
    ],
    [
      gain + 1 - (gain - 1) * cos + slope,
      2 * (gain - 1 - (gain + 1) * cos),
      gain + 1 - (gain - 1) * cos - slope,
    ],
  );
}

type Three = [number, number, number];

function biquad(rate: number, edge: number, q: number, forward: (cos: number) => Three): Filter {
  const angle = (2 * Math.PI * edge) / rate;
  const cos = Math.cos(angle);
  const alpha = Math.sin(angle) / (2 * q);
  return direct(forward(cos), [1 + alpha, -2 * cos, 1 - alpha]);
}

function direct([b0, b1, b2]: Three, [a0, a1, a2]: Three): Filter {
  let x1 = 0;
  let x2 = 0;
  let y1 = 0;
  let y2 = 0;
  return (x) => {
    const y = (b0 * x + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2) / a0;
    x2 = x1;
    x1 = x;
    y2 = y1;
    y1 = y;
    return y;
  };
}
