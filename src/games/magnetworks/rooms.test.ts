/*
 * Plays the authored rooms through the real move rules and checks that their stored solutions,
 * sizes and hints agree with those rules. Solutions are strings of letters that `movesOf` turns
 * into moves, which are then applied one after another from a fresh puzzle. The route and hint
 * tests start from the same fresh puzzles.
 */
import { expect, it } from "vitest";
import { DIRECTIONS } from "@/runtime/grid/directions";
import { planWorkshopRoute, workshopHint } from "./hint";
import {
  applyWorkshopMove,
  freshPuzzle,
  isRoomSolved,
  pullDirections,
  puzzleStars,
  type WorkshopMove,
} from "./puzzle";
import { parseWorkshopRoom, type WorkshopRoom } from "./room";
import { TUTORIAL_ROOM, WORKSHOP_ROOMS } from "./rooms";
import { fewestMoves } from "./testSearch";

/** Width, height and number of crates of each room. */
const SIZES = [
  "561",
  "561",
  "561",
  "561",
  "662",
  "661",
  "561",
  "661",
  "661",
  "662",
  "662",
  "662",
  "672",
  "672",
  "672",
  "672",
  "772",
  "772",
  "772",
  "773",
  "773",
  "773",
  "773",
  "773",
  "783",
  "783",
  "783",
  "784",
  "784",
  "784",
  "784",
  "784",
  "784",
  "785",
  "785",
  "785",
];

/**
 * A letter's position here is its index in `DIRECTIONS`, so the two orders must agree.
 */
const LETTERS = "URDL";
const movesOf = (way: string): WorkshopMove[] =>
  [...way].map((letter) => ({
    direction: DIRECTIONS[LETTERS.indexOf(letter.toUpperCase())]!,
    pull: letter !== letter.toUpperCase(),
  }));

it.each([TUTORIAL_ROOM, ...WORKSHOP_ROOMS])("room $id can be won with three stars", (room) => {
  let puzzle = freshPuzzle(room);
  for (const move of movesOf(room.solution)) {
    // A solution may not win before its last letter.
    expect(isRoomSolved(room, puzzle)).toBe(false);
    const next = applyWorkshopMove(room, puzzle, move);
    // An impossible move returns the same object, so comparing identity is enough to notice a
    // blocked letter.
    expect(next).not.toBe(puzzle);
    puzzle = next;
  }
  expect([isRoomSolved(room, puzzle), puzzleStars(puzzle)]).toEqual([true, 3]);
});

it("the rooms have the promised sizes, and no two are equal", () => {
  const sizes = WORKSHOP_ROOMS.map(
    ({ width, height, crates }) => `${width}${height}${crates.length}`,
  );
  expect(sizes).toEqual(SIZES);
  // The inner set removes repeats of a symmetrical room with itself. A repeat that is left in
  // `looks` therefore means that two different rooms match, perhaps mirrored.
  const looks = WORKSHOP_ROOMS.flatMap((room) => [
    ...new Set([look(room), look(room, true), look(room, false, true), look(room, true, true)]),
  ]);
  expect(new Set(looks).size).toBe(looks.length);
});

function look(room: WorkshopRoom, isFlipped = false, isUpsideDown = false): string {
  const { width, height } = room;
  const place = (cell: number) => {
    const [x, y] = [cell % width, Math.floor(cell / width)];
    // With width 5, cell 6 is column 1 of row 1, and flipping it gives 1 * 5 + 3 = 8.
    return (isUpsideDown ? height - 1 - y : y) * width + (isFlipped ? width - 1 - x : x);
  };
  const { walls, crates, docks, parts, robot } = room;
  // Mirroring changes the order of the cells, so they are sorted again before being compared as
  // text.
  const lists = [walls, crates, docks, parts, [robot]].map((list) =>
    list.map(place).sort((one, other) => one - other),
  );
  return `${width}/${lists.join("/")}`;
}

it("the seventh room is the first that needs the magnet", () => {
  const withoutMagnet = WORKSHOP_ROOMS.slice(0, 7).map((room) => /^[A-Z]+$/.test(room.solution));
  expect(withoutMagnet).toEqual([true, true, true, true, true, true, false]);
  // Walking up takes the robot from cell 12 to 7, with the crate at 6 on its left, so the only
  // possible pull is to the right.
  expect(
    pullDirections(
      TUTORIAL_ROOM,
      applyWorkshopMove(TUTORIAL_ROOM, freshPuzzle(TUTORIAL_ROOM), movesOf("U")[0]!),
    ),
  ).toEqual(["right"]);
});

it.each(WORKSHOP_ROOMS)("finds a route through room $id that doesn't collect all parts", (room) => {
  const way = planWorkshopRoute(room, freshPuzzle(room), 20_000);
  // A failed search returns a string, which has to be ruled out before the cast below.
  expect(way).toBeInstanceOf(Array);
  const end = (way as WorkshopMove[]).reduce(
    (puzzle, move) => applyWorkshopMove(room, puzzle, move),
    freshPuzzle(room),
  );
  expect([isRoomSolved(room, end), puzzleStars(end) < 3]).toEqual([true, true]);
});

/** The search takes seconds with five crates. Rooms with more than three were checked by hand. */
const FEW = WORKSHOP_ROOMS.filter(({ crates }) => crates.length <= 3);

it.each(FEW)("room $id needs the required number of moves", (room) => {
  const shortest = fewestMoves(room, { parts: true, magnet: true })!;
  // Indexed by chapter: room 13 is in chapter 1 and needs at least 20 moves. Room 1 is exempt from
  // the minimum of 8.
  const least = [room.id === 1 ? 0 : 8, 20, 30][room.chapter]!;
  expect(shortest).toBeGreaterThanOrEqual(least);
  const withoutMagnet = fewestMoves(room, { parts: false, magnet: false });
  if (room.id <= 6) expect(withoutMagnet).not.toBeNull();
  if (room.id === 7) expect(withoutMagnet).toBeNull();
});

it("distinguishes an unsolvable position from one that is too large to search", () => {
  const walledIn = parseWorkshopRoom(
    99,
    ["######", "#@$#.#", "####o#", "####o#", "####o#", "######"],
    "",
  );
  // The robot is shut in with a crate it can't push, so the search runs out of positions.
  expect(workshopHint(walledIn, freshPuzzle(walledIn))).toEqual({ kind: "stuck" });
  const room = WORKSHOP_ROOMS[35]!;
  // Ten known positions reach the limit long before the search can be exhausted.
  expect(workshopHint(room, freshPuzzle(room), 10)).toEqual({ kind: "unknown" });
});

it("the hint names the first crate and its dock", () => {
  const room = WORKSHOP_ROOMS[0]!;
  const hint = workshopHint(room, freshPuzzle(room));
  expect(hint).toMatchObject({ kind: "route", crate: 12, dock: 18 });
});
