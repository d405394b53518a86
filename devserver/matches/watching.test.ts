/*
 * Runs matches inside the process on fake timers to check what spectators are sent and when they
 * stop being counted. The first test repeats for each game with hidden information that has rules
 * here, and compares everything published to one viewer with the public view of the referee's
 * state. The second follows the heartbeats of a single tab.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { DEVICE_PROFILES } from "../../src/device/profiles";
import { openRandomStream } from "../../src/runtime/random";
import type { GameRules } from "../../src/runtime/rules/gameRules";
import { actionAt, actionCount } from "../../src/runtime/rules/legalActions";
import { publicView } from "../../src/runtime/rules/views";
import { accountFor, createAccounts } from "../accounts";
import { openPlatform } from "../testPlatform";
import { createMatches, hasRules, type Match, seatedAccount } from "./matches";
import { createQueueBots } from "./queueBots";
import { createSpectators, watchChannelOf } from "./spectators";

/**
 * The glob gives loaders keyed by path, so the rules of a game are loaded only when its test calls
 * one.
 */
const rulesOf = import.meta.glob<GameRules>("../../src/games/*/rules.ts", { import: "default" });
const hiding = Object.values(DEVICE_PROFILES).filter(
  ({ id, hiddenInformation }) => hiddenInformation && hasRules(id),
);

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

it.each(hiding)("sends spectators of $id only public information", async ({ id, capacity }) => {
  const engine = await rulesOf[`../../src/games/${id}/rules.ts`]!();
  const heard = new Map<string, number>();
  let match: Match | undefined;
  const platform = openPlatform((channel, event, data) => {
    // The check for a match must come first: viewer is declared further down, and reading it
    // before that would throw.
    if (!match || channel !== `private-${watchChannelOf(match, viewer)}`) return;
    heard.set(event, (heard.get(event) ?? 0) + 1);
    const { referee } = match;
    if (event === "state.updated") {
      expect(data).toEqual(referee.push(null));
      expect(referee.push(null).state).toEqual(publicView(engine, referee.state));
    } else expect([event, data]).toEqual(["match.ended", referee.ended]);
  });
  const accounts = platform.part(createAccounts);
  // One account more than the smallest table needs: the first watches and the others play.
  const [viewer, ...players] = Array.from({ length: capacity.min + 1 }, (_, index) =>
    accountFor(accounts, "phone", String(index)),
  ) as [ReturnType<typeof accountFor>];
  const matches = platform.part(createMatches);
  const spectators = platform.part(createSpectators);
  match = await matches.start(id, players.map(seatedAccount), "matchmaking");
  // Admitted before the referee opens, so that the viewer follows the match from its start.
  expect(spectators.admit(match, viewer)).toBe(true);
  match.referee.open();

  // Fixed words make the random choices repeatable, so a failing game can be played again.
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  for (let step = 0; step < 300 && !match.referee.ended; step++) {
    await vi.advanceTimersByTimeAsync(1000);
    const { state, actors } = match.referee;
    const [player] = random.shuffled(actors);
    const domain = player === undefined ? undefined : engine.legalActions(state, player);
    const opensAt = player === undefined ? 0 : (engine.actionNotBeforeMs?.(state, player) ?? 0);
    // Skips the step if nobody can act or the action is not open yet; the next round moves the
    // clock on by another second.
    if (!domain || actionCount(domain) === 0 || opensAt > Date.now()) continue;
    const move = actionAt(domain, random.below(actionCount(domain)));
    match.referee.move(player!, { move, seq: match.referee.push(player!).seq });
    const { state: seen } = matches.snapshot(match, viewer);
    expect(seen).toEqual(publicView(engine, match.referee.state));
  }
  // The comparisons run only when events arrive, so without this a silent channel would pass.
  expect(heard.get("state.updated")).toBeGreaterThan(5);
});

it("stops counting a spectator who no longer sends heartbeats", async () => {
  const platform = openPlatform(() => {});
  const viewer = accountFor(platform.part(createAccounts), "phone", "1");
  const bots = [1, 2].map(platform.part(createQueueBots).seat);
  const match = await platform.part(createMatches).start("hex", bots, "matchmaking");
  const spectators = platform.part(createSpectators);
  const tab = "a";
  spectators.beat(match, viewer, tab);
  await vi.advanceTimersByTimeAsync(30_000);
  spectators.beat(match, viewer, tab);
  // Now at 74 s, with the last heartbeat at 30 s: 44 s of silence is still under the limit of 45
  // s.
  await vi.advanceTimersByTimeAsync(44_000);
  expect(match.audience).toMatchObject({ count: 1 });
  // At 76 s the check set by the second heartbeat has run, at 75.05 s, and has dropped the tab.
  // The peak keeps the highest count.
  await vi.advanceTimersByTimeAsync(2000);
  expect(match.audience).toMatchObject({ count: 0, peak: 1 });
});
