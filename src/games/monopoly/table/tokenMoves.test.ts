/*
 * Checks token walks against hand-written paths, and the functions of the board layout against
 * each other. Each walk case compares two states that differ only in player 1's position and the
 * receipts.
 */
import { expect, it } from "vitest";
import type { Receipt } from "../state";
import { position } from "../testPosition";
import { BOARD_SIZE, gridCell, spaceAt, spaceRect } from "./layout";
import { tokenMoveBetween } from "./tokenMoves";

const roll = (...dice: number[]): Receipt => ({ type: "roll", player: 1, dice });
const card: Receipt = { type: "card", player: 1, deck: "news", card: 0 };
const detained: Receipt = { type: "detained", player: 1 };

// Positions wrap at 40, so a roll of 3 from 38 passes 39, 0 and 1. In the detention row without a
// walk, 5 + 8 = 13 is neither the target nor a space that sends the token there.
it.each<[string, number, number, Receipt[], number[] | null]>([
  ["walks as far as the dice say", 38, 1, [roll(1, 2)], [39, 0, 1]],
  ["reads a card before it moves on", 5, 0, [roll(1, 1), card], [6, 7]],
  ["walks to the space that sends it to detention", 27, 10, [roll(1, 2), detained], [28, 29, 30]],
  [
    "is moved to detention without a walk after the third double",
    5,
    10,
    [roll(4, 4), detained],
    [],
  ],
  ["stands still", 5, 5, [], null],
])("a token %s", (_name, from, to, receipts, walked) => {
  const before = position({ positions: { 1: from } });
  const after = position({ positions: { 1: to }, receipts });
  const move = tokenMoveBetween(before, after);
  // An empty list is truthy, so that row still expects a move, while null expects none.
  expect(move).toEqual(walked && { player: 1, walked, to });
});

it("the arrow keys reach every space, and no two share a position", () => {
  const cells = Array.from({ length: 40 }, (_, space) => {
    const { x, y, w, h } = spaceRect(space);
    const [row, col] = gridCell(space);
    expect(spaceAt({ x: x + w / 2, y: y + h / 2 })).toBe(space);
    const [across, down] = [(x + w / 2) / BOARD_SIZE, (y + h / 2) / BOARD_SIZE];
    expect([Math.floor(across * 11), Math.floor(down * 11)]).toEqual([col, row]);
    return `${row},${col}`;
  });
  expect(new Set(cells).size).toBe(40);
});
