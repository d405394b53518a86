/*
 * Plays the rules from the first placement to the end, and checks refusals, hidden ships and which
 * states can be read back. The states fresh, oneFleet and battle build on each other and are
 * shared by the tests, so applying a move must leave the state it starts from unchanged. Moves are
 * made by whoever has the turn, which means that the order of a list decides who makes each one.
 */
import { describe, expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove, PlayerId } from "@/runtime/rules/state";
import type { Heading } from "./board";
import rules, { type FleetState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });

/** Ships 0 to 4 are horizontal, each in its own row, starting at the first column. */
const ROWS = [0, 1, 2, 3, 4];
/**
 * Ship and direction are unknown so that the refusals can also pass wrong values, such as the text
 * 0 as a ship.
 */
const deploy = (ship: unknown, row: number, col = 0, dir: unknown = "h"): GameMove => ({
  type: "deploy",
  ship,
  row,
  col,
  dir,
});
const fire = (row: number, col: number): GameMove => ({ type: "fire", row, col });

function play(state: FleetState, ...moves: GameMove[]): FleetState {
  // The turn is null once a game has ended, so no further move may follow the last one.
  return moves.reduce((now, move) => rules.applyMove(now, now.turn!, move, random), state);
}

const fresh = rules.initialState([1, 2], {}, random);
/**
 * Read from the state, so the tests hold whichever player begins.
 */
const opener = fresh.turn!;
const second: PlayerId = opener === 1 ? 2 : 1;
const fleet = ROWS.map((row) => deploy(row, row));
const oneFleet = play(fresh, ...fleet);
/**
 * The same five moves now place the other fleet, because the turn has passed on.
 */
const battle = play(oneFleet, ...fleet);

it("players place their fleets one after the other, and the first one fires first", () => {
  // moveSeq counts each placement and shot, while moveNumber goes up only when the turn passes: 1
  // and 0 here, 5 and 1 after one fleet, 10 and 2 after both.
  expect(play(fresh, deploy(0, 0))).toMatchObject({ turn: opener, moveSeq: 1, moveNumber: 0 });
  expect(oneFleet).toMatchObject({ phase: "deploy", turn: second, moveSeq: 5, moveNumber: 1 });
  expect(battle).toMatchObject({ phase: "fire", turn: opener, moveSeq: 10, moveNumber: 2 });
  expect(battle).toMatchObject({ deployed: { 1: 5, 2: 5 }, afloat: { 1: 5, 2: 5 } });
});

it("a hit gives another shot, a miss ends the turn", () => {
  const hit = play(battle, fire(3, 0));
  expect(hit).toMatchObject({ turn: opener, moveNumber: 2, lastShot: { hit: true, sunk: null } });
  const sunk = play(hit, fire(3, 1));
  // The sunk ship has the id 3 and the length 2, and the shot reports 2.
  expect(sunk).toMatchObject({ turn: opener, lastShot: { sunk: 2 }, scores: { [opener]: 1 } });
  // Only afloat goes down. The number of placed ships stays.
  expect(sunk).toMatchObject({ afloat: { [second]: 4 }, deployed: { [second]: 5 } });
  expect(sunk.wrecks[second]).toMatchObject([{ id: 3, row: 3 }]);
  expect(play(sunk, fire(7, 7))).toMatchObject({ turn: second, moveNumber: 3, moveSeq: 13 });
});

it("ends with the last ship, or when a player resigns", () => {
  // Lists the 14 ship cells (4 + 3 + 3 + 2 + 2). As each hit gives another shot, the opener fires
  // all of them in one turn.
  const cells = ROWS.flatMap((row) =>
    [0, 1, 2, 3].slice(0, [4, 3, 3, 2, 2][row]).map((col) => [row, col]),
  );
  const ended = play(battle, ...cells.map(([row, col]) => fire(row!, col!)));
  expect(ended).toMatchObject({
    phase: "finished",
    winner: opener,
    endReason: "fleet",
    turn: null,
  });
  expect(rules.checkResult(ended).rankings).toEqual([opener, second]);
  expect(rules.readState(ended)).toEqual(ended);
  // The second player resigns during the opener's turn. This is allowed and doesn't count in
  // moveSeq.
  const resigned = rules.applyMove(fresh, second, { type: "resign" }, random);
  expect(resigned).toMatchObject({ winner: opener, endReason: "resign", moveSeq: 0 });
});

