import { expect, it } from "vitest";
import { DEVICE_PROFILES } from "./profiles";
import { botLevelsForTable, seatPlan } from "./seats";

it("puts the person in the first seat and bots in the others", () => {
  expect(seatPlan(4, 2)).toEqual(["me", "guest", "bot", "bot"]);
  expect(seatPlan(3, 0)).toEqual(["guest", "guest", "guest"]);
});

it("gives the person a partner of medium level", () => {
  const { capacity } = DEVICE_PROFILES.hokm!;
  expect(botLevelsForTable(capacity, [1, 2, 3, 4], [2, 3, 4], "expert")).toEqual({
    2: "expert",
    3: "medium",
    4: "expert",
  });
});
