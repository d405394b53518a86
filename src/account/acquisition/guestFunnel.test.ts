// @vitest-environment happy-dom
import { beforeEach, expect, it, vi } from "vitest";
import { registration } from "@/core/session/registration";
import { sessionToken } from "@/core/session/sessionToken";
import {
  markGuestHeldAccount,
  reportDevicePlay,
  trackGuestAuth,
  trackGuestEnter,
} from "./guestFunnel";

const sent = vi.hoisted(() => [] as [path: string, body: Record<string, unknown>][]);
vi.mock("@/core/requests/request", () => ({
  apiRequest: async (path: string, { body }: { body: Record<string, unknown> }) => {
    sent.push([path, body]);
    return { ok: true, status: 200, data: null };
  },
}));

/**
 * Reports of members have no `event` in their body, so they are shown as path and kind.
 */
const events = () => sent.map(([path, body]) => body.event ?? `${path} ${body.kind}`);

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  sessionToken.clear();
  // Empties the array in place, since the mock keeps pushing to this same one.
  sent.length = 0;
});

it("counts each step of a guest once, up to the creation of an account", () => {
  trackGuestEnter();
  // The second solo table is dropped because the tab's list of sent steps already contains it.
  for (let table = 0; table < 2; table++) reportDevicePlay("solo", null);
  reportDevicePlay("bot", null);
  trackGuestAuth(true);
  expect(events()).toEqual(["guest_enter", "guest_play_solo", "guest_play_bot", "guest_signup"]);
});

it("counts the account of a guest who arrived offline", () => {
  const network = vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  // Offline, the entry itself isn't sent, but the tab is still marked as entered. Without that
  // mark, `trackGuestAuth` would ignore the sign-in below.
  trackGuestEnter();
  network.mockRestore();
  trackGuestAuth(false);
  expect(events()).toEqual(["guest_signin"]);
});

it("doesn't count visitors who have had an account in this tab", () => {
  markGuestHeldAccount();
  trackGuestEnter();
  reportDevicePlay("solo", null);
  // `trackAcquisition` lets the last steps through without looking for an earlier account, so
  // `trackGuestAuth` has to check that itself.
  trackGuestAuth(false);
  expect(events()).toEqual([]);
});

it("reports a member's tables on this device with the session that opened them", () => {
  sessionToken.set("7|secret");
  // Not sent, because the session isn't registered yet. The next call but one fails for another
  // reason: its token isn't the current session's. Only the last call meets both conditions.
  reportDevicePlay("local", "7|secret");
  registration.mark("7|secret");
  reportDevicePlay("local", "6|other");
  reportDevicePlay("solo", "7|secret");
  expect(events()).toEqual(["/auth/journey/local-play solo"]);
});

it("includes the origin of the first visit as long as it is stored", () => {
  // Without `v: 1` and a recent time, the record would be ignored. The empty campaign is left out
  // of the event, as are `v` and `at`.
  const touch = { v: 1, at: Date.now(), entry: "game", utmSource: "insta", utmCampaign: "" };
  localStorage.setItem("tarnivo.first-touch.v1", JSON.stringify(touch));
  trackGuestEnter();
  expect(sent[0]?.[1]).toEqual({
    event: "guest_enter",
    surface: "web",
    entry: "game",
    utmSource: "insta",
  });
});
