/*
 * Plays random games by the rules of each game in the catalog and checks what must hold in any
 * position: games end, saves can be reopened, damaged saves and bad moves do no harm, secrets stay
 * hidden and bots find legal moves. `momentsOf` and `whileTimeLasts` supply the positions, and
 * most tests then work on a snapshot of the table. Games are opened from fixed seeds, but the time
 * limit decides how many positions are reached, so a slower machine may check fewer.
 */
import { describe, expect, it } from "vitest";
import { deviceLoaders } from "@/catalog/loaders";
import { MAX_CHECKPOINT_CHARACTERS } from "@/device/checkpoints/checkpoint";
import { DEVICE_PROFILES } from "@/device/profiles";
import { canonicalJson } from "@/runtime/bots/canonicalJson";
import { decide } from "@/runtime/bots/decide";
import { BOT_LEVELS } from "@/runtime/bots/levels";
import type { BotStrategy } from "@/runtime/bots/strategy";
import type { TextTree } from "@/runtime/contract";
import { openRandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { isDeviceIllegalMove } from "@/runtime/rules/illegalMove";
import { actionAt, actionCount } from "@/runtime/rules/legalActions";
import { type GameMove, type GameState, type PlayerId, RESIGN_INTENT } from "@/runtime/rules/state";
import { publicView, viewFor } from "@/runtime/rules/views";
import sharedEn from "@/runtime/table/sharedTexts.en";
import sharedFa from "@/runtime/table/sharedTexts.fa";
import { type BotTable, restoreBotTable } from "./botTable";
import { openRandomGame, type RandomGame } from "./testRandomGame";

/*
 * Runs for every game that can be played on one device, including new ones. A thousand rounds of a
 * single game:
 *
 *   GAMES=1000 npx vitest run --project unit everyGame -t hokm
 */

const GAMES = Number(process.env.GAMES ?? 0);
/** Without `GAMES`, the time limit per test decides how many games are played. */
const TIME_MS = 3500 / Object.keys(deviceLoaders).length;
/**
 * Played even if the time is already up, so that a slow game is still tested.
 */
const MIN_GAMES = 3;
const MIN_MOMENTS = 2;
/**
 * Steps after which a game counts as endless.
 */
const MAX_GAME = 20_000;
const MAX_WAIT_MS = 10_000;

const textFiles = import.meta.glob<TextTree>("../../games/*/texts.{fa,en}.ts", {
  import: "default",
});
const strategies = import.meta.glob<BotStrategy>("../../games/*/strategy.ts", {
  import: "strategy",
});

const games = await Promise.all(
  Object.entries(deviceLoaders).map(async ([gameId, load]) => {
    // Has to spell the path just as the glob patterns do, because their results are looked up by
    // it. A game without such a file yields undefined.
    const fileOf = (name: string) => `../../games/${gameId}/${name}.ts`;
    return {
      gameId,
      rules: (await load()).default,
      strategy: await strategies[fileOf("strategy")]?.(),
      /** In both languages; undefined for a game without a board. */
      texts: await Promise.all(["fa", "en"].map((name) => textFiles[fileOf(`texts.${name}`)]?.())),
    };
  }),
);

describe.each(games)("$gameId", ({ gameId, rules, strategy, texts }) => {
  const { botSeatCounts, localSeatCounts, hiddenInformation } = DEVICE_PROFILES[gameId]!;

  it.each(botSeatCounts)(
    "ends with %i seats, and can be saved and restored at any moment",
    (seats) => {
      const until = performance.now() + TIME_MS;
      // With `GAMES=1000`, stops after 1000 games. Otherwise it plays at least three and goes on
      // until the time is up.
      const isEnough = (played: number) =>
        GAMES > 0 ? played >= GAMES : played >= MIN_GAMES && performance.now() > until;
      // Seeds start at 1, so `seed - 1` is the number of games completed.
      for (let seed = 1; !isEnough(seed - 1); seed++) {
        const game = openRandomGame(rules, seats, seed);
        for (let steps = 0; !game.table.isFinished(); steps++) {
          if (steps > MAX_GAME) throw new Error(`${gameId} does not end, seed ${seed}`);
          // Saves at about one step in ten. The choice comes from the game's own random source, so
          // a failing seed can be repeated.
          if (game.random.below(10) === 0) saveAndReopen(game);
          game.step();
        }
        saveAndReopen(game);
        const { rankings, tiers, draw } = game.table.current().result;
        // Every seat must be ranked exactly once.
        expect(rankings.toSorted()).toEqual(game.table.players);
        const shared = tiers.reduce((sum, size) => sum + size, 0);
        // Tier sizes must cover all ranked players, such as 1 + 2 for three seats. Without tiers,
        // or in a draw, the sum must be 0.
        expect(shared).toBe(tiers.length === 0 || draw ? 0 : rankings.length);
      }
    },
  );

  it("refuses a damaged save, or can continue from it", () => {
    for (const { table, random } of whileTimeLasts(rules, botSeatCounts, 4)) {
      const saved = jsonOf(table.snapshot());
      // A second table takes the damaged saves, so the game that supplies the positions isn't
      // disturbed.
      const opened = openRandomGame(rules, table.players.length, 1);
      for (const state of [null, [], {}, "state", 7]) {
        expect(opened.reopen({ ...saved, state })).toBe(false);
      }
      // Damages one field at a time. A save that is still accepted must also be playable, since an
      // error would otherwise appear only later in the game.
      for (const field of Object.keys(saved.state)) {
        const state = { ...saved.state, [field]: random.oneOf(NONSENSE) };
        // JSON drops undefined values, so that kind of damage becomes a missing field.
        const damaged = jsonOf({ ...saved, state });
        if (opened.reopen(damaged)) playOn(opened, field, state);
      }
    }
  });

  it("a save from a phone with a wrong clock doesn't keep players waiting", () => {
    const hourAgo = Date.UTC(2024, 11, 31, 23);
    for (const { table } of whileTimeLasts(rules, botSeatCounts, 24)) {
      const opened = restoreBotTable(rules, jsonOf(table.snapshot()), () => hourAgo)!;
      const waits = opened.players.map((seat) => opened.notBefore(seat) ?? 0);
      const phase = rules.timedPhases?.phaseDeadline(opened.snapshot().state);
      // Both kinds of time are absolute, so the device's clock is subtracted. Seats without a
      // limit count as 0 and don't affect the maximum.
      const longest = Math.max(...waits, phase?.opensAtMs ?? 0) - hourAgo;
      expect(longest).toBeLessThan(MAX_WAIT_MS);
    }
  });

  it("refuses invalid moves with an existing text, and never modifies a given state", () => {
    // The table itself raises these two, not the rules, so the attempts below can't collect them.
    const refusals = new Set([`${gameId}.errors.not_in_match`]);
    if (rules.timedPhases) refusals.add(`${gameId}.errors.stale_phase`);
    /** Moves that were legal earlier: well-formed, but mostly illegal now. */
    const past: GameMove[] = [];
    for (const { table, random } of whileTimeLasts(rules, botSeatCounts, 16)) {
      const { state, stream } = table.snapshot();
      const before = canonicalJson(state);
      const refuses = (player: PlayerId, sent: GameMove): boolean => {
        // A fresh stream for each attempt, so that one attempt can't shift the random numbers of
        // the next.
        const { random } = openRandomStream(stream);
        const move = received(table, rules, player, sent);
        const found = [
          refusalOf(() => rules.validateMove(state, player, move)),
          refusalOf(() => rules.applyMove(state, player, move, random)),
        ].filter((key) => key !== null);
        // Validating and applying must agree. A move that only one of them refuses would be judged
        // differently depending on which is called.
        if (found.length === 1)
          throw new Error(`${found[0]} for ${JSON.stringify(move)} only once`);
        for (const key of found) refusals.add(key);
        return found.length > 0;
      };
      // Includes one number past the last seat, such as 3 at a table for two.
      for (const player of [...table.players, table.players.length + 1]) {
        // "constructor" exists on every plain object, so it would slip through a careless lookup
        // by type.
        for (const type of ["nonsense", "constructor", "", undefined]) {
          expect(refuses(player, { type } as GameMove)).toBe(true);
        }
        const wrong = [{ type: RESIGN_INTENT }, ...past, ...twisted(rules, state, player)];
        // Some of these may be legal by chance, so the answer isn't checked here. The call still
        // fails if the two checks disagree or an unexpected error is thrown.
        for (const move of wrong) refuses(player, move);
        const domain = rules.legalActions(state, player);
        const count = actionCount(domain);
        if (count > 0 && past.length < 40) past.push(actionAt(domain, random.below(count)));
      }
      // Compares the text from before all the attempts, so a change made by a refused move shows
      // up as well.
      expect(canonicalJson(state)).toBe(before);
    }
    for (const key of refusals) {
      const code = key.slice(`${gameId}.errors.`.length);
      for (const [index, shared] of [sharedFa, sharedEn].entries()) {
        if (!texts[index]) continue;
        const own = texts[index].errors as TextTree | undefined;
        // The game's own text comes before the shared one. `key` names the missing text if the
        // test fails.
        expect(own?.[code] ?? (shared.errors as TextTree)[code], key).toBeTypeOf("string");
      }
    }
  });

  it.runIf(hiddenInformation)("hides secret information from other players", () => {
    // Who has seen less than the whole state at least once.
    const sawLess = new Set<PlayerId | "spectator">();
    const everybody = Array.from({ length: Math.max(...botSeatCounts) }, (_, seat) => seat + 1);
    let moments = 0;
    for (const { table } of momentsOf(rules, botSeatCounts, 120)) {
      // In short games, some players only rarely have something hidden from them.
      moments += 1;
      // The size exceeds the number of seats only once every seat and the spectator are in the
      // set: five entries for four seats.
      if (moments > 30 * botSeatCounts.length && sawLess.size > everybody.length) break;
      const { state } = table.snapshot();
      const whole = canonicalJson(state);
      const spectator = publicView(rules, state);
      if (canonicalJson(spectator) !== whole) sawLess.add("spectator");
      for (const player of table.players) {
        const view = viewFor(rules, state, player);
        if (canonicalJson(view) !== whole) sawLess.add(player);
        // This is how the board is cleared before the device is passed on.
        if (localSeatCounts.length > 0) expect(publicView(rules, view)).toEqual(spectator);
        // Compares every pair of seats: what belongs to `other` must not appear in the view of
        // `player`.
        for (const other of table.players) {
          const own = viewFor(rules, state, other);
          if (other !== player) expect(secretsSeen(state, other, own, spectator, view)).toEqual([]);
        }
      }
    }
    // Without this, the test would also pass for rules that hide nothing.
    expect([...sawLess]).toEqual(expect.arrayContaining(["spectator", ...everybody]));
  });

  it.runIf(strategy)("its bots find a legal move from what they can see", () => {
    for (const { table, random } of whileTimeLasts(rules, botSeatCounts, 12)) {
      const { state, stream } = table.snapshot();
      for (const playerId of table.current().actors) {
        // The strategy gets only its seat's view, as a JSON copy, so it can neither use hidden
        // state nor change the original.
        const decision = decide(strategy!, {
          gameId,
          matchId: "test",
          seq: table.seq,
          askedAt: 0,
          playerId,
          seat: playerId - 1,
          state: jsonOf(viewFor(rules, state, playerId)),
          level: random.oneOf(BOT_LEVELS),
          budgetMs: 50,
          nodeBudget: 500,
          seed: random.below(1000),
        });
        expect(decision).toMatchObject({ status: "move" });
        const { move: chosen } = decision as { move: GameMove };
        const move = received(table, rules, playerId, chosen);
        // Throws if the move is illegal, which fails the test.
        rules.applyMove(state, playerId, move, openRandomStream(stream).random);
      }
    }
  });
});

/** Values that are invalid for most fields of a state or move. */
const NONSENSE = [undefined, null, -1, 1.5, 1e9, "", "constructor", [], [null], {}];

/** Positions from random games, for each number of seats. */
function* momentsOf(
  rules: GameRules,
  seatCounts: readonly number[],
  count: number,
): Generator<RandomGame> {
  // Yields the same game object again and again and moves it on by 1 to 12 steps in between, so a
  // caller must finish with a position before asking for the next. A game that ends on the way is
  // replaced by a new one.
  for (const [index, seats] of seatCounts.entries()) {
    let game = openRandomGame(rules, seats, index + 1);
    for (let moment = 0; moment < count; moment++) {
      yield game;
      const steps = game.random.intBetween(1, 12);
      for (let step = 0; step < steps && !game.table.isFinished(); step++) game.step();
      if (game.table.isFinished()) game = openRandomGame(rules, seats, moment + 100);
    }
  }
}

/**
 * As `momentsOf`, but stops early in slow games. Yields some positions for each number of seats.
 */
function* whileTimeLasts(
  rules: GameRules,
  seatCounts: readonly number[],
  count: number,
): Generator<RandomGame> {
  for (const seats of seatCounts) {
    // Each number of seats gets an equal share of the time. The caller's work on a position counts
    // too, because the generator is suspended meanwhile.
    const until = performance.now() + TIME_MS / seatCounts.length;
    let seen = 0;
    for (const moment of momentsOf(rules, [seats], count)) {
      yield moment;
      seen += 1;
      // With `GAMES` set, the clock is ignored and all `count` positions are yielded.
      if (GAMES === 0 && seen >= MIN_MOMENTS && performance.now() > until) break;
    }
  }
}

function saveAndReopen(game: RandomGame): void {
  const saved = jsonOf(game.table.snapshot());
  // Half the limit leaves room for longer games than the random ones.
  expect(JSON.stringify(saved).length).toBeLessThan(MAX_CHECKPOINT_CHARACTERS / 2);
  expect(game.reopen(saved), "a save is refused").toBe(true);
  const opened = jsonOf(game.table.snapshot());
  // Comparing texts settles the usual case; `toEqual` runs only on a difference, which it can then
  // show in detail.
  if (canonicalJson(opened) !== canonicalJson(saved)) expect(opened).toEqual(saved);
}

function playOn(game: RandomGame, field: string, state: object): void {
  try {
    for (let step = 0; step < 10 && !game.table.isFinished(); step++) game.step();
  } catch (error) {
    // Names the damaged field and its value, which the original error wouldn't reveal.
    const value = JSON.stringify(state[field as keyof object]);
    throw new Error(`A state with ${field} ${value} is read but cannot be played`, {
      cause: error,
    });
  }
}

/** Adds the time to the move, as the table does, at a moment when the player may act. */
function received(table: BotTable, rules: GameRules, player: PlayerId, move: GameMove): GameMove {
  const opensAt = table.current().phaseDeadline?.opensAtMs ?? 0;
  // Takes the later of the two limits: a phase opening at 5000 and a seat held until 5300 give
  // 5300. Without any limit the time is 0.
  const nowMs = Math.max(opensAt, table.notBefore(player) ?? 0);
  return rules.withServerTime?.(move, nowMs) ?? move;
}

/** Returns the error key if the move is refused, or null. Other errors are thrown. */
function refusalOf(step: () => unknown): string | null {
  try {
    step();
    return null;
  } catch (error) {
    if (isDeviceIllegalMove(error)) return error.key;
    throw error;
  }
}

/** Legal moves with one field replaced by an invalid value. */
function twisted(rules: GameRules, state: GameState, player: PlayerId): GameMove[] {
  const domain = rules.legalActions(state, player);
  const count = actionCount(domain);
  // The first and last legal moves stand for the whole domain. With ten invalid values, a move of
  // three fields gives 30 variants.
  const samples = count === 0 ? [] : [actionAt(domain, 0), actionAt(domain, count - 1)];
  return samples.flatMap((move) =>
    Object.keys(move).flatMap((field) => NONSENSE.map((value) => ({ ...move, [field]: value }))),
  );
}

/**
 * Paths in `view` that reveal a secret of `owner`. A secret is an entry for the owner's seat in a
 * list or record, which the owner sees and spectators don't.
 */
function secretsSeen(
  state: unknown,
  owner: PlayerId,
  ownView: unknown,
  spectator: unknown,
  view: unknown,
  path = "",
): string[] {
  if (typeof state !== "object" || state === null) return [];
  // Walks the state and the three views in step, by the same keys. For seat 2, a hand in a list
  // has index 1, so a leak is returned as a path such as `hands.1`; in a record its key would be
  // 2.
  return Object.entries(state).flatMap(([key, value]) => {
    // A view may lack a whole branch. `fieldOf` then gives undefined, and the walk goes on.
    const [own, open, seen] = [ownView, spectator, view].map((side) => fieldOf(side, key));
    const text = canonicalJson(value);
    const isOwners = !isMoveList(state) && key === String(Array.isArray(state) ? owner - 1 : owner);
    const isSecret = isOwners && canonicalJson(own) === text && canonicalJson(open) !== text;
    // Short values such as counts or flags may be equal by coincidence.
    if (isSecret && text.length > 8 && canonicalJson(seen) === text) return [`${path}${key}`];
    return secretsSeen(value, owner, own, open, seen, `${path}${key}.`);
  });
}

/** The indexes of a list of moves aren't seats. */
function isMoveList(value: object): boolean {
  // An empty list passes too, which does no harm because it has no entries to compare.
  return Array.isArray(value) && value.every((entry) => typeof fieldOf(entry, "type") === "string");
}

function fieldOf(value: unknown, key: string): unknown {
  return typeof value === "object" && value !== null ? value[key as keyof object] : undefined;
}

function jsonOf<T>(value: T): T {
  // Gives an independent copy without undefined fields, just as a stored save would come back.
  return JSON.parse(JSON.stringify(value)) as T;
}
