/** What a layer needs to know about the sound that it is part of. */
export interface RenderContext {
  readonly rate: number;
  /** Returns repeatable random numbers from 0 to 1. */
  readonly chance: () => number;
  /** Length of a loop in samples, 0 for other sounds. A continuous layer fills exactly this. */
  readonly period: number;
}

/** One part of a sound. `play` returns its samples, which start after `at` seconds. */
export interface Layer {
  readonly at: number;
  readonly play: (context: RenderContext) => Float64Array;
}

export type Parts = Layer | readonly Parts[];

/** A recipe for a sound, as the palette lists them. */
export interface Sound {
  readonly layers: readonly Layer[];
  /** Samples per second. Mellow sounds need fewer, which makes smaller files. */
  readonly rate: number;
  /** Length in seconds of a seamless loop. */
  readonly loop?: number;
  /** Decibels by which it is quieter than other sounds; used for music. */
  readonly quieterBy?: number;
}

/** Wood and cards have audible parts up to 10 kHz. */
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

/** Delays the parts. */
export const after = (seconds: number, ...parts: Parts[]): Layer[] =>
  flat(parts).map((layer) => ({ ...layer, at: layer.at + seconds }));

/** Multiplies the level of the parts. */
export const withLevel = (level: number, ...parts: Parts[]): Layer[] =>
  flat(parts).map((layer) => ({
    at: layer.at,
    play: (context) => layer.play(context).map((sample) => sample * level),
  }));

/** Repeats a part `count` times, one every `every` seconds. `make` gets the index. */
export const row = (count: number, every: number, make: (index: number) => Parts): Layer[] =>
  Array.from({ length: count }, (_, index) => after(index * every, make(index))).flat();

function flat(parts: Parts): Layer[] {
  return isLayer(parts) ? [parts] : parts.flatMap(flat);
}

const isLayer = (parts: Parts): parts is Layer => "play" in parts;
