/*
 * Turns a board into a flat list of stacks numbered from the viewer's side, which the scene draws,
 * compares and searches. `withoutChecker` supplies the in-between position while a checker is in
 * the air. The functions leave the board they are given unchanged.
 */
import type { PlayerId } from "@/runtime/rules/state";
import {
  type BackgammonBoard,
  type BarOrPoint,
  type OffOrPoint,
  type Seat,
  seatPoint,
} from "../board";
import { seatOfPlayer } from "../state";
import type { Slot } from "./layout";

/** Checkers of one seat on one place, in the viewer's numbering. */
export interface Stack {
  slot: Slot;
  seat: Seat;
  count: number;
}

export function stacksOf(board: BackgammonBoard, viewer: Seat): Stack[] {
  const { players, points, bar, borneOff } = board;
  // Index 0 holds point 1, hence `index + 1`. Empty places give no entry, which is why `countAt`
  // falls back to 0.
  const stacks: Stack[] = points.flatMap(({ owner, count }, index) =>
    owner === null
      ? []
      : [{ slot: seatPoint(viewer, index + 1), seat: seatOfPlayer(board, owner), count }],
  );
  for (const player of players) {
    const seat = seatOfPlayer(board, player);
    if (bar[player]) stacks.push({ slot: "bar", seat, count: bar[player] });
    if (borneOff[player]) stacks.push({ slot: "off", seat, count: borneOff[player] });
  }
  return stacks;
}

export function countAt(stacks: readonly Stack[], slot: Slot, seat: Seat): number {
  return stacks.find((stack) => stack.slot === slot && stack.seat === seat)?.count ?? 0;
}

/** Converts a place between board numbering and the viewer's, in either direction. */
export function viewerSlot(viewer: Seat, place: BarOrPoint | OffOrPoint): Slot {
  return typeof place === "number" ? seatPoint(viewer, place) : place;
}

/** The board without the checker that is being animated. */
export function withoutChecker(
  board: BackgammonBoard,
  player: PlayerId,
  from: BarOrPoint,
): BackgammonBoard {
  const { players, points, bar, borneOff } = board;
  if (from === "bar") {
    return { players, points, borneOff, bar: { ...bar, [player]: bar[player]! - 1 } };
  }
  const left = points.map((point, index) => {
    if (index !== from - 1) return point;
    // The last checker takes the owner with it: 3 becomes 2 with the same owner, 1 becomes an
    // unowned point. The caller must make sure that a checker of `player` stands there.
    return point.count > 1 ? { ...point, count: point.count - 1 } : { owner: null, count: 0 };
  });
  return { players, points: left, bar, borneOff };
}
