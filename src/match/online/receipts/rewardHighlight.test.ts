/*
 * Checks which reward is chosen when a result offers several. Each row combines a rank, rewards
 * and a partial ascent context with the one highlight expected from them.
 */
import { expect, test } from "vitest";
import type { AscentEntry } from "@/season/seasonRecords";
import { NO_ASCENT } from "./ascentContext";
import { chooseRewardHighlight } from "./rewardHighlight";
import type { MatchRewards, RankResult } from "./rewardRecords";

/**
 * One of the two missions is completed, so a mission highlight has a count of 1.
 */
const done = { state: "ready", missions: [{ completed: true }, {}] } as MatchRewards;
const none = { state: "ready", missions: [] } as unknown as MatchRewards;
const entry = { altitudeCm: 1 } as AscentEntry;
const ahead = { entry, aheadCm: 40 };
/**
 * By default an accepted gain with an open gate and camp 2. Given ascent fields replace these
 * whole, so a row that closes the gate passes the complete factors.
 */
const climbing = (ascent: object, delta = 1, decision = "accepted") =>
  ({ delta, decision, ascent: { factors: { gate: 1 }, campAfter: 2, ...ascent } }) as RankResult;

// Most rows include a lesser reward that must lose. A loss of points shows the next climber even
// though a mission was completed.
test.each([
  [
    climbing({ reachedSummit: true }, 1, "walkover"),
    done,
    {},
    { kind: "rankDecision", decision: "walkover" },
  ],
  [climbing({ reachedCamp: true, factors: { gate: 0 } }), done, { ahead }, { kind: "gateClosed" }],
  [climbing({}, -1), done, { ahead }, { kind: "next", ...ahead }],
  [climbing({ reachedSummit: true, reachedCamp: true }), done, { ahead }, { kind: "summit" }],
  [climbing({ reachedCamp: true }), done, {}, { kind: "camp", camp: 2 }],
  [climbing({}), done, { passed: entry }, { kind: "mission", count: 1 }],
  [climbing({}), none, { passed: entry, station: 2 }, { kind: "overtook", entry }],
  [climbing({}), none, { station: 2, ahead }, { kind: "station", station: 2 }],
  [climbing({}), none, { ahead }, { kind: "next", ...ahead }],
  [null, done, {}, { kind: "mission", count: 1 }],
  [null, null, {}, null],
])("shows the most important reward first (%#)", (rank, rewards, context, highlight) => {
  expect(chooseRewardHighlight(rank, rewards, { ...NO_ASCENT, ...context })).toEqual(highlight);
});
