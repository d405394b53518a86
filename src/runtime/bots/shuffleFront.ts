/**
 * Puts so many entries by chance at the front of the list, from a position on, with one draw for each.
 * A bot deals what it cannot see with it.
 */
export function shuffleFront<T>(list: T[], count: number, random: () => number, from = 0): void {
  for (let i = from; i < from + count; i++) {
    const j = i + Math.floor(random() * (list.length - i));
    [list[i], list[j]] = [list[j]!, list[i]!];
  }
}
