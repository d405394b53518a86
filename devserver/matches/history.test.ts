/*
 * Tests the timeline from the wording of its events to the pages that the server returns. The
 * first tests play games directly on the rules, with random moves from a fixed seed, and feed each
 * position to `openHistory` and `recordAction` as a match would. They check texts in both
 * languages, events that only one seat may see, and missed turns. The last test goes through a
 * running test server with signed-in players.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from "vitest";
import { deviceLoaders } from "../../src/catalog/loaders";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import type { Language } from "../../src/domain/settingsTypes";
import { addTexts, setLanguage, type Texts, translate } from "../../src/i18n/translation";
import { eventText } from "../../src/match/online/timeline/matchHistory";
import { openRandomStream } from "../../src/runtime/random";
import { actionAt, actionCount } from "../../src/runtime/rules/legalActions";
import { publicView } from "../../src/runtime/rules/views";
import { startTestServer, type TestServer } from "../testServer";
import { type History, openHistory, readHistory, recordAction } from "./history";

/**
 * Loaded eagerly, so the texts are registered before the first test runs.
 */
const texts = import.meta.glob<Texts>(
  ["../../src/games/*/texts.{fa,en}.ts", "../../src/i18n/texts/events.online.{fa,en}.ts"],
  { import: "default", eager: true },
);
for (const [path, tree] of Object.entries(texts)) {
  // The game folder is optional in the pattern. `games/chess/texts.fa.ts` yields `chess` and `fa`,
  // while `events.online.en.ts` yields only `en` and is registered without a game.
  const [, gameId = "", language] = path.match(/(?:games\/(\w+)\/)?\w+\.(fa|en)\.ts$/)!;
  addTexts(language as Language, tree, gameId);
}

describe("the timeline of every game", () => {
  // Keeps logged errors out of the output and records them, so that the tests below can demand
  // that there were none.
  const lacking = vi.spyOn(console, "error").mockImplementation(() => {});
  afterAll(() => lacking.mockRestore());

  it.each(Object.keys(deviceLoaders))("has texts in both languages: %s", async (gameId) => {
    const { events } = await playedByChance(gameId);
    // Without this, a game with no events would pass, since the loop below would have nothing to
    // check.
    expect(events.length).toBeGreaterThan(1);
    for (const language of ["fa", "en"] as const) {
      setLanguage(language);
      for (const event of events) {
        const text = eventText(translate, event, gameId);
        expect(text).not.toBe(event.type);
        // Requires a letter of the Persian alphabet, which an English text shown in its place
        // would lack.
        if (language === "fa") expect(text).toMatch(/[آ-ی]/);
      }
    }
    expect(lacking).not.toHaveBeenCalled();
  });
});

it("hides secrets of a player from the opponent", async () => {
  const history = await playedByChance("minesweeper");
  const secrets = [0, 1].map((seat) =>
    readHistory(history, seat, { before: Number.POSITIVE_INFINITY, limit: 100 })
      .events.filter(({ type }) => type === "minesweeper.cell_selected")
      .map(({ actorSeat }) => actorSeat),
  );
  // Each seat finds only its own event, and only one, however many cells it revealed: `write`
  // drops repeated `own` events within a turn.
  expect(secrets).toEqual([[0], [1]]);
});

// The columns are the action's type, the number of missed turns, the expected `player.` events and
// the payload of the first. A forfeit at the limit of 3 gives two events, the missed turn before
// the removal.
it.each([
  ["a first missed turn", "slide", 1, ["player.timed_out"], { strike: 1, limit: 3 }],
  ["the last one", "forfeit", 3, ["player.timed_out", "player.forfeited"], { strike: 3, limit: 3 }],
  ["a seat that was given up", "slide", 0, ["player.auto_action"], {}],
])("reports %s once per turn", async (_, type, missed, expected, payload) => {
  const profile = DEVICE_PROFILES.duel2048!;
  const { default: rules } = await deviceLoaders.duel2048!();
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const position = publicView(rules, rules.initialState([1, 2], {}, random));
  const history = openHistory(profile, position, 0);
  // The same position is passed both times, so both actions fall into the same turn and the second
  // must add no `player.` event.
  for (let times = 0; times < 2; times++) {
    // Player 2 sits at index 1, hence the `actorSeat` of 1 expected below.
    const action = { actor: 2, type, standIn: type !== "forfeit" };
    recordAction(history, profile, action, { position, missed, atMs: 0 });
  }
  const events = history.events.filter((event) => event.type.startsWith("player."));
  expect(events.map((event) => event.type)).toEqual(expected);
  expect(events[0]).toMatchObject({ actorSeat: 1, payload });
});

