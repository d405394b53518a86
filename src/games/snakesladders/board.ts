import type { PlayerId } from "@/runtime/rules/state";

/** Moves a pawn that lands on `from` to `to`. */
export interface Link {
  from: number;
  to: number;
}

export type LinkKind = "ladder" | "snake";

export const FINAL_SQUARE = 100;
/** This roll earns another one. */
export const EXTRA_ROLL = 6;

const links = (...pairs: readonly (readonly [from: number, to: number])[]): readonly Link[] =>
  pairs.map(([from, to]) => ({ from, to }));

/** From bottom to top. */
export const LADDERS = links([3, 22], [8, 30], [20, 41], [28, 55], [58, 77], [72, 91]);
/** From head to tail. */
export const SNAKES = links([17, 5], [39, 18], [54, 34], [62, 44], [87, 66], [98, 79]);

/** Returns the ladder or snake that starts on this square. None of them leads to another one. */
export function linkFrom(square: number): (Link & { kind: LinkKind }) | null {
  const ladder = LADDERS.find(({ from }) => from === square);
  if (ladder) return { ...ladder, kind: "ladder" };
  const snake = SNAKES.find(({ from }) => from === square);
  return snake ? { ...snake, kind: "snake" } : null;
}

interface Race {
  players: readonly PlayerId[];
  positions: Readonly<Record<PlayerId, number>>;
}

/** Returns all other players, leading ones first; ties keep the seat order. */
export function byPosition({ players, positions }: Race, player: PlayerId): PlayerId[] {
  return players
    .filter((rival) => rival !== player)
    .sort((one, other) => positions[other]! - positions[one]!);
}