describe("refusals", () => {
  // Ship 0 now covers columns 0 to 3 of row 0, so ship 1 laid downward from column 3 overlaps it.
  const placed = play(fresh, deploy(0, 0));
  // Each case must fail for the named reason. Row 8 with a bad direction reports the row, so the
  // position is checked first. A ship of length 4 from column 5 would reach column 8, one beyond
  // the edge.
  it.each<[string, FleetState, GameMove]>([
    ["wrong_ship", fresh, deploy(1, 0)],
    ["wrong_ship", fresh, deploy("0", 0)],
    ["out_of_bounds", fresh, deploy(0, 8, 0, "x")],
    ["bad_direction", fresh, deploy(0, 0, 0, "x")],
    ["off_the_board", fresh, deploy(0, 0, 5)],
    ["off_the_board", fresh, deploy(0, 5, 0, "v")],
    ["overlap", placed, deploy(1, 0, 3, "v")],
    ["wrong_phase", fresh, fire(0, 0)],
    ["wrong_phase", battle, deploy(0, 0)],
    ["already_fired", play(battle, fire(0, 0)), fire(0, 0)],
    ["unknown_move", battle, { type: "dive" }],
  ])("%s", (code, state, move) => {
    // The check alone and the move itself must both refuse.
    expect(() => rules.validateMove(state, state.turn!, move)).toThrow(`fleetduel.errors.${code}`);
    expect(() => rules.applyMove(state, state.turn!, move, random)).toThrow(code);
  });

  it("ships can touch each other and the edge", () => {
    expect(play(placed, deploy(1, 1, 0)).deployed[opener]).toBe(2);
    expect(play(placed, deploy(1, 0, 4)).deployed[opener]).toBe(2);
    // Covers rows 4 to 7 of the last column, right up to the corner.
    expect(play(fresh, deploy(0, 4, 7, "v")).deployed[opener]).toBe(1);
  });
});

describe("secrets", () => {
  /** The same battle, except for a ship of the second player that hasn't been hit. */
  const elsewhere = (row: number, dir: Heading) =>
    play(oneFleet, ...fleet.slice(0, 4), deploy(4, row, 6, dir));
  const games = [battle, elsewhere(4, "h"), elsewhere(5, "v")];
  // No shot touches any of the three places of ship 4. The third one sinks ship 3, the fourth
  // misses, the fifth is the second player's miss, and the last is the opener's again.
  const shots = [fire(0, 0), fire(3, 0), fire(3, 1), fire(7, 0), fire(7, 7), fire(0, 1)];

  it("aren't contained in the views of rival, bot or spectator", () => {
    // Compares the views before the first shot and after each one, since a leak could show at just
    // one stage.
    for (let count = 0; count <= shots.length; count++) {
      const now = games.map((game) => play(game, ...shots.slice(0, count)));
      const [first, ...others] = now.map((state) => [
        rules.forPlayer!(state, opener),
        rules.forPublic!(state),
        rules.legalActions(state, opener),
      ]);
      for (const other of others) expect(other).toEqual(first);
      // The owner still sees the hidden ships: five at first, and four once the third shot has
      // sunk one.
      expect(rules.forPlayer!(now[1]!, second).secret[second]).toHaveLength(count < 3 ? 5 : 4);
    }
  });

  it("are revealed for a sunk ship", () => {
    const sunk = play(battle, fire(3, 0), fire(3, 1));
    expect(rules.forPublic!(sunk)).toMatchObject({ secret: {}, wrecks: { [second]: [{ id: 3 }] } });
  });
});

it("accepts all states of a game, but no view and no position without a legal move", () => {
  const shot = play(battle, fire(0, 0), fire(7, 7));
  // Both counts are worked out again from the rest of the state, so empty ones do no harm.
  expect(rules.readState({ ...shot, afloat: {}, deployed: {} })).toEqual(shot);
  // Marks all of row 1 as missed, although ship 1 lies there.
  const grid = shot.grid[second]!.map((cells, row) =>
    cells.map((mark) => (row === 1 ? "miss" : mark)),
  );
  // Each entry spoils one thing: a view lacks the rival's ships, the opener has none left to
  // place, the marks contradict the fleet, a third player appears, or the ship lengths differ.
  for (const damaged of [
    rules.forPlayer!(shot, 1),
    { ...oneFleet, turn: opener },
    { ...shot, grid: { ...shot.grid, [second]: grid } },
    { ...shot, secret: { ...shot.secret, 3: [] } },
    { ...shot, fleet: [5, 4, 3, 3, 2] },
  ]) {
    expect(rules.readState(damaged)).toBeNull();
  }
});
