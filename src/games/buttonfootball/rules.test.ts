/*
 * Checks the rules by playing single flicks from prepared positions and comparing the states that
 * come out. `position` sets up a disc right behind the ball, so that `UP` or `DOWN` scores at once
 * and a case only has to vary score and flick count. All tests draw from one seeded stream, so the
 * numbers a test gets depend on the draws before it.
 */
import { expect, it } from "vitest";
import { openRandomStream } from "@/runtime/random";
import type { GameMove } from "@/runtime/rules/state";
import { kickoffLayout, type Point } from "./pitch";
import rules, { type ButtonFootballState } from "./rules";

const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
const flick = (piece: number, aim: number, power: number): GameMove => ({
  type: "flick",
  piece,
  aim,
  power,
});
const NUDGE = flick(0, 0, 1);
/**
 * Aim 0 points towards smaller y, the goal that seat 0 attacks; 4096 below points the opposite
 * way.
 */
const UP = flick(4, 0, 60);
const DOWN = flick(4, 4096, 60);

/**
 * The first player's last disc is behind the ball, in front of the opponent's goal or of their own.
 */
function position(
  changes: Partial<ButtonFootballState> = {},
  ownGoal = false,
): ButtonFootballState {
  const bodies = kickoffLayout(0);
  bodies[4] = ownGoal ? [12500, 38000] : [12500, 8000];
  bodies[10] = ownGoal ? [12500, 40600] : ([12500, 5400] satisfies Point);
  // Disc 1 would stand at [11300, 39000], only 2000 from the ball although they touch at 2250, so
  // it has to make room.
  if (ownGoal) bodies[1] = [6000, 30000];
  const opened = rules.initialState([1, 2], {}, random);
  // Overwrites the random opener, so that player 1 on seat 0 is to move. `changes` come last and
  // win.
  return { ...opened, openingSeat: 0, turn: 1, kickOff: false, bodies, ...changes };
}

it("starts with the kick-off of a random side", () => {
  for (let count = 0; count < 20; count += 1) {
    const { turn, players, openingSeat, bodies, kickOff } = rules.initialState([5, 9], {}, random);
    expect([turn, kickOff]).toEqual([players[openingSeat], true]);
    expect(bodies[10]).toEqual([15000, 23000]);
    // The last disc is body 4 or 9. Its place is the same in each kick-off formation; for seat 1
    // it is turned round: 46000 - 25500 = 20500.
    const waiting = bodies[openingSeat * 5 + 4]!;
    expect(waiting).toEqual([15000, openingSeat === 0 ? 25500 : 20500]);
  }
  expect(() => rules.initialState([3, 3], {}, random)).toThrow("two different players");
});

// `flicks` is the count before the move: 49 makes this flick the 50th, which ends regular time,
// and 50 makes it the first that can score a golden goal.
it.each<[string, Partial<ButtonFootballState>, GameMove, object]>([
  ["goes on with whoever conceded", {}, UP, { score: [1, 0], turn: 2, kickOff: true }],
  ["ends with the second goal", { score: [1, 0] }, UP, { winner: 1, endReason: "goals" }],
  ["is decided by a goal when time is up", { flicks: 50 }, UP, { endReason: "golden_goal" }],
  [
    "ends at the whistle, all in their places again",
    { flicks: 49 },
    UP,
    { winner: 1, endReason: "final_whistle", kickOff: true, turn: null },
  ],
  [
    "goes on when the whistle finds both level",
    { flicks: 49, score: [0, 1] },
    UP,
    { winner: null, score: [1, 1], turn: 2 },
  ],
  ["is drawn in the end", { flicks: 69 }, NUDGE, { winner: "draw", endReason: "final_whistle" }],
])("%s", (_, changes, move, expected) => {
  const before = position(changes);
  // A deep copy, to show below that `applyMove` leaves its input untouched.
  const copy = structuredClone(before);
  const after = rules.applyMove(before, 1, move, random);
  expect(after).toMatchObject(expected);
  expect(after.lastFlick).toMatchObject({ seq: 1, seat: 0, from: copy.bodies });
  expect(before).toEqual(copy);
  // Finished matches must survive saving and loading too.
  expect(rules.readState(JSON.parse(JSON.stringify(after)))).toEqual(after);
});

it("after an own goal, the player who scored it kicks off", () => {
  const after = rules.applyMove(position({}, true), 1, DOWN, random);
  expect(after).toMatchObject({ score: [0, 1], turn: 1, kickOff: true });
  // 46000 + 750: the whole ball is over the line, although `bodies` already shows the next
  // kick-off.
  expect(after.lastFlick!.to[10]![1]).toBeGreaterThan(46750);
});

// Player 1 is on turn. The malformed moves of player 2 still give `bad_intent`, not
// `not_your_turn`.
it.each<[string, number, object]>([
  ["bad_flick", 1, { ...NUDGE, piece: 5 }],
  ["bad_intent", 1, { ...NUDGE, extra: 1 }],
  ["bad_intent", 1, { type: "flick", piece: 1, aim: 1 }],
  ["bad_intent", 2, {}],
  ["bad_intent", 2, { type: "resign", why: "tired" }],
  ["not_your_turn", 2, NUDGE],
  ["not_in_match", 3, NUDGE],
])("refuses with %s", (code, player, move) => {
  const refused = () => rules.validateMove(position(), player, move as GameMove);
  expect(refused).toThrow(`buttonfootball.errors.${code}`);
});

it("refuses impossible saves", () => {
  const played = rules.applyMove(position(), 1, NUDGE, random);
  // The unchanged state is accepted, so each null below is due to its one change.
  expect(rules.readState(played)).toEqual(played);
  const damaged: object[] = [
    { score: [3, 0] },
    { flicks: 71 },
    { phase: "finished", turn: null },
    { winner: 1 },
    { bodies: played.bodies.with(0, [60001, 0]) },
    { lastFlick: { ...played.lastFlick, to: played.bodies.slice(1) } },
    { lastFlick: { ...played.lastFlick, power: 0 } },
  ];
  for (const change of damaged) {
    expect(rules.readState({ ...played, ...change }), JSON.stringify(change)).toBeNull();
  }
});
