/*
 * Checks how `resultFacts` reads an outcome, with a table of cases that share one test body. Each
 * case builds seats, evaluates the outcome for one viewer and compares the verdict, the groups and
 * the duel flag. The groups are compared as text, so their order counts: "31|24" and "24|31" are
 * the same team game, seen by player 1 and by player 2.
 */
import { expect, it } from "vitest";
import type { TableOutcome } from "@/runtime/contract";
import { testSeats } from "../testSeats";
import { resultFacts } from "./resultFacts";

interface Case {
  seats: number;
  teams?: boolean;
  /**
   * Left out, the viewer is player 1. Null is a spectator and isn't replaced by the default, which
   * applies to undefined only.
   */
  me?: number | null;
  outcome: TableOutcome;
  verdict: string;
  /** The players of each group, separated by `|`. */
  groups: string;
  /**
   * Depends on the number of sides, not of players: two teams of two are a duel, three single
   * players aren't.
   */
  duel: boolean;
}

it.each<[string, Case]>([
  [
    "a lost duel",
    { seats: 2, outcome: { ranking: [2, 1] }, verdict: "lose", groups: "1|2", duel: true },
  ],
  [
    "a drawn duel",
    {
      seats: 2,
      outcome: { ranking: [1, 2], draw: true },
      verdict: "draw",
      groups: "1|2",
      duel: true,
    },
  ],
  [
    "third of four",
    {
      seats: 4,
      outcome: { ranking: [3, 4, 1, 2], tiers: [1, 1, 1, 1] },
      verdict: "place",
      groups: "3|4|1|2",
      duel: false,
    },
  ],
  [
    "a team that won",
    {
      seats: 4,
      teams: true,
      outcome: { ranking: [3, 1, 2, 4], tiers: [2, 2] },
      verdict: "teamWin",
      groups: "31|24",
      duel: true,
    },
  ],
  [
    "a team that lost",
    {
      seats: 4,
      teams: true,
      me: 2,
      outcome: { ranking: [3, 1, 2, 4], tiers: [2, 2] },
      verdict: "teamLose",
      groups: "24|31",
      duel: true,
    },
  ],
  [
    "four who share one place",
    {
      seats: 4,
      outcome: { ranking: [1, 2, 3, 4], tiers: [4] },
      verdict: "draw",
      groups: "1|2|3|4",
      duel: false,
    },
  ],
  [
    "a shared first place",
    {
      seats: 3,
      outcome: { ranking: [2, 1, 3], tiers: [2, 1] },
      verdict: "win",
      groups: "2|1|3",
      duel: false,
    },
  ],
  [
    "a game that somebody else played",
    {
      seats: 2,
      me: null,
      outcome: { ranking: [2, 1] },
      verdict: "watch",
      groups: "2|1",
      duel: true,
    },
  ],
])("reads %s", (_, { seats, teams, me = 1, outcome, verdict, groups, duel }) => {
  // `testSeats` gets 0 for a spectator, an id that no ranking here contains, while `resultFacts`
  // gets the null itself.
  const facts = resultFacts(outcome, testSeats(seats, { teams, me: me ?? 0 }), me);
  // Ids are joined without a separator, which is unambiguous while they have one digit.
  const shown = facts.groups.map(({ members }) => members.map((seat) => seat.playerId).join(""));
  expect({ verdict: facts.verdict, groups: shown.join("|"), duel: facts.duel }).toEqual({
    verdict,
    groups,
    duel,
  });
});