/** Plays a game with random moves and returns its history. */
async function playedByChance(gameId: string): Promise<History> {
  const { default: rules } = await deviceLoaders[gameId]!();
  const profile = DEVICE_PROFILES[gameId]!;
  // Fixed words make every run play the same game.
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const players = Array.from({ length: profile.botSeatCounts[0]! }, (_, seat) => seat + 1);
  let now = Date.UTC(2025, 0, 1);
  let state = rules.initialState(players, {}, random);
  const history = openHistory(profile, publicView(rules, state), now);
  // Reads `state` and `now` when called, so both must be updated before it.
  const record = (actor: number | null, type: string) =>
    recordAction(...([history, profile, { actor, type, standIn: false }] as const), {
      position: publicView(rules, state),
      missed: 0,
      atMs: now,
    });

  state = rules.timedPhases?.initializeClock(state, now) ?? state;
  // The limit of 400 steps ends games that random moves don't finish.
  for (let steps = 0; steps < 400 && !rules.checkResult(state).finished; steps++) {
    now += 900;
    const phase = rules.timedPhases?.phaseDeadline(state);
    const actors = rules.currentActors(state);
    // A phase ends when nobody can act or its time is up. The clock then jumps ahead to the
    // deadline if that is still to come, and no player moves in this step.
    if (phase && (actors.length === 0 || now >= phase.closesAtMs)) {
      now = Math.max(now, phase.closesAtMs);
      state = rules.timedPhases!.advancePhase(state, now, random);
      record(null, "phase");
      continue;
    }
    const actor = random.oneOf(actors);
    const actions = rules.legalActions(state, actor);
    // The legal actions are counted and picked by index, which gives each of them the same chance.
    const chosen = actionAt(actions, random.below(actionCount(actions)));
    // Some rules refuse an action before a certain time, so the clock is moved there first.
    now = Math.max(now, rules.actionNotBeforeMs?.(state, actor) ?? 0);
    const move = rules.withServerTime?.(chosen, now) ?? chosen;
    state = rules.applyMove(state, actor, move, random);
    record(actor, move.type);
  }
  return history;
}

describe("the history of a match", () => {
  let server: TestServer;
  beforeAll(async () => {
    server = await startTestServer();
  });
  afterAll(() => server.close());

  it("is loaded page by page by its players, and stored only for rated matches", async () => {
    const [one, two, other] = [await server.signIn(), await server.signIn(), await server.signIn()];
    const search = (player: typeof one) =>
      server.call("POST", "/api/matchmaking/queue", { gameId: "tictactoe" }, player.token);
    // Uses `path`, which is declared further down, so it can't be called before the match has been
    // found.
    const read = async (player: typeof one, query = "") =>
      (await server.call("GET", `${path}/history${query}`, undefined, player.token)).data;
    // Turns rated play off, so the match that follows isn't rated.
    await server.call("POST", "/__platform/ranked?on=0");
    await search(one);
    const path = `/api/matches/${(await search(two)).data.matchId}`;
    expect(await read(one)).toEqual({
      events: [],
      cursor: null,
      archived: false,
      status: "active",
    });

    const state = async () => (await server.call("GET", path, undefined, one.token)).data;
    await expect.poll(async () => (await state()).seq).toBeGreaterThan(0);
    // Fills row 1 from column 1 to 3. The players alternate, so these three moves don't give one
    // player a line.
    for (let col = 1; col <= 3; col++) {
      const { seq, state: position } = await state();
      const mover = position.turn === one.id ? one : two;
      await server.call(
        "POST",
        `${path}/moves`,
        { move: { type: "move", row: 1, col }, seq },
        mover.token,
      );
    }
    // Three events exist with the seqs 1 to 3. A page of two holds 2 and 3 and has the cursor 2,
    // so the next page holds only 1 and has no cursor.
    const newest = await read(one, "?limit=2");
    expect(newest.events.map(({ turn }: { turn: number }) => turn)).toEqual([2, 3]);
    const first = await read(two, `?limit=2&before=${newest.cursor}`);
    expect(first).toMatchObject({
      events: [{ turn: 1, type: "tictactoe.square_taken", payload: { row: 2, col: 2 } }],
      cursor: null,
    });
    expect(await read(other)).toEqual({ message: "matches.errors.forbidden" });

    // A resignation is accepted with an outdated `seq`.
    await server.call("POST", `${path}/moves`, { move: { type: "resign" }, seq: 0 }, one.token);
    expect(await read(one)).toMatchObject({ events: [], archived: false, status: "finished" });
  });
});
