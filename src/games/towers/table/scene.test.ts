// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { position } from "../testPosition";
import { TowersScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

it("every tower of the winning chain hops", async () => {
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const { scene, play, close } = await openTestScene(new TowersScene(() => {}));
  // The middle row lacks only its leftmost cell, so the move below completes a chain of seven.
  const before = position("a... a.... a..... .111111 a..... a.... 1...");
  scene.applyState(before);
  await play(20);
  scene.applyState(rules.applyMove(before, 1, { type: "place", q: -3, r: 0 }, random), true);
  const rises = new Map<unknown, number>();
  // Samples the animation every 20 ms and keeps each image's highest rise, because a hop ends
  // where it began.
  while (scene.busy) {
    await play(20);
    for (const item of scene.children.list as Engine.GameObjects.Image[]) {
      // Ground floors of seat 0 only, so each tower of the chain counts once.
      if (item.texture?.key !== "towers-floor-0-0") continue;
      // Images start with their origin at half their height, and a hop shifts it by up to 12.
      const rise = item.displayOriginY - item.height / 2;
      rises.set(item, Math.max(rises.get(item) ?? 0, rise));
    }
  }
  expect([...rises.values()].filter((rise) => rise > 10)).toHaveLength(7);
  close();
});
