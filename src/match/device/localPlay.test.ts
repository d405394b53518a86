// @vitest-environment happy-dom
import { afterEach, expect, it } from "vitest";
import { deviceLoaders } from "@/catalog/loaders";
import { DEVICE_PROFILES } from "@/device/profiles";
import { openRandomStream } from "@/runtime/random";
import { actionAt, actionCount } from "@/runtime/rules/legalActions";
import { publicView, viewFor } from "@/runtime/rules/views";
import { botTables } from "./botPlay";
import { localTables } from "./localPlay";
import type { SeatedKind } from "./seatedKind";
import { phasedRules, place } from "./testRules";
import { BOT_THINKS_MS, createDevice, leaveTables } from "./testTable";

afterEach(leaveTables);

/** A game with hidden hands in its profile. The rules are still those of tic-tac-toe. */
const SECRET_GAME = "haftkhabis";
/** How long players see their own move before the board is covered. */
const LOOK_MS = 500;

function kind(gameId = "tictactoe") {
  return localTables(gameId, 2, DEVICE_PROFILES[gameId]!.turnModel);
}

// Seat 1 never moves in time. A bot plays its first two missed turns, and seat 2 answers each of
// them; the third miss leaves only seat 2, which wins.
it("gives each seat its time, plays missed turns, and ends the game after the third", async () => {
  const device = createDevice();
  const { clock, board } = device;
  const session = await device.open(kind());
  const TURN_MS = 30_000;
  const start = clock.now();
  expect(session.view.get()).toMatchObject({ status: "ready", deadline: start + TURN_MS });

  for (const missed of [1, 2]) {
    await clock.advance(TURN_MS);
    expect(session.view.get()).toMatchObject({ thinking: [1], missedTurns: { 1: missed } });
    // A bot now plays for seat 1, so the board must not show a running clock.
    expect(board.states.at(-1)![1].deadline).toBeNull();
    expect(await device.play(place(2, 2))).toBe("refused");
    await clock.advance(BOT_THINKS_MS);
    expect(session.view.get()).toMatchObject({ thinking: [], turnSeat: 2 });
    // The second coordinate differs in each round, so seat 2 doesn't choose the same cell twice.
    expect(await device.play(place(0, missed))).toBe("accepted");
    expect(session.view.get().deadline).toBe(clock.now() + TURN_MS);
  }
  await clock.advance(TURN_MS);
  expect(session.view.get()).toMatchObject({
    deadline: null,
    result: { rankings: [2, 1], reason: "timeout" },
    forfeited: [],
  });
  // The board's state doesn't show a forfeit: without this event, its animations would never stop.
  const refusal = { type: "illegal_move", payload: { key: "errors.not_your_turn" } };
  // The two refusals come from the attempts to play in the loop, while the bot had the turn.
  const end = { type: "match.ended", payload: { winnerId: 2 } };
  expect(board.events).toMatchObject([refusal, refusal, end]);
});

// A turn lasts 30 seconds. After 60 seconds of sleep it is long over, and after 20 seconds the
// remaining 10 still have to pass.
it.each([
  ["ends as soon as it wakes", 60_000, 0],
  ["doesn't get longer", 20_000, 10_000],
])("a turn in which the device slept %s", async (_, sleptMs, leftMs) => {
  const { clock, open } = createDevice();
  const session = await open(kind());
  // Time passes, but timers stand still.
  const { now } = clock;
  // Only the reading of the clock jumps ahead; the timers still count from before the sleep. The
  // event below tells the page that the device is awake again.
  clock.now = () => now() + sleptMs;
  document.dispatchEvent(new Event("visibilitychange"));
  if (leftMs > 0) await clock.advance(leftMs);
  expect(session.view.get()).toMatchObject({ thinking: [1], missedTurns: { 1: 1 } });
});

// With three players, a forfeit leaves two who can go on, so the result must stay null.
it("shows who has forfeited while the others play on, also after a reload", async () => {
  const gameId = "snakesladders";
  const { default: rules } = await deviceLoaders[gameId]!();
  const { turnModel, turnSeconds } = DEVICE_PROFILES[gameId]!;
  const device = createDevice({ rules, gameId });
  const open = () => device.open(localTables(gameId, 3, turnModel), { gameId });
  const session = await open();
  const first = session.view.get().turnSeat;
  const forfeited = () => session.view.get().forfeited;
  // The bots' thinking time delays each following deadline, so a step of one turn length doesn't
  // always contain a missed turn. The limit leaves room for that, and stops the loop if nobody
  // ever forfeits.
  for (let turn = 0; turn < 30 && forfeited().length === 0; turn++) {
    await device.clock.advance(turnSeconds * 1000);
  }
  expect(session.view.get()).toMatchObject({ forfeited: [first], result: null });
  session.leave();
  // The loop stops as soon as the forfeit is shown, possibly before a bot has finished the missed
  // turn. The forfeit must be saved by then.
  expect((await open()).view.get().forfeited).toEqual([first]);
});

