/*
 * Tests how a player's steps are recorded, queued and sent in batches. A scene stands in for the
 * clock, storage, audience and network, so a test can change the conditions midway and move time
 * by hand. Recorded steps are read from the stored queue, and after a flush the sent batches show
 * what left it.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { createJourney } from "./journey";
import type { JourneyBatch, JourneyState, JourneyStep } from "./journeyStore";

/**
 * `audience`, `offline` and `status` are read from `scene` at each call, so a change applies from
 * the next one.
 */
function createScene(status = 200) {
  const clock = createManualClock(1_000_000);
  const scene = { audience: "guest" as "guest" | "member", offline: false, status };
  const sent: JourneyBatch[] = [];
  let stored: JourneyState = { v: 1, once: [], queue: [], outbox: [], dropped: 0, retries: {} };
  const journey = createJourney({
    clock,
    // Copying on read and write keeps the journey from changing the stored state except through
    // `write`.
    read: () => structuredClone(stored),
    write: (state) => {
      stored = structuredClone(state);
    },
    audience: () => scene.audience,
    offline: () => scene.offline,
    request: (async (_path: string, { body }: { body: JourneyBatch }) => {
      // The batch is recorded before the answer, so failed attempts count too.
      sent.push(body);
      return { status: scene.status, ok: scene.status < 400, data: null };
    }) as never,
    whenIdle: (run) => run(),
  });
  const steps = () => stored.queue.map(({ step }) => step);
  const events = (): JourneyStep[] => sent.flatMap((batch) => batch.events);
  return { journey, clock, scene, sent, steps, events, stored: () => stored };
}

it("reports the steps from choosing a game to the first move", async () => {
  const { journey, clock, steps } = createScene();
  journey.startFromPath("/g/chess/bot/1/easy");
  await clock.advance(5000);
  // 4999.6 is recorded as 5000. The second call to `table`, after the move, adds only `rejoin`.
  expect(journey.table("chess", "bot", 4999.6)).toEqual({ mode: "bot", asked: true });
  journey.move("chess", "bot", 3000);
  journey.table("chess", "bot", 10);
  expect(steps()).toEqual([
    { e: "start", g: "chess", m: "bot" },
    { e: "tab_page" },
    { e: "tab_start", m: "bot" },
    { e: "table", g: "chess", m: "bot", b: 5000 },
    { e: "tab_table", m: "bot" },
    { e: "move", g: "chess", m: "bot", b: 3000 },
    { e: "tab_move", m: "bot" },
    { e: "rejoin", g: "chess", m: "bot" },
  ]);
});

// The second `startFromPath` follows a failed table, so the table still belongs to the first start
// and keeps its mode, quick. The third follows an opened table, so the same call gives `asked:
// false` and is recorded as `rejoin`.
it("distinguishes a reloaded table from a new one, and reports successful retries", async () => {
  const { journey, steps } = createScene();
  journey.startFromPath("/g/hex/quick", true);
  journey.tableFail("hex", "online", "failed");
  journey.retry("table");
  journey.startFromPath("/g/hex/quick", true);
  expect(journey.table("hex", "online", 900)).toEqual({ mode: "quick", asked: true });
  journey.startFromPath("/g/hex/quick", true);
  expect(journey.table("hex", "online", 900)).toEqual({ mode: "online", asked: false });
  const recorded = steps().map(({ e }) => e);
  expect(recorded.filter((e) => e === "start")).toHaveLength(1);
  expect(recorded.slice(-5)).toEqual(["retry", "table", "tab_table", "retry_ok", "rejoin"]);
});

