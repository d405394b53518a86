import type { PlayerId } from "@/runtime/rules/state";

/** Where a ladder or a snake takes whoever lands on its first square. */
export interface Link {
  from: number;
  to: number;
}

export type LinkKind = "ladder" | "snake";

export const FINAL_SQUARE = 100;
/** A roll that earns another one. */
export const EXTRA_ROLL = 6;

const links = (...pairs: readonly (readonly [from: number, to: number])[]): readonly Link[] =>
  pairs.map(([from, to]) => ({ from, to }));

/** From the foot to the top. */
export const LADDERS = links([3, 22], [8, 30], [20, 41], [28, 55], [58, 77], [72, 91]);
/** From the head to the tail. */
export const SNAKES = links([17, 5], [39, 18], [54, 34], [62, 44], [87, 66], [98, 79]);

/** What begins on this square. No link leads to another one. */
export function linkFrom(square: number): (Link & { kind: LinkKind }) | null {
  const ladder = LADDERS.find(({ from }) => from === square);
  if (ladder) return { ...ladder, kind: "ladder" };
  const snake = SNAKES.find(({ from }) => from === square);
  return snake ? { ...snake, kind: "snake" } : null;
}

/** Who stands where. */
interface Race {
  players: readonly PlayerId[];
  positions: Readonly<Record<PlayerId, number>>;
}

/** Everybody else, whoever is ahead first; who is level keeps the order of the seats. */
export function byPosition({ players, positions }: Race, player: PlayerId): PlayerId[] {
  return players
    .filter((rival) => rival !== player)
    .sort((one, other) => positions[other]! - positions[one]!);
}
