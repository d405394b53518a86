/*
 * Tests the referee directly, without a server, on a clock that moves when the test advances it.
 * `openMatch` records the reported actions and ends, and `act` plays random legal moves through
 * the same `move` call that players use. The first tests pin down refusals, missed turns and
 * forfeits in particular games; the last plays each game found in the folders to its end.
 */
import { expect, it } from "vitest";
import { createManualClock } from "../../src/core/manualClock";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import type { MatchEndedPayload } from "../../src/runtime/contract";
import { openRandomStream } from "../../src/runtime/random";
import type { GameRules } from "../../src/runtime/rules/gameRules";
import { actionAt, actionCount } from "../../src/runtime/rules/legalActions";
import { Refusal } from "../routeGroup";
import { createReferee, type RefereeAction } from "./referee";

const rules = import.meta.glob<GameRules>("../../src/games/*/rules.ts", { import: "default" });

/**
 * Seats get the ids 101, 102 and so on, with no bots among them. The referee is already open on
 * return, so its clocks run and `seq` has gone from 1 to 2.
 */
async function openMatch(gameId: string, seats = DEVICE_PROFILES[gameId]!.capacity.min) {
  const clock = createManualClock(1_000_000);
  const actions: RefereeAction[] = [];
  const ends: MatchEndedPayload[] = [];
  const players = Array.from({ length: seats }, (_, seat) => 101 + seat);
  const engine = await rules[`../../src/games/${gameId}/rules.ts`]!();
  const referee = createReferee({
    matchId: "1",
    engine,
    profile: DEVICE_PROFILES[gameId]!,
    players,
    bots: [],
    clock,
    onChange: (action) => actions.push(action),
    onEnded: (end) => ends.push(end),
  });
  referee.open();
  // Fixed words make the choice among legal moves repeatable. The referee still draws from a
  // stream of its own.
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  /** Plays a legal move; returns false if the player has none. */
  const act = (player: number) => {
    const domain = engine.legalActions(referee.state, player);
    // Some rules let a player act only from a certain time. Until then the player counts as having
    // no move, which tells the caller to advance the clock.
    const mayAct = (engine.actionNotBeforeMs?.(referee.state, player) ?? 0) <= clock.now();
    const count = mayAct && referee.actors.includes(player) ? actionCount(domain) : 0;
    if (count === 0) return false;
    const { seq } = referee.push(player);
    referee.move(player, { move: actionAt(domain, random.below(count)), seq });
    return true;
  };
  return { referee, clock, actions, ends, players, act };
}

/** Runs a refused call; returns the status and reason. */
function refusalOf(run: () => unknown): string {
  try {
    run();
  } catch (error) {
    // An error other than a refusal is thrown on, so that a crash in the rules fails the test
    // instead of passing as a refusal.
    if (!(error instanceof Refusal)) throw error;
    return `${error.status} ${error.body.message ?? error.body.error}`;
  }
  return "accepted";
}

it("refuses moves by strangers, out of turn or too late, and counts a repeated one once", async () => {
  const { referee, clock, players } = await openMatch("tictactoe");
  const [first, second] = [referee.state.turn!, players.find((id) => id !== referee.state.turn)!];
  const send = (player: number, seq: number, col = 0, type = "move") =>
    refusalOf(() => referee.move(player, { move: { type, row: 0, col }, seq }));
  const { seq } = referee.push(first);
  expect(send(7, seq)).toBe("403 matches.errors.forbidden");
  expect(send(second, seq)).toBe("422 tictactoe.errors.not_your_turn");
  // The player had not yet received the state in which the clock was started.
  expect(send(first, seq - 1)).toBe("accepted");
  // The same request again is answered from memory: `seq` has risen by one, not two.
  expect(send(first, seq - 1)).toBe("accepted");
  expect(referee.push(first).seq).toBe(seq + 1);
  expect(send(first, seq, 2)).toBe("409 matches.errors.stale_position");
  // Long enough for the turn and the extra second for late moves. The referee then plays for the
  // second player, so a move based on the position before that is `turn_expired`, not merely
  // stale.
  await clock.advance(31_500);
  expect(send(second, seq + 1, 1)).toBe("409 matches.errors.turn_expired");
  expect(referee.push(first).missedTurns).toEqual({ [second]: 1 });
  // A resignation is accepted even with an outdated `seq`.
  expect(send(first, 0, 0, "resign")).toBe("accepted");
  expect(send(first, referee.push(first).seq, 2)).toBe("409 matches.errors.finished");
});

it("removes a player after three missed turns, which ends a match for two", async () => {
  const { clock, ends, players, act } = await openMatch("othello");
  const [here, absent] = players as [number, number];
  for (let second = 0; second < 200 && ends.length === 0; second++) {
    act(here);
    await clock.advance(1000);
  }
  expect(ends).toEqual([
    { rankings: [here, absent], winnerId: here, reason: "timeout", left: [absent] },
  ]);
});

it("ends in a draw if both players miss their third turn at the same time", async () => {
  const { clock, ends, players } = await openMatch("rps");
  await clock.advance(120_000);
  const [one, other] = players as [number, number];
  // Nobody is left, so there is no winner, and the single tier of 2 says that both share one
  // place.
  expect(ends).toEqual([
    { rankings: [other, one], winnerId: null, tiers: [2], reason: "timeout", left: players },
  ]);
});

it("opens no cell for players who miss their time in a race, but counts the missed turns", async () => {
  const { referee, clock, actions, players } = await openMatch("minesweeper");
  await clock.advance(60_000);
  // The idle limit of 30 seconds passes twice in this minute. The first time the referee can
  // declare both players ready; the second time it has no move it may make for them, and reports a
  // timeout for each.
  expect(actions.map(({ type }) => type)).toEqual(["open", "ready", "ready", "timeout", "timeout"]);
  const counts = Object.fromEntries(players.map((player) => [player, 2]));
  expect(referee.push(null).missedTurns).toEqual(counts);
});

it("continues for the others when one of four players resigns", async () => {
  const { referee, clock, ends, players, act } = await openMatch("ludo", 4);
  const { seq } = referee.push(players[1]!);
  const answer = referee.move(players[1]!, { move: { type: "resign" }, seq });
  expect(answer).toEqual({ forfeited: true });
  // The referee itself plays the seat that was given up, so the loop leaves that player out. The
  // limit on steps stops a match that would not end.
  for (let steps = 0; steps < 5000 && ends.length === 0; steps++) {
    for (const player of players) if (player !== players[1]) act(player);
    await clock.advance(1000);
  }
  expect(ends[0]).toMatchObject({ left: [players[1]] });
  expect(ends[0]!.rankings.at(-1)).toBe(players[1]);
});

const gameIds = Object.keys(rules).map((path) => path.split("/").at(-2)!);

it.each(gameIds)("plays %s to its end and reports the result once", async (gameId) => {
  const { referee, clock, ends, players, act } = await openMatch(gameId);
  for (let steps = 0; steps < 20_000 && ends.length === 0; steps++) {
    // Time passes only when nobody can move; otherwise the next step starts again from the first
    // seat.
    if (!players.some(act)) await clock.advance(1000);
  }
  // Ten more minutes would bring out a leftover timer that reports the end a second time.
  await clock.advance(600_000);
  expect(ends).toHaveLength(1);
  // Sorting without a comparison function compares as text, which matches the order of numbers
  // here because the ids have three digits.
  expect(ends[0]!.rankings.toSorted()).toEqual(players);
  expect(referee.push(players[0]!).deadline).toBeNull();
});
