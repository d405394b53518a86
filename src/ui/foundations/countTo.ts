/** Returns `[0, 1, …, length - 1]`. */
export function countTo(length: number): number[] {
  // A length of 3 gives `[0, 1, 2]`, and 0 gives `[]`.
  return Array.from({ length }, (_, index) => index);
}
