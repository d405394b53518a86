import { expect, it } from "vitest";
import { createManualClock } from "@/core/manualClock";
import type { ApiRequestOptions, apiRequest } from "@/core/requests/request";
import { createAuthJourney } from "./authJourney";

const ATTEMPT = "a".repeat(64);
const FACTS = { surface: "web", locale: "fa", context: "page", capability: "google" } as const;

function open(attempt: unknown = ATTEMPT) {
  const clock = createManualClock();
  const seen: unknown[] = [];
  const request = async (path: string, { body }: ApiRequestOptions = {}) => {
    if (path.endsWith("events")) seen.push((body as { method: string }).method);
    return { ok: true, status: 200, data: { attempt } };
  };
  const world = { request: request as typeof apiRequest, clock };
  return { journey: createAuthJourney(FACTS, world), clock, seen };
}

it("reports choices made before the attempt had its id, once per method", async () => {
  const { journey, clock, seen } = open();
  const leave = journey.attach();
  for (const method of ["phone", "email", "phone"]) journey.observe(method);
  expect([seen, journey.header()]).toEqual([[], undefined]);
  await clock.advance(0);
  expect([seen, journey.header()]).toEqual([["phone", "email"], ATTEMPT]);

  // A re-render unmounts and mounts in the same task.
  leave();
  journey.attach();
  await clock.advance(0);
  expect(journey.header()).toBe(ATTEMPT);
  await clock.advance(30 * 60_000);
  journey.observe("google");
  expect([seen.length, journey.header()]).toEqual([2, undefined]);
});

it.each([
  ["the player is in", (journey: ReturnType<typeof open>["journey"]) => journey.finish()],
  ["the screen has gone", (journey: ReturnType<typeof open>["journey"]) => journey.attach()()],
])("is over when %s", async (_name, end) => {
  const { journey, clock } = open();
  const leave = journey.attach();
  await clock.advance(0);
  leave();
  end(journey);
  await clock.advance(0);
  expect(journey.header()).toBeUndefined();
});

it("ignores invalid ids", async () => {
  const { journey, clock, seen } = open("../secret");
  journey.attach();
  await clock.advance(0);
  journey.observe("phone");
  expect([seen, journey.header()]).toEqual([[], undefined]);
});
