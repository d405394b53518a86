/** What a layer needs to know of the sound it joins. */
export interface Take {
  readonly rate: number;
  /** Numbers from 0 to 1, the same ones each time the sound is made. */
  readonly chance: () => number;
  /** Length of a loop in samples; a layer that sounds all the time fills exactly this. */
  readonly period: number;
}

/** One thing that is heard in a sound: `play` makes its samples, which start `at` seconds. */
export interface Layer {
  readonly at: number;
  readonly play: (take: Take) => Float64Array;
}

export type Parts = Layer | readonly Parts[];

/** A recipe. Everything that a palette lists is one of these. */
export interface Sound {
  readonly layers: readonly Layer[];
  /** Samples a second: mellow sounds need fewer, and weigh less. */
  readonly rate: number;
  /** Seconds after which a loop begins again without a seam. */
  readonly loop?: number;
  /** Decibels by which it stays behind the other sounds, as music does. */
  readonly behind?: number;
}

/** Woods and cards are heard up to 10 kHz. */
const CRISP = 22_050;
/** Mallets, engines and wind have nothing above 7 kHz that a phone would play. */
const MELLOW = 16_000;

export const sound = (...parts: Parts[]): Sound => ({ layers: flat(parts), rate: CRISP });

export const mellow = (...parts: Parts[]): Sound => ({ layers: flat(parts), rate: MELLOW });

export const loop = (seconds: number, rate: number, ...parts: Parts[]): Sound => ({
  layers: flat(parts),
  rate,
  loop: seconds,
});

/** The same parts, later. */
export const after = (seconds: number, ...parts: Parts[]): Layer[] =>
  flat(parts).map((layer) => ({ ...layer, at: layer.at + seconds }));

/** The parts of a sound, each `level` times as strong. */
export const at = (level: number, ...parts: Parts[]): Layer[] =>
  flat(parts).map((layer) => ({
    at: layer.at,
    play: (take) => layer.play(take).map((sample) => sample * level),
  }));

/** `count` parts in a row: `make` gets the number of each, and they follow `every` seconds. */
export const row = (count: number, every: number, make: (index: number) => Parts): Layer[] =>
  Array.from({ length: count }, (_, index) => after(index * every, make(index))).flat();

function flat(parts: Parts): Layer[] {
  return isLayer(parts) ? [parts] : parts.flatMap(flat);
}

const isLayer = (parts: Parts): parts is Layer => "play" in parts;
