/*
 * Checks the rematch offers against scripted server answers and a manual clock. `createScene`
 * writes requests, entered matches and error keys into one log, so the tests can compare their
 * order as well as the phase that results. Most cases are about offers whose fate is uncertain:
 * expired, answered late, or sent without a readable response.
 */
import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import { createRematchOffers } from "./rematchOffers";

/**
 * Answers are used up in order, one for each request. Null, or no answer left, stands for a
 * response with status 500.
 */
function createScene(...answers: (object | null)[]) {
  const clock = createManualClock(1_060_000);
  const log: string[] = [];
  const scene = { live: "7" };
  const offers = createRematchOffers(
    {
      // Read through a function, so a test can change the match while a request is still running.
      endedMatch: () => scene.live,
      // The device's clock is a minute ahead.
      localTime: (seconds) => (seconds + 60) * 1000,
      // The expiry 1020 used below becomes 1,080,000 on this device, which is 20 seconds after the
      // clock's start.
      onEnterMatch: (id) => log.push(`enter ${id}`),
      onError: (key) => log.push(key),
    },
    {
      clock,
      request: (async (path: string, { method }: { method: string }) => {
        log.push(`${method} ${path}`);
        const data = answers.shift() ?? null;
        return { status: data ? 200 : 500, ok: data !== null, data };
      }) as never,
    },
  );
  return { offers, clock, log, scene };
}

const PATH = "/matches/7/rematch";

it.each<[string, object | null, string]>([
  ["was accepted meanwhile", { status: "matched", matchId: "8" }, "enter 8"],
  ["was declined", { status: "declined" }, "declined"],
  ["was never answered", { status: "idle" }, "expired"],
  ["cannot be read", null, "expired"],
])("reads again when an offer has expired: it %s", async (_, answer, outcome) => {
  const { offers, clock, log } = createScene({ status: "offered", expiresAt: 1020 }, answer);
  await offers.want();
  expect(offers.view.get()).toEqual({ phase: { kind: "offered", until: 1_080_000 }, busy: false });
  // The second read comes 750 ms after the offer's end: nothing at 20,749 ms, the request at
  // 20,750.
  await clock.advance(20_749);
  expect(log).toEqual([`POST ${PATH}`]);
  await clock.advance(1);
  const { phase } = offers.view.get();
  // Entering a match isn't an `over` phase, so its outcome is taken from the log. `splice` also
  // removes it there, which leaves just the two requests to compare.
  const said = phase.kind === "over" ? phase.reason : log.splice(2)[0];
  expect([said, log]).toEqual([outcome, [`POST ${PATH}`, `GET ${PATH}`]]);
});

it("reports that the opponent's offer has expired or was withdrawn", async () => {
  const { offers, clock } = createScene({ status: "idle" });
  const outcome = { kind: "over", reason: "withdrawn" };
  offers.setPhase({ kind: "incoming", until: 1_080_000 });
  await clock.advance(20_750);
  expect(offers.view.get().phase).toEqual(outcome);
  offers.setPhase({ kind: "incoming", until: 1_180_000 });
  // The same call that means a refusal of the player's own offer means a withdrawal when the offer
  // was the opponent's.
  offers.declined();
  expect(offers.view.get().phase).toEqual(outcome);
});

it("finds an offer without an event, and ignores older responses", async () => {
  const { offers } = createScene({ status: "declined" }, { status: "incoming", expiresAt: 1020 });
  await offers.refresh();
  // The player isn't waiting for an answer, so `declined` must not show up as a new refusal.
  expect(offers.view.get().phase.kind).toBe("idle");
  await offers.refresh();
  expect(offers.view.get().phase).toEqual({ kind: "incoming", until: 1_080_000 });
});

it("withdraws an offer that nobody could accept", async () => {
  const { offers, log, scene } = createScene({ status: "offered", expiresAt: 1020 }, {});
  const offering = offers.want();
  // The ended match changes before the response arrives. The offer now exists on the server for a
  // match that the player has left, so it has to be deleted.
  scene.live = "8";
  await offering;
  expect(log).toEqual([`POST ${PATH}`, `DELETE ${PATH}`]);

  const out = createScene({ status: "offered", expiresAt: 1020 }, {});
  await out.offers.want();
  out.offers.leave();
  expect(out.log.at(-1)).toBe(`DELETE ${PATH}`);
});

it("takes back an offer that the server may have received although its response was lost", async () => {
  const offered = { status: "offered", expiresAt: 1020 };
  const sent = [`POST ${PATH}`, `GET ${PATH}`];
  // The first request fails, but reading again finds the offer, so it's shown as if the response
  // had arrived.
  const found = createScene(null, offered);
  await found.offers.want();
  expect(found.offers.view.get().phase.kind).toBe("offered");
  expect(found.log).toEqual(sent);

  // Here the second read fails too. The offer may still exist, which is why leaving sends a DELETE
  // despite the reported error.
  const { offers, log } = createScene(null, null);
  await offers.want();
  offers.leave();
  expect(log).toEqual([...sent, "rematch.failed", `DELETE ${PATH}`]);
});

it("takes an offer back again when the player leaves, if the first request was lost", async () => {
  // The null answers the DELETE of `drop`. The panel is idle at once all the same, and `leave`
  // repeats the request.
  const { offers, log } = createScene({ status: "offered", expiresAt: 1020 }, null, {});
  await offers.want();
  await offers.drop();
  expect(offers.view.get()).toEqual({ phase: { kind: "idle" }, busy: false });
  offers.leave();
  // Leaving twice must not send a third DELETE.
  offers.leave();
  expect(log).toEqual([`POST ${PATH}`, `DELETE ${PATH}`, `DELETE ${PATH}`]);
});

it("keeps the opponent's offer if the own one fails", async () => {
  const { offers, log } = createScene(null);
  offers.setPhase({ kind: "incoming", until: 1_080_000 });
  await offers.want();
  expect(log.at(-1)).toBe("rematch.failed");
  // A failed request says nothing about the opponent's offer, so the player can still accept it.
  expect(offers.view.get().phase.kind).toBe("incoming");
});