it("covers the board until the next player takes the device, also after a reload", async () => {
  const device = createDevice({ gameId: SECRET_GAME });
  const { clock, board } = device;
  let session = await device.open(kind(SECRET_GAME), { gameId: SECRET_GAME });
  // Whoever opens a new table already holds the device, so the first turn starts without a cover.
  expect(session.view.get().handoff).toBeNull();
  // While the board is busy, the time to look at the move doesn't start. It runs in full only
  // after the board has come to rest.
  board.busy = true;
  await device.play(place(0, 0));
  await clock.advance(LOOK_MS);
  expect(session.view.get().handoff).toBeNull();
  board.rest();
  await clock.advance(LOOK_MS);
  const delivered = board.states.length;
  expect(session.view.get().handoff?.seat).toBe(2);
  // No turn clock runs under the cover: even after ten minutes, nothing new reaches the board and
  // nobody has missed a turn.
  await clock.advance(600_000);
  expect(board.states).toHaveLength(delivered);
  expect(await device.play(place(1, 1))).toBe("refused");

  session.leave();
  session = await device.open(kind(SECRET_GAME), { gameId: SECRET_GAME });
  // After a reload there is no earlier picture to keep on screen, so the cover comes at once and
  // the page holds no state at all.
  expect(session.view.get()).toMatchObject({ status: "ready", state: null, handoff: { seat: 2 } });
  // The turn clock starts only here, with the full time, however long it took to pass on the
  // device.
  session.view.get().handoff?.taken();
  const seconds = DEVICE_PROFILES[SECRET_GAME]!.turnSeconds;
  expect(session.view.get()).toMatchObject({
    handoff: null,
    deadline: clock.now() + seconds * 1000,
  });
  expect(await device.play(place(1, 1))).toBe("accepted");
});

/*
 * A thousand games: GAMES=1000 npx vitest run --project unit localPlay
 */
const GAMES = Number(process.env.GAMES ?? 1);
/**
 * Ends games that would go on too long. Taking over the device uses up a round of the loop too.
 */
const MAX_TURNS = 500;

// Plays random games and checks after each step that the board holds either the public view or the
// view of the one seat on turn.
it.each(["haftkhabis", "chaharbarg", "dominoes"])(
  "shows the board of %s one hand at a time, and none while the device is passed on",
  async (gameId) => {
    const { default: rules } = await deviceLoaders[gameId]!();
    const turnMs = DEVICE_PROFILES[gameId]!.turnSeconds * 1000;
    let covers = 0;
    for (let seed = 1; seed <= GAMES; seed++) {
      // The test's own choices come from a separate stream, so they don't use up the random
      // numbers of the table.
      const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [seed, 5, 6, 7] });
      const device = createDevice({ rules, gameId, words: [seed, 2, 3, 4] });
      const { clock, board } = device;
      const session = await device.open(kind(gameId), { gameId });
      for (let turn = 0; turn < MAX_TURNS && !session.view.get().result; turn++) {
        const [shown] = board.states.at(-1)!;
        await clock.advance(LOOK_MS);
        const { handoff, state } = session.view.get();
        // The state was read before the pause, so this also proves that covering the board
        // delivers nothing new.
        expect(state).toEqual(shown);
        if (handoff) {
          covers += 1;
          // Taking the public view again changes nothing, which means that no hand was left in the
          // state.
          expect(shown).toEqual(publicView(rules, shown));
          handoff.taken();
          continue;
        }
        expect(shown).toEqual(viewFor(rules, shown, shown.turn!));
        const actions = rules.legalActions(shown, shown.turn!);
        // About one turn in eight is missed. The additional 20 seconds give the bot time to play
        // it.
        if (random.below(8) === 0) await clock.advance(turnMs + 20_000);
        else await device.play(actionAt(actions, random.below(actionCount(actions))));
      }
      session.leave();
    }
    // Without enough covers, the checks above would have passed without testing the handover.
    expect(covers).toBeGreaterThan(GAMES);
  },
);

it("isn't available for games whose phases end for all players at once", async () => {
  const device = createDevice({ rules: phasedRules });
  const session = await device.open(kind());
  expect(session.view.get().status).toBe("unsupported");
});

it.each([
  ["bots", botTables("wobblytower", 2, "easy")],
  ["one phone", localTables("wobblytower", 2, DEVICE_PROFILES.wobblytower!.turnModel)],
] as const)("a floor lands where it was released, whatever the delay: %s", async (_where, kind) => {
  const { default: rules } = await deviceLoaders.wobblytower!();
  const device = createDevice({ rules, gameId: "wobblytower" });
  const session = await device.open(kind as SeatedKind<unknown>);
  const { turnSeat } = session.view.get();
  if (turnSeat !== 1) await device.clock.advance(BOT_THINKS_MS);
  // A drop counts from its release, so the release must come after the tower is ready too: 200 ms
  // of waiting minus an age of 140 ms leaves 60 ms.
  const ready = (device.board.states.at(-1)![0] as unknown as { readyAtMs: number }).readyAtMs;
  await device.clock.advance(Math.max(0, ready - device.clock.now()) + 200);
  expect(await device.board.host.sendIntent({ type: "drop" }, 1, 140)).toBe("accepted");
  expect(device.board.states.at(-1)![0]).toMatchObject({
    lastDrop: { atMs: device.clock.now() - 140 },
  });
});
