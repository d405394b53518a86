/*
 * Checks the order of a list of missions, and the choice of the single one for the home screen.
 * Unfinished missions are compared by `progress / target`, with a target of 10 unless a case
 * overrides it.
 */
import { expect, it } from "vitest";
import { inOrder, missionInFocus } from "./missionOrder";
import type { Mission } from "./missionTypes";

const mission = (id: string, progress: number, more: Partial<Mission> = {}) =>
  ({
    id,
    period: "daily",
    target: 10,
    progress,
    complete: false,
    claimed: false,
    deferred: false,
    ...more,
  }) as Mission;
const weekly = { period: "weekly" } as const;
const complete = { complete: true };
const claimed = { complete: true, claimed: true };

it("sorts missions: claimable ones first, then by progress, completed ones last", () => {
  const missions = [
    mission("done", 10, claimed),
    mission("far", 1),
    mission("nobody asked for", 3, { target: 0 }),
    mission("near", 9),
    mission("ready", 10, complete),
    mission("ready too", 12, complete),
  ];
  // Claimable missions tie and keep their input order, so 12 doesn't overtake 10. A target of 0 is
  // treated as 1, which gives 3 / 1 = 3, ahead of 9 / 10 = 0.9.
  const order = ["ready", "ready too", "nobody asked for", "near", "far", "done"];
  expect(inOrder(missions).map(({ id }) => id)).toEqual(order);
});

// A claimable mission wins even if it is deferred. At equal shares of 0.5 the daily one wins, but
// a weekly 0.5 beats a daily 0.4.
it.each([
  ["old", [mission("near", 9), mission("old", 10, { ...complete, deferred: true })]],
  ["today's", [mission("the week's", 5, weekly), mission("today's", 5)]],
  ["the week's", [mission("today's", 4), mission("the week's", 5, weekly)]],
  [undefined, [mission("done", 10, claimed)]],
])("home shows %s", (id, missions) => {
  expect(missionInFocus(missions)?.id).toBe(id);
});
