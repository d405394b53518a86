// @vitest-environment happy-dom
import { afterEach, expect, it, vi } from "vitest";
import { sessionToken } from "@/core/session/sessionToken";
import { type DeviceResultBody, reportDeviceResult, seatPlan } from "./deviceResult";

const RESULT: DeviceResultBody = {
  game: "hex",
  seats: ["me", "bot"],
  rankings: [1, 2],
  tiers: [],
  draw: false,
  moves: 31,
  durationSeconds: 240,
  key: "3f2504e0-4f89-41d3-9a0c-0305e82c3301",
};
afterEach(() => vi.restoreAllMocks());

it("puts the person in the first seat and bots in the others", () => {
  expect(seatPlan(4, 2)).toEqual(["me", "guest", "bot", "bot"]);
  expect(seatPlan(3, 0)).toEqual(["guest", "guest", "guest"]);
});

it("reports a match only in the session that started it", async () => {
  const fetched = vi.spyOn(globalThis, "fetch").mockResolvedValue(new Response("{}"));
  sessionToken.set("1|mine");
  expect(await reportDeviceResult(RESULT, null)).toBe("skipped");
  expect(await reportDeviceResult(RESULT, "2|another")).toBe("skipped");
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  expect(await reportDeviceResult(RESULT, "1|mine")).toBe("skipped");
  expect(fetched).not.toHaveBeenCalled();

  vi.spyOn(navigator, "onLine", "get").mockReturnValue(true);
  expect(await reportDeviceResult(RESULT, "1|mine")).toBe("sent");
  expect(String(fetched.mock.calls[0]![0])).toMatch(/\/device\/results$/);
});
