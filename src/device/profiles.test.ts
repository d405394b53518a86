import gameFiles from "virtual:game-files";
import { expect, it } from "vitest";
import { DEVICE_PROFILES } from "./profiles";

it("every game with a table on this device has a profile, and no other", () => {
  const ids = Object.keys(DEVICE_PROFILES);
  expect(ids.sort()).toEqual([...gameFiles.rules].sort());
  expect(DEVICE_PROFILES.snake).toBeUndefined();
  expect(ids.filter((id) => DEVICE_PROFILES[id]!.localSeatCounts.length === 0).sort()).toEqual([
    "duel2048",
    "fleetduel",
    "hokm",
    "math24",
    "minesweeper",
    "tilepairs",
  ]);
});

it("sums the durations of an action's animations", () => {
  const handover = (id: string) => DEVICE_PROFILES[id]!.presentation.handoverMs;
  expect(["ludo", "rps", "chess"].map(handover)).toEqual([2100, 2640, 0]);
});
