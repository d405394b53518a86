// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { fetchMatchRank, fetchMatchRewards } from "./rewardReads";

const answerWith = (body: object) => vi.stubGlobal("fetch", async () => Response.json(body));

// Keeps the stubbed `fetch` of one test from answering the next.
afterEach(() => vi.unstubAllGlobals());

it("reads a tier and a reason that only newer servers know", async () => {
  const rank = { delta: 3, before: 1, total: 4, matches: 2, requiredMatches: 5 };
  answerWith({ ...rank, tier: "mythic", decision: "appealed" });
  const { kind, value } = await fetchMatchRank("m");
  expect(kind).toBe("ready");
  // The unknown tier becomes null, while the unknown decision is kept as text. A missing ascent
  // doesn't make the result unreadable.
  expect(value).toMatchObject({ ...rank, tier: null, decision: "appealed", ascent: null });
});

it("reads rewards with missing parts", async () => {
  answerWith({
    state: "ready",
    missions: [{ id: 5, titleKey: "t", before: 0, after: 1, target: 3 }],
  });
  const { kind, value } = await fetchMatchRewards("m");
  expect(kind).toBe("ready");
  // The numeric id 5 is turned into text, and the missing parts become null instead of failing the
  // whole read.
  expect(value).toMatchObject({ xp: null, level: null, missions: [{ id: "5", after: 1 }] });
});
