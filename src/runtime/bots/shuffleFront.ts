/**
 * Moves `count` random entries to the positions from `from` on, and draws one random number for
 * each. Bots deal hidden cards and tiles with it.
 */
export function shuffleFront<T>(list: T[], count: number, random: () => number, from = 0): void {
  for (let i = from; i < from + count; i++) {
    const j = i + Math.floor(random() * (list.length - i));
    [list[i], list[j]] = [list[j]!, list[i]!];
  }
}