it("counts a chosen table once, even if the player has to sign in first", async () => {
  const { journey, clock, scene, steps } = createScene();
  journey.start("hex", "quick");
  journey.gate("play");
  journey.signIn(true);
  scene.audience = "member";
  await clock.advance(60_000);
  journey.resume("play");
  journey.startFromPath("/g/hex/quick");
  journey.table("hex", "online", 500);
  // The path opened after `resume` adds no second `start`, because the table was already chosen
  // before signing in. Once that table has opened, the same path counts as a new choice.
  expect(steps().map(({ e }) => e)).toEqual(["resume", "table", "tab_table", "gate_table"]);
  journey.startFromPath("/g/hex/quick");
  expect(steps().at(-1)).toEqual({ e: "start", g: "hex", m: "quick" });
});

it("reports the screen of a tap immediately", async () => {
  const { journey, clock, steps } = createScene();
  journey.tap("nav_home");
  journey.screen("/games");
  await clock.advance(1000);
  journey.screen("/settings");
  // No time passes between the change of screen and this tap, yet the tap must carry the new
  // screen.
  journey.tap("nav_home");
  expect(steps().slice(2)).toEqual([{ e: "tap", s: "settings", t: "nav_home" }]);
});

it("counts the events that were dropped, and reports their number", async () => {
  const { journey, sent, events, stored } = createScene();
  // The queue holds 120 steps, so the last of these 121 calls makes one step drop out. The flush
  // then sends four batches of 30, and a fifth with only the number dropped.
  for (let step = 0; step < 121; step++) journey.end("hex", "bot");
  expect(stored().queue).toHaveLength(120);
  journey.flush();
  expect(sent.map((batch) => batch.events.length)).toEqual([30, 30, 30, 30, 1]);
  expect(events().at(-1)).toEqual({ e: "dropped", n: 1 });
});

it("drops a guest's steps once they have an account", () => {
  const { journey, scene, events } = createScene();
  journey.end("hex", "bot");
  scene.audience = "member";
  journey.flush();
  expect(events()).toEqual([{ e: "dropped", n: 1 }]);
});

it.each([
  [429, 3],
  [500, 3],
  [400, 1],
])("retries a batch that was answered %i as often as that makes sense", async (status, times) => {
  const { journey, sent, clock, stored } = createScene(status);
  journey.end("hex", "bot");
  // Five flushes are more than the three attempts allowed, so a further one would show. Moving the
  // clock lets each answer arrive before the next flush.
  for (let attempt = 0; attempt < 5; attempt++) {
    journey.flush();
    await clock.advance(1);
  }
  const [first] = sent;
  // Counting by the first batch's id leaves out batches created later.
  expect(sent.filter(({ batch }) => batch === first!.batch)).toHaveLength(times);
  expect(stored().outbox.every(({ batch }) => batch !== first!.batch)).toBe(true);
});

it("reports that a spectator plays the game that they have watched", () => {
  const { journey, steps } = createScene();
  journey.watchPlay("hex");
  for (const game of ["chess", "hex", "hex"]) {
    journey.startFromPath(`/g/${game}/quick`);
    journey.table(game, "online", 0);
  }
  // `watch_convert` has no game, so `trim` removes the space left after it. It appears once, after
  // the first start of hex, and neither chess nor the second hex game causes it.
  const recorded = steps().map(({ e, g = "" }) => `${e} ${g}`.trim());
  const notable = recorded.filter((step) => /^(start|watch_convert)/.test(step));
  expect(notable).toEqual(["start chess", "start hex", "watch_convert", "start hex"]);
});

it("reports the duration of a phase in steps, and ignores a retry that took too long", async () => {
  const { journey, clock, events } = createScene();
  journey.phases.enter("play", "bot");
  journey.retry("connection");
  await clock.advance(2_000_500);
  journey.retryOk("connection");
  journey.flush();
  const times = events().filter(({ e }) => e === "time");
  // The duration may be spread over several events, so their sum is compared: 2,000,500 ms gives
  // 2000, without the remaining half second.
  expect(times.reduce((sum, { n = 0 }) => sum + n, 0)).toBe(2000);
  expect(events().some(({ e }) => e === "retry_ok")).toBe(false);
});
