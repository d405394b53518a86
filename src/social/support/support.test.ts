/*
 * Tests the support logic without rendering anything: building a request from a draft, moving
 * between views, and searching the FAQ. The view tests chain functions that each take a place and
 * return the next one, starting from `SUPPORT_START`.
 */
import { expect, it } from "vitest";
import { applyLanguage } from "@/i18n/language";
import { loadTexts } from "@/i18n/texts";
import { translate } from "@/i18n/translation";
import { findQuestions } from "./faq";
import { readyToSend } from "./support";
import {
  chooseTopic,
  draftOf,
  goBack,
  openForm,
  SUPPORT_START,
  search,
  showSent,
  writeDraft,
} from "./supportViews";

// Each row has topic, subject, message and the expected request, or null if it can't be sent. The
// dice emoji takes two UTF-16 units, so 160 of them in the subject show that the cut counts whole
// characters and doesn't split one.
it.each([
  [
    "suggestion",
    "",
    "\n\n  Louder dice \nplease",
    { subject: "Louder dice", message: "Louder dice \nplease" },
  ],
  ["criticism", "", "🎲".repeat(200), { subject: "🎲".repeat(160), message: "🎲".repeat(200) }],
  ["suggestion", "", " \n ", null],
  ["game_request", "Hokm", "", { subject: "Hokm", message: "" }],
  ["bug", "The board went blank", "", null],
] as const)('builds the request from a draft: %s, "%s"', (topic, subject, message, sent) => {
  expect(readyToSend(topic, { subject, message })).toEqual(sent);
});

it("keeps one draft per topic, and one for all feedback, until it is sent", () => {
  const draft = { subject: "Code", message: "never arrives" };
  let place = writeDraft(openForm(SUPPORT_START), draft);
  place = chooseTopic(place, "gameplay");
  expect(draftOf(place).subject).toBe("");
  place = writeDraft(openForm(place, "suggestion"), { subject: "", message: "Louder dice" });
  // Switching from suggestion to criticism keeps the text, since both kinds of feedback share a
  // draft.
  place = chooseTopic(place, "criticism");
  expect(draftOf(place).message).toBe("Louder dice");
  place = showSent(place, null);
  expect(draftOf(place).message).toBe("");
  // Sending the feedback cleared just that draft; the one written first, under `account`, is still
  // there.
  expect(draftOf(chooseTopic(place, "account"))).toEqual(draft);
});

it("Back returns to the previous view", () => {
  const searching = search(SUPPORT_START, "gems");
  expect(searching.view).toBe("faq");
  // `fromFaq` makes the first step back lead to the search with its query. That step resets the
  // flag, so the second one leads to the menu and empties the query.
  const form = openForm({ ...searching, fromFaq: true }, "bug");
  expect(goBack(form)).toMatchObject({ view: "faq", query: "gems", fromFaq: false });
  expect(goBack(goBack(form))).toMatchObject({ view: "menu", query: "" });
  expect(goBack({ ...SUPPORT_START, view: "detail" }).view).toBe("history");
});

/**
 * Flattens the groups to ids in display order, which is why `[0]` can check the first hit.
 */
const found = (query: string, isMember = false) =>
  findQuestions(query, "all", isMember, translate).flatMap(({ questions }) =>
    questions.map(({ id }) => id),
  );

it("finds questions by the suggested search words, in both languages", async () => {
  // The search reads translated texts, so they have to be loaded before the first query.
  await loadTexts("support", "website");
  await applyLanguage("fa");
  expect([found("الماس"), found("ورود")[0], found("گوشی الماس")]).toEqual([
    ["progress"],
    "code",
    ["progress"],
  ]);
  await applyLanguage("en");
  expect([found("gems"), found("code")[0], found("gems chess")]).toEqual([
    ["progress"],
    "code",
    [],
  ]);
  // The empty query lists everything, which leaves membership as the sole reason for "guest" to be
  // missing.
  expect([found("").includes("guest"), found("", true).includes("guest")]).toEqual([true, false]);
});
