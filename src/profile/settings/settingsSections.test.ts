/*
 * Checks which sections a member or a visitor gets and in what order, and how a group without a
 * text is named.
 */
import { expect, test } from "vitest";
import { defaultSettingsSchema } from "@/account/settings/settingsSchema";
import { groupName, settingsSections } from "./settingsSections";

/**
 * The order matters, because the ids are compared as a list.
 */
const MEMBERS = ["notifications", "privacy", "account", "help"];
/**
 * A group with only this setting has nothing left for a subpage, so it gets no section.
 */
const quick = { key: "sound", type: "boolean", default: true, quick: true } as const;
/**
 * Without `quick` the setting belongs to the subpage, so its group appears, ahead of the fixed
 * sections.
 */
const extra = { key: "fast", type: "boolean", default: true } as const;

test.each([
  ["a member", defaultSettingsSchema(), true, MEMBERS],
  ["a member whose server names none of them", [], true, MEMBERS],
  ["a visitor", defaultSettingsSchema(), false, ["help"]],
  [
    "who is offered a new group",
    [{ group: "play", settings: [extra] }],
    true,
    ["play", ...MEMBERS],
  ],
  [
    "who finds all of a group on the first page",
    [{ group: "play", settings: [quick] }],
    true,
    MEMBERS,
  ],
])("%s see their sections", (_who, schema, isMember, ids) => {
  expect(settingsSections(schema, isMember).map(({ id }) => id)).toEqual(ids);
});

test("a group that only the server knows is called by its id", () => {
  // The translator returns its key, so a result of "settings.groups.tomorrow" would mean that a
  // text was wrongly assumed to exist.
  expect(groupName("tomorrow", (key) => key)).toBe("tomorrow");
});
