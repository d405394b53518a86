/*
 * Checks which filters the shop offers for a given stock and which items a filter lets through.
 */
import { describe, expect, it } from "vitest";
import type { StoreItem } from "@/account/economy/shopRecords";
import { offeredFilters, offeredSets, shownItems } from "./shelves";

/**
 * Only slug and kind are filled in, the two fields that the filters read; the cast hides the rest.
 */
const item = (slug: string, kind: string) => ({ slug, kind }) as StoreItem;
const island = [
  item("frame-lagoon", "avatar_frame"),
  item("banner-reef", "banner"),
  item("name-aqua", "name_color"),
];

describe("the shop's filters", () => {
  // A filter row needs two entries besides "all". One frame gives one kind and so no row; a ticket
  // adds nothing, as it isn't among the kinds to filter by.
  it.each([
    ["everything", island, ["all", "sets", "avatar_frame", "banner", "name_color"]],
    ["no set that lacks a piece", island.slice(0, 2), ["all", "avatar_frame", "banner"]],
    ["nothing, with one kind alone", island.slice(0, 1), []],
    ["no kind that the shop can't name", [island[0]!, item("x", "ticket")], []],
  ])("offers %s", (_, items, filters) => expect(offeredFilters(items)).toEqual(filters));

  it("shows the pieces of one set", () => {
    // The jade frame belongs to no complete set here, so it shows up among the two frames but not
    // among the island's pieces.
    const items = [item("frame-jade", "avatar_frame"), ...island];
    expect(offeredSets(items)).toEqual(["island"]);
    expect(shownItems(items, "sets", "island")).toEqual(island);
    expect(shownItems(items, "avatar_frame", null)).toHaveLength(2);
  });
});
