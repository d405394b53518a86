import type { PlayerId } from "@/runtime/rules/state";
import { floorsOf, indexOf, moveKind, type Seat, TOP_HEIGHT, type Tower } from "./board";

interface Position {
  players: readonly PlayerId[];
  board: readonly Tower[];
  reserves: Readonly<Record<PlayerId, number>>;
}

/**
 * Returns why the block can't be placed, as the last part of an error's text key, or null if it
 * can.
 */
export function refusalOf(
  position: Position,
  player: PlayerId,
  q: unknown,
  r: unknown,
): string | null {
  const cell = indexOf(q, r);
  if (cell < 0) return "out_of_bounds";
  if (!position.reserves[player]) return "no_blocks";
  const floors = floorsOf(position);
  if (moveKind(floors, position.players.indexOf(player) as Seat, cell) !== null) return null;
  if (floors[cell] === 0) return "expansion_disconnected";
  return Math.abs(floors[cell]!) === TOP_HEIGHT ? "tower_complete" : "capture_unsupported";
}
