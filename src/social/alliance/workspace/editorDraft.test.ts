/*
 * Checks the two rules of the editor draft: saving sends only what was edited here, and changes by
 * others flow into untouched fields.
 */
import { expect, it } from "vitest";
import { changeOf, draftOf, followNews } from "./editorDraft";

const opened = { name: "یاران", description: null, joinPolicy: "open", tag: "yaran" } as const;

it("saves only fields that were edited here", () => {
  const draft = draftOf(opened);
  // Outer spaces and a blank description count as unedited, since null and "" are treated alike.
  expect(changeOf({ ...draft, name: " یاران ", description: "  " }, opened)).toEqual({});
  const edited = { ...draft, name: "کوه‌نوردان", joinPolicy: "invite_only", tag: "kuh12" } as const;
  const now = { ...opened, description: "سلام" };
  // The description differs from now but not from opened, so the other person's text isn't
  // overwritten. The tag needs changesTag.
  expect(changeOf(edited, now)).toEqual({ name: "کوه‌نوردان", joinPolicy: "invite_only" });
  expect(changeOf({ ...edited, changesTag: true }, now)).toHaveProperty("tag", "kuh12");
  const taken = { ...now, tagChangeableAt: 1_800_000_000 };
  expect(changeOf({ ...edited, changesTag: true }, taken)).not.toHaveProperty("tag");
  expect(changeOf(edited, { ...now, name: "کوه‌نوردان" })).toEqual({ joinPolicy: "invite_only" });
});

it("follows changes by others, except for fields that are being edited", () => {
  const edited = { ...draftOf(opened), name: "کوه‌نوردان" };
  // The same object comes back when there is no news.
  expect(followNews(edited, opened)).toBe(edited);
  const now = { ...opened, name: "دوستان", description: "سلام" };
  const followed = followNews(edited, now);
  expect(followed).toMatchObject({ name: "کوه‌نوردان", description: "سلام" });
  // The followed description also moved into opened, so it doesn't look like an edit.
  expect(changeOf(followed, now)).toEqual({ name: "کوه‌نوردان" });
  expect(changeOf({ ...followed, description: "" }, now)).toHaveProperty("description", "");
});
