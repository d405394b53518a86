/*
 * Checks rents, bids, sale prices and the bots' valuations against fixed numbers. States come from
 * `position`, which takes just the fields that matter to a case, or from the prepared `positions`.
 */
import { describe, expect, it } from "vitest";
import { mortgageInterest } from "./board";
import { bidLimit, buildScore, cashReserve, deedGain, tradePlan, tradeValue } from "./policy";
import { buildingSaleValue, minimumBid, rentFor } from "./property";
import { position, positions } from "./testPosition";

describe("costs and limits", () => {
  const estate = position({
    owned: { 1: [1, 3, 6, 8, 9, 12], 2: [5, 15, 25, 35, 28], 3: [37, 39] },
    mortgages: { 3: true, 15: true, 39: true },
    buildings: { 6: 1, 8: 2, 9: 4 },
  });

  // Player 4 visits with a dice total of 7, so one utility costs 4 × 7 = 28.
  it.each([
    [1, 4, "doubled in a complete district, even if other streets are mortgaged"],
    [3, 0, "the street is mortgaged"],
    [9, 600, "with a hotel"],
    [5, 200, "with all four stations"],
    [12, 28, "four times the dice with one utility"],
    [20, 0, "the park has no deed"],
  ])("rent on space %i is %i: %s", (space, rent) => {
    expect(rentFor(estate, space, 4, 7)).toBe(rent);
    // Owners pay nothing on their own space. For a space without an owner, this repeats the visit
    // by player 4.
    expect(rentFor(estate, space, estate.owners[space] ?? 4, 7)).toBe(0);
  });

  it("the lowest bid is half the price of a deed, or 1 for a building", () => {
    const { auction } = positions.auction;
    const fresh = { ...auction!, position: 12, highBid: 0, highBidder: null };
    expect(minimumBid(fresh)).toBe(75);
    expect(minimumBid({ ...fresh, highBid: 75, highBidder: 2 })).toBe(76);
    expect(minimumBid({ ...fresh, kind: "building" })).toBe(1);
    expect(mortgageInterest(37)).toBe(18);
  });

  it("the price of a sale depends on the earlier lines of the order", () => {
    // The fourth building on 37 has a recorded price of 37, which sells for half, rounded down:
    // 18. Once an earlier line has sold it, the next one brings 100.
    const state = position({
      owned: { 1: [37, 39] },
      buildings: { 37: 4, 39: 3 },
      buildingPrices: { "37:4": 37 },
    });
    const sell = { type: "sell", position: 37 } as const;
    expect(buildingSaleValue(state, 37, false)).toBe(18);
    expect(buildingSaleValue(state, 37, false, [sell])).toBe(100);
    // Of the 4 + 3 buildings, six remain after the first sale, and the group brings 6 × 100. After
    // a sale of the whole group, nothing is left to sell.
    expect(buildingSaleValue(state, 39, true, [sell])).toBe(600);
    expect(buildingSaleValue(state, 39, true, [{ type: "sellGroup", position: 37 }])).toBe(0);
  });
});

describe("what a deed is worth", () => {
  const opening = position({ round: 1 });

  it("includes its future income, of which bots bid a share", () => {
    expect(deedGain(opening, 5, 1, "expert")).toBeCloseTo(216.25);
    // The gain of 216.25 is multiplied by each level's `bidFactor` and rounded down: 90.8, 170.8
    // and 190.3 become 90, 170 and 190. The `completion` weight plays no part, as this is the
    // player's first deed in the district.
    const limits = (["easy", "medium", "expert"] as const).map((level) =>
      bidLimit(opening, 5, 1, level),
    );
    expect(limits).toEqual([90, 170, 190]);
    // A score of 12.2 is 9 + 0.16 × 20, where 0.16 is the increase in rent divided by the building
    // price. Space 5 has no table of rents and gets the fixed -50.
    expect(buildScore(opening, 1, 1, "medium")).toBeCloseTo(12.2);
    expect(buildScore(opening, 5, 1, "medium")).toBe(-50);
  });

  it("leaves an expert without a reserve in the last two rounds", () => {
    // No deeds are owned here, so the expected rent is 0 and just the fixed reserve shows. Three
    // rounds are left in round 8 and two in round 9.
    expect([8, 9].map((round) => cashReserve(position({ round }), 1, "expert"))).toEqual([40, 0]);
  });

  it("makes bots trade for it if it completes a district", () => {
    // Player 1 holds 37 and needs 39 to complete the district. Player 3 owns nothing, so the
    // second plan has no deed to ask for.
    const state = position({ owned: { 1: [37, 5], 2: [39, 12] } });
    const plan = tradePlan(state, 1, 2, "medium")!;
    expect(plan.wanted).toBe(39);
    expect(tradePlan(state, 2, 3, "medium")).toBeNull();
    // Nobody owns space 6 in this state, so the requested deed makes the offer invalid.
    const offer = {
      ...positions.offer.trade!,
      requestedDeeds: [6],
      offeredDeeds: [5],
      senderRedeems: [],
      offeredCards: [],
    };
    expect(tradeValue(state, offer, 1, "medium")).toBe(-Infinity);
  });
});
