/** The whole numbers from 0, as many as asked for. */
export function countTo(length: number): number[] {
  return Array.from({ length }, (_, index) => index);
}
