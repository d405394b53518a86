/*
 * Checks for each kind of notification in the table which sentence it reads, which path it opens
 * and, where given, which picture it gets. The rows concentrate on incomplete payloads: a missing
 * name, an unknown game, no public id, an empty translation or a season without honor or camp.
 */
import { beforeAll, expect, it } from "vitest";
import { type Notification, sentenceOf } from "@/account/inbox/notification";
import { loadMissingTexts, loadTexts } from "@/i18n/texts";
import { setLanguage, translation } from "@/i18n/translation";
import { artworkOf, pathOf } from "./notificationLooks";

// The sentences come from the loaded texts, so the language and the texts have to be ready before
// the first case.
beforeAll(async () => {
  setLanguage("en");
  await loadTexts("notifications", "damavand");
  await loadMissingTexts("en");
});

const lina = { publicId: "ab12cd", name: "Lina" };

// The columns are type, payload, sentence, path and an optional picture. The table is built before
// `beforeAll` runs, so it holds finished sentences and can't call `t`.
it.each<[Notification["type"], Notification["payload"], string, string, string?]>([
  [
    "party.invite",
    { user: { publicId: "ab12cd", name: null }, gameId: "unheardOf" },
    "Unknown player invited you to a game of this game.",
    "/party?invited",
  ],
  ["friend.request", { user: lina }, "Lina wants to be your friend.", "/friends?tab=requests"],
  [
    "party.invite",
    { user: lina, gameId: null },
    "Lina invited you to their party.",
    "/party?invited",
  ],
  ["chat.direct.unread", { user: lina }, "Lina sent you a direct message.", "/dm/ab12cd"],
  [
    "chat.direct.unread",
    { user: { ...lina, publicId: null } },
    "Lina sent you a direct message.",
    "/notifications",
  ],
  [
    "season.recognized",
    { seasonKey: "1405-10", honor: "archer", camp: 5 },
    "The season is over and you earned the title “Archer”.",
    "/seasons/hall?season=1405-10",
    "honorArcher",
  ],
  [
    "season.recognized",
    { camp: 3 },
    "Your season ended at camp 3 on Damavand. Your result is in the hall of honors.",
    "/seasons/hall",
    "camp3",
  ],
  ["season.recognized", {}, "Your final season result is ready.", "/seasons/hall", "homeDamavand"],
  ["platform.broadcast", { title: { fa: "جام", en: "Cup" } }, "Cup", "/activity", "news"],
  ["platform.broadcast", { title: { fa: "جام", en: "" } }, "جام", "/activity"],
  [
    "game.reminder",
    { gameId: "chess" },
    "How about another round of Chess?",
    "/g/chess",
    "notifications",
  ],
])("%s %j reads “%s” and opens %s", (type, payload, sentence, path, artwork) => {
  const item = { id: "a", seq: 1, type, payload, read: false, at: null };
  // Knows one game, so "unheardOf" has no title and its sentence says "this game".
  const titleOf = (gameId: string) => (gameId === "chess" ? "Chess" : undefined);
  const said = sentenceOf(item, { t: translation.get().t, language: "en", titleOf });
  // Removes the invisible Unicode isolates that keep inserted names from disturbing the text
  // direction. The sentences in the table are written without them.
  expect(said.replace(/[\u2068\u2069]/g, "")).toBe(sentence);
  expect(pathOf(item)).toBe(path);
  if (artwork) expect(artworkOf(item)).toBe(artwork);
});
