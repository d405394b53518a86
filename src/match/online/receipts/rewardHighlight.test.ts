import { expect, test } from "vitest";
import { chooseRewardHighlight } from "./rewardHighlight";
import type { MatchRewards, RankResult } from "./rewardRecords";

const rewards = { state: "ready", missions: [{ completed: true }, {}] } as MatchRewards;
const climbing = (ascent: object, decision = "accepted") =>
  ({ decision, ascent: { factors: { gate: 1 }, campAfter: 2, ...ascent } }) as RankResult;

test.each([
  [climbing({ reachedSummit: true }, "walkover"), { kind: "rankDecision", decision: "walkover" }],
  [climbing({ reachedCamp: true, factors: { gate: 0 } }), { kind: "gateClosed" }],
  [climbing({ reachedSummit: true, reachedCamp: true }), { kind: "summit" }],
  [climbing({ reachedCamp: true }), { kind: "camp", camp: 2 }],
  [climbing({}), { kind: "mission", count: 1 }],
  [null, { kind: "mission", count: 1 }],
])("what matters most is told first (%#)", (rank, highlight) => {
  expect(chooseRewardHighlight(rank, rewards)).toEqual(highlight);
});
