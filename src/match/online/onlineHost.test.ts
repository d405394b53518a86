// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { loadTexts } from "@/i18n/texts";
import { translate } from "@/i18n/translation";
import { haptics } from "@/ui/foundations/haptics";
import { outcomeFromEnded } from "./matchEnd";
import { buildOnlineHost, type OnlineHostSetting } from "./onlineHost";
import { releaseTiming } from "./releaseTiming";

beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * The cast hides members that are left out, such as `feed` and `submit`. That works because the
 * host reads `feed` only when a board registers through `onState`.
 */
const hostOf = (setting: Partial<OnlineHostSetting>) =>
  buildOnlineHost({
    matchId: "7",
    entryGameId: "hex",
    myUserId: 11,
    players: () => [
      { id: 11, seat: 0, name: "سارا", avatarUrl: "" },
      { id: 12, seat: 1, name: "امید", avatarUrl: "" },
    ],
    ...setting,
  } as OnlineHostSetting).host;

it("tells the board which player it is for, and disables vibration for spectators", async () => {
  await loadTexts("match");
  const buzz = vi.spyOn(haptics, "fire").mockReturnValue();
  const player = hostOf({});
  player.haptic?.("light");
  expect(player.match.players.map(({ name }) => name)).toEqual(["تو", "امید"]);
  expect(player.releaseTiming).toBeDefined();
  expect(buzz).toHaveBeenCalledOnce();

  const spectator = hostOf({ myUserId: null, spectating: true });
  spectator.haptic?.("light");
  expect(spectator.match.players.map(({ name }) => name)).toEqual(["سارا", "امید"]);
  expect(spectator.releaseTiming).toBeUndefined();
  // Still the single call from the player above: the spectator's `haptic` exists but never reaches
  // `haptics.fire`.
  expect(buzz).toHaveBeenCalledOnce();
});

it("keeps the measured delay for five minutes of the same match", () => {
  const timing = releaseTiming("7");
  timing.remember(80);
  // Neither value may replace the 80, or the read below would return it.
  for (const nonsense of [Number.NaN, -1]) timing.remember(nonsense);
  expect(releaseTiming("8").read()).toBeNull();
  vi.advanceTimersByTime(299_999);
  expect(timing.read()).toBe(80);
  // The delay was stored at 1,000,000 ms, so it is readable at 1,299,999 and gone at exactly
  // 1,300,000.
  vi.advanceTimersByTime(1);
  expect(timing.read()).toBeNull();
  // One millisecond before the delay was stored. Its age would now be negative, which must not
  // pass for recent.
  vi.setSystemTime(999_999);
  expect(timing.read()).toBeNull();
});

it("reports a draw only if the server says that nobody won", () => {
  const read = (payload: object) => outcomeFromEnded({ payload } as never, translate);
  // Entries that aren't numbers are dropped from the ranking. A missing `winnerId` isn't a draw;
  // the explicit null in the next case is.
  expect(read({ rankings: [2, "x", 1] })).toEqual({ ranking: [2, 1], draw: false });
  expect(read({ rankings: null, winnerId: null, tiers: [2], reason: "timeout" })).toEqual({
    ranking: [],
    draw: true,
    tiers: [2],
    subtitle: translate("match.result.reason.timeout"),
  });
});
