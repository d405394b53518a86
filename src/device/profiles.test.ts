import gameFiles from "virtual:game-files";
import { expect, it } from "vitest";
import { DEVICE_PROFILES } from "./profiles";

it("has a profile for every game with a device table, and for no other", () => {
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

it("adds up the time in which an action is shown", () => {
  const handover = (id: string) => DEVICE_PROFILES[id]!.presentation.handoverMs;
  expect(["ludo", "rps", "chess"].map(handover)).toEqual([2100, 2640, 0]);
});
