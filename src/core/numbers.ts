/** The value, kept between two bounds. */
export function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}

/** The point that lies so far on the way: 0 is `from`, 1 is `to`. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}

/** A whole number of at least 0. */
export function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0;
}

/** The value when it is such a number, else null. */
export function nonNegativeCount(value: unknown): number | null {
  return isCount(value) ? value : null;
}

const LOCAL_ZEROS = [0x06f0, 0x0660];

/** Persian and Arabic digits as Latin ones, which servers and `Number` read. */
export function foldDigits(text: string): string {
  return text.replace(/[\u06f0-\u06f9\u0660-\u0669]/g, (digit) => {
    const code = digit.charCodeAt(0);
    return String(code - LOCAL_ZEROS.find((zero) => code >= zero)!);
  });
}
