// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { parseHomeNotice, storedNotice, storeNotice } from "./homeNotice";

const RAW = {
  id: 7,
  type: "event",
  title: { fa: " شب یلدا ", en: "  " },
  body: { fa: "", en: "" },
  publishedAt: "2026-12-20T18:00:00Z",
  startsAt: "2026-12-21T18:00:00Z",
  endsAt: "2026-12-22T06:00:00Z",
  action: { kind: "game", gameId: "backgammon" },
};

beforeEach(() => localStorage.clear());

it("uses the Persian text if there is no English one", () => {
  expect(parseHomeNotice(RAW)).toMatchObject({ title: { fa: "شب یلدا", en: "شب یلدا" }, id: 7 });
});

it.each([
  ["that is a text", "news"],
  ["with an id of the wrong kind", { ...RAW, id: "7" }],
  ["without a Persian title", { ...RAW, title: { fa: " ", en: "Yalda" } }],
  ["whose title is too long", { ...RAW, title: { fa: "ی".repeat(241) } }],
  ["without a body", { ...RAW, body: null }],
  ["that was never published", { ...RAW, publishedAt: null }],
  ["that begins at no time", { ...RAW, startsAt: "soon" }],
  ["whose time is padded", { ...RAW, endsAt: RAW.endsAt.padEnd(41) }],
])("ignores a notice %s", (_, raw) => {
  expect(parseHomeNotice(raw)).toBeNull();
});

it.each([
  ["a game that no address can name", { kind: "game", gameId: "Chess/../login" }],
  ["something else than a game", { kind: "shop", gameId: "chess" }],
])("omits the button to %s", (_, action) => {
  expect(parseHomeNotice({ ...RAW, action })).toMatchObject({ id: 7, action: null });
});

it("shows the last visit's notice for a week, but not after its end", () => {
  const day = 86_400_000;
  const saved = Date.parse("2026-12-20T20:00:00Z");
  vi.useFakeTimers({ now: saved });
  storeNotice(parseHomeNotice({ ...RAW, endsAt: null }));
  expect(storedNotice(saved + 6 * day)?.id).toBe(7);
  expect(storedNotice(saved + 8 * day)).toBeNull();
  storeNotice(parseHomeNotice(RAW));
  expect(storedNotice(saved + day)?.id).toBe(7);
  expect(storedNotice(saved + 2 * day)).toBeNull();
  vi.useRealTimers();
});
