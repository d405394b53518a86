import { expect, it } from "vitest";
import { DEVICE_PROFILES } from "./profiles";
import { botLevelsForTable } from "./seats";

it("gives the person a partner of medium level", () => {
  const { capacity } = DEVICE_PROFILES.hokm!;
  expect(botLevelsForTable(capacity, [1, 2, 3, 4], [2, 3, 4], "expert")).toEqual({
    2: "expert",
    3: "medium",
    4: "expert",
  });
});
