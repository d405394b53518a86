/*
 * Checks how taps and drops turn a selection into a complete checkers move, a partial chain or an
 * error key. Small drawn positions supply the legal moves, and squares are written by name, so
 * each expected path reads as a list such as "c3,e5,g7". One position has a forced chain and
 * another a fork, which separates landings added automatically from those the player must choose.
 */
import { expect, it } from "vitest";
import type { Spot } from "@/runtime/grid/spots";
import { squareName } from "../board";
import { position } from "../testPosition";
import { dropPiece, nextHops, type Selection, type Step, tapSquare } from "./selection";

/**
 * Row 0 is the top of the board, so "c3" becomes row 5, column 2.
 */
const at = (name: string): Spot => ({
  row: 8 - Number(name[1]),
  col: "abcdefgh".indexOf(name[0]!),
});
/**
 * Gives undefined when the step holds no complete move, so a chain that stopped early can't match
 * an expected path.
 */
const way = (step: Step) => step.move && [step.move.from, ...step.move.path].map(squareName).join();
const from = (name: string): Selection => ({ from: at(name), chain: [] });

/** From c3 over d4, then a choice of d6 or f6. */
const FORK = position(".w...... ........ ...w.w.. ........ ...w.... ..r..... ........ r.....r.");
/** From b2 over c3 and e5, without a choice. */
const CHAIN = position(".......w ........ ........ ....w... ........ ..w..... .r...... ......r.");

it("plays a whole chain if there is only one way", () => {
  expect(way(tapSquare(CHAIN, from("b2"), at("d4")))).toBe("b2,d4,f6");
});

it("lets the player choose where a chain continues, and keeps it when another square is tapped", () => {
  const { selection, move } = tapSquare(FORK, from("c3"), at("e5"));
  expect(move).toBeUndefined();
  expect(nextHops(FORK, selection).map(squareName)).toEqual(["c7", "g7"]);
  // The red piece on a1 can't be selected either: once a landing is chosen, the same selection
  // comes back with an error.
  const elsewhere = tapSquare(FORK, selection, at("a1"));
  expect(elsewhere).toEqual({ selection, error: "errors.incomplete_capture" });
  expect(way(tapSquare(FORK, selection, at("g7")))).toBe("c3,e5,g7");
});

it("accepts a piece that is dropped on a later landing square", () => {
  // The only way to g7 leads over e5, so the skipped landing is filled in.
  expect(way(dropPiece(FORK, from("c3"), at("g7")))).toBe("c3,e5,g7");
  expect(way(dropPiece(CHAIN, from("b2"), at("f6")))).toBe("b2,d4,f6");
  // A drop on a square that no candidate move reaches returns the selection without an error key,
  // unlike a tap.
  const selection = from("c3");
  expect(dropPiece(FORK, selection, at("b4"))).toEqual({ selection });
});

it("puts a piece back, or explains why a square can't be used", () => {
  const opening = position("........ w....... ........ ........ ........ ..r.r... .r......");
  expect(tapSquare(opening, from("c3"), at("c3"))).toEqual({ selection: null });
  expect(tapSquare(opening, from("c3"), at("e3"))).toEqual({ selection: from("e3") });
  // Without a selection, the error depends on what stands on the tapped square.
  const errorOf = (state: typeof opening, name: string, selection: Selection | null = null) =>
    tapSquare(state, selection, at(name)).error;
  expect(errorOf(opening, "a5")).toBe("errors.no_piece");
  expect(errorOf(opening, "a7")).toBe("errors.not_your_piece");
  expect(errorOf(opening, "e5", from("c3"))).toBe("errors.illegal_move");
  // The man on g1 could only step, but a capture is mandatory.
  expect(errorOf(CHAIN, "g1")).toBe("errors.illegal_move");
});
