export function clamp(value: number, low: number, high: number): number {
  return Math.min(high, Math.max(low, value));
}

/** Interpolates: 0 returns `from`, 1 returns `to`. */
export function lerp(from: number, to: number, share: number): number {
  return from + (to - from) * share;
}

/** Accepts whole numbers from 0 on. */
export function isCount(value: unknown): value is number {
  return Number.isSafeInteger(value) && (value as number) >= 0;
}

/** Returns the value if it is a whole number from 0 on, else null. */
export function nonNegativeCount(value: unknown): number | null {
  return isCount(value) ? value : null;
}

const LOCAL_ZEROS = [0x06f0, 0x0660];

/** Replaces Persian and Arabic digits by Latin ones, which `Number` and the server understand. */
export function foldDigits(text: string): string {
  return text.replace(/[\u06f0-\u06f9\u0660-\u0669]/g, (digit) => {
    const code = digit.charCodeAt(0);
    return String(code - LOCAL_ZEROS.find((zero) => code >= zero)!);
  });
}
