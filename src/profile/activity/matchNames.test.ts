/*
 * Checks the finished line in English and Persian, with a bot as partner and with unnamed
 * opponents, whose fallback text depends on the match source.
 */
import { expect, it } from "vitest";
import type { MatchPerson } from "@/account/myMatches";
import { loadMissingTexts, loadTexts } from "@/i18n/texts";
import { setLanguage, translation } from "@/i18n/translation";
import { matchNames } from "./matchNames";

const person = (name: string | null, isBot = false) => ({ name, isBot }) as MatchPerson;

it.each([
  ["en", "online", [person(null, true)], ["Omid", "Lina"], "with Bot vs Omid · Lina"],
  ["fa", "online", [person(null, true)], ["Omid", "Lina"], "همراه ربات در برابر Omid؛ Lina"],
  ["en", "local", [], [null], "vs Guest"],
  ["en", "online", [], [null], "vs Unknown player"],
] as const)("%s, %s: lists all players", async (language, source, partners, names, line) => {
  setLanguage(language);
  await loadTexts("activity");
  await loadMissingTexts(language);
  const opponents = names.map((name) => person(name));
  const said = matchNames({ source, partners, opponents }, { t: translation.get().t, language });
  // Strips the invisible direction marks U+2068 and U+2069 that isolate names in mixed text, so
  // the expected lines can be written as plain strings.
  expect(said.replace(/[\u2068\u2069]/g, "")).toBe(line);
});
