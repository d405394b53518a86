/*
 * Checks which screens are reported for whom, and then the timing of the pulses on a manual clock.
 * The calls of show share sentAt, so a pulse of one screen delays the next one, unless that is a
 * device screen.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { pulseTargetOf, startPulse } from "./presence";

it.each([
  ["/g/chess/bot/1", true, "bot_table"],
  ["/g/chess/solo", false, "solo"],
  ["/games", false, "games"],
  ["/games", true, null],
  ["/g/chess", false, "game_detail"],
  ["/solo", false, null],
])("on %s, signed in: %s, %s is counted", (path, signedIn, screen) => {
  expect(pulseTargetOf(path, signedIn)?.screen ?? null).toBe(screen);
});

it("reports a new table at once and other screens once a minute, but never while hidden", async () => {
  const clock = createManualClock(1_000_000);
  const sentAt = { current: Number.NEGATIVE_INFINITY };
  const page = { hidden: false };
  const sent: string[] = [];
  const show = (screen: string) =>
    startPulse(
      { screen },
      sentAt,
      (opened) => sent.push(`${screen}${opened ? " opened" : ""} ${clock.now() - 1_000_000}`),
      clock,
      () => page.hidden,
    );

  let leave = show("games");
  await clock.advance(10_000);
  leave();
  // At 10000 there are 50000 left to wait, and leaving at 20000 cancels the pulse.
  leave = show("game_detail");
  await clock.advance(10_000);
  leave();
  leave = show("bot_table");
  await clock.advance(60_000);
  page.hidden = true;
  await clock.advance(120_000);
  leave();
  // Starts at 200000 while hidden: that pulse is skipped, but opened stays true and goes out at
  // 260000.
  leave = show("local_match");
  page.hidden = false;
  await clock.advance(60_000);
  leave();
  expect(sent).toEqual([
    "games 0",
    "bot_table opened 20000",
    "bot_table 80000",
    "local_match opened 260000",
  ]);
});
