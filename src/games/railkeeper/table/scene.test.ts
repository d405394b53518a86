// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { replay } from "../testPlays";
import { RailKeeperScene } from "./scene";

it("a run that is opened after its end shows where it failed", () => {
  const scene = new RailKeeperScene(String);
  const board = { top: 50, width: 400, height: 760 };
  const extent = scene.witnessExtent(replay(0, []), board);
  // The run ends at the wrong station, near the bottom of the map.
  expect(extent!.top).toBeGreaterThan(50 + 760 / 2);
  expect(extent!.bottom).toBeLessThan(50 + 760);
});
