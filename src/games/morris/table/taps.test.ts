/*
 * Checks what a tap on the morris board leads to: a selection, a move or a refusal with its error
 * code. Positions come from `position`, which throws if the rules refuse them, and the taps run
 * without any scene.
 */
import { expect, it } from "vitest";
import { position } from "../testPosition";
import { hintsOf, tapPoint } from "./taps";

// White's man on 0 is blocked.
const moving = position([0, 4, 10, 22], [1, 9, 13, 20]);
const placing = position([0], [2], { phase: "placing", hands: { w: 8, b: 8 } });
/**
 * White's 0, 1, 2 and Black's 12, 13, 14 are mills. Black's man on 20 stands outside, so 13 is
 * protected and gives `in_mill`.
 */
const removing = position([0, 1, 2], [12, 13, 14, 20], { phase: "removing" });

it("picks a man up, changes to another, and moves it", () => {
  expect(tapPoint(moving, null, 4)).toEqual({ selected: 4 });
  expect(tapPoint(moving, 4, 10)).toEqual({ selected: 10 });
  expect(tapPoint(moving, 4, 4)).toEqual({ selected: null });
  expect(tapPoint(moving, 4, 3).move).toEqual({ type: "move", from: 4, to: 3 });
  // Point 1 is missing from the targets because a black man stands there, and 0 is not selectable
  // because it is shut in.
  expect(hintsOf(moving, 4)).toMatchObject({ selectable: [4, 10, 22], targets: [3, 5, 7] });
});

it.each([
  ["a taken point", placing, null, 2, "point_taken"],
  ["an own man for a mill", removing, null, 0, "remove_own"],
  ["a man in a mill", removing, null, 13, "in_mill"],
  ["an empty point for a mill", removing, null, 5, "no_piece"],
  ["an empty point", moving, null, 5, "no_piece"],
  ["a man that is shut in", moving, null, 0, "no_legal_move"],
  ["a rival's man", moving, null, 13, "not_your_piece"],
  ["a point too far away", moving, 4, 8, "not_adjacent"],
  ["a taken goal", moving, 4, 1, "point_taken"],
] as const)("says why %s cannot be played", (_name, state, selected, point, code) => {
  expect(tapPoint(state, selected, point)).toEqual({ selected: null, error: `errors.${code}` });
});
