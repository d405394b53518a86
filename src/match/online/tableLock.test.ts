import { expect, it } from "vitest";
import { updateHeld } from "@/core/update/updateHolds";
import { holdTable } from "./tableLock";

it("keeps an update from reloading the page while the result of a match is on show", () => {
  const leaveMatch = holdTable(false);
  expect(updateHeld()).toBe(false);
  const leaveResult = holdTable(true);
  leaveMatch();
  expect(updateHeld()).toBe(true);
  leaveResult();
  expect(updateHeld()).toBe(false);
});
