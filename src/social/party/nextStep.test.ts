/*
 * Checks which step a party needs next, which role a viewer has and which seat changes are
 * offered. The cases start from the same party, where a leads, a and b play, and c and d sit out,
 * and override only what they are about.
 */
import { expect, it, test } from "vitest";
import { partyNextStep, partyRole } from "./nextStep";
import type { Party } from "./party";
import { planSeatChange } from "./seatChange";

const member = (publicId: string | null) => ({ publicId, name: `name of ${publicId}` });

function partyOf(change: object = {}): Party {
  // Has only the fields needed here, hence the cast. The spread is shallow, so a change to limits
  // replaces the whole object.
  return {
    status: "gathering",
    quickSeats: null,
    gameId: "hokm",
    leaderId: "a",
    members: ["a", "b", "c", "d"].map(member),
    participants: ["a", "b"],
    limits: { match: { min: 2, max: 4 } },
    requireReady: false,
    notReady: [],
    ...change,
  } as unknown as Party;
}

// A running match wins over a quick table. The quick table counts all 4 members, not the 2
// participants. The id "gone" belongs to no member, so no name appears for it.
test.each([
  [
    { status: "in_match", quickSeats: 3 },
    { kind: "playing", names: ["name of a", "name of b"] },
  ],
  [{ quickSeats: 3 }, { kind: "quick", seats: 3, filled: 4 }],
  [{ limits: { match: null } }, { kind: "pickGame" }],
  [{ participants: ["b"] }, { kind: "needMore", min: 2 }],
  [{ participants: ["a", "b", "c"] }, { kind: "seatCount", counts: [2, 4] }],
  [{ notReady: ["b"] }, { kind: "ready" }],
  [
    { requireReady: true, notReady: ["b", "gone"] },
    { kind: "waiting", names: ["name of b"] },
  ],
])("with %o, the next step of a party is %o", (change, step) => {
  expect(partyNextStep(partyOf(change), [2, 4])).toEqual(step);
});

it("allows every number of players within the limits if the game lists none", () => {
  const three = partyOf({ participants: ["a", "b", "c"] });
  expect(partyNextStep(three, null)).toEqual({ kind: "ready" });
  // From 4 to 2 the length is max(0, -1) = 0, so no count is allowed, although four participants
  // reach the minimum.
  const twisted = partyOf({ limits: { match: { min: 4, max: 2 } }, participants: [..."abcd"] });
  expect(partyNextStep(twisted, [])).toEqual({ kind: "seatCount", counts: [] });
});

test.each([
  ["a", "leader"],
  ["b", "seated"],
  ["c", "bench"],
  [null, "bench"],
])("%s is %s", (me, role) => expect(partyRole(partyOf(), me)).toBe(role));

it("a member can be added to the players, or change places with one", () => {
  // Gives false if the plan isn't a swap, which fails the comparison.
  const swapped = (publicId: string) => {
    const plan = planSeatChange(partyOf(), [2], publicId);
    return plan?.kind === "swaps" && plan.swaps.map(({ participants }) => participants);
  };
  expect(swapped("c")).toEqual([
    ["c", "b"],
    ["a", "c"],
  ]);
  expect(swapped("b")).toEqual([
    ["a", "c"],
    ["a", "d"],
  ]);
  expect(planSeatChange(partyOf(), null, "c")).toEqual({
    kind: "toggle",
    participants: ["a", "b", "c"],
  });
  expect(planSeatChange(partyOf({ status: "in_match" }), null, "c")).toBeNull();
});
