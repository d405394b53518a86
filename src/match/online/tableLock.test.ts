/*
 * Checks with two overlapping holds that the one made with `true` blocks updates until its own
 * release, whatever the other does.
 */
import { expect, it } from "vitest";
import { updateHeld } from "@/core/update/updateHolds";
import { holdTable } from "./tableLock";

it("prevents updates from reloading the page while a result is visible", () => {
  const leaveMatch = holdTable(false);
  expect(updateHeld()).toBe(false);
  const leaveResult = holdTable(true);
  leaveMatch();
  expect(updateHeld()).toBe(true);
  leaveResult();
  expect(updateHeld()).toBe(false);
});
