/** The value, kept between two bounds. */
export function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}

/** The point that lies so far on the way: 0 is `from`, 1 is `to`. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}
