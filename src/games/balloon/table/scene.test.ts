// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openTestScene } from "@/runtime/scene/testScene";
import type { BalloonState } from "../rules";
import { BalloonScene, IDLE_STAGE } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));

const FRAME_MS = 20;

it("a balloon at rest doesn't jump when a count begins", async () => {
  vi.useFakeTimers({ now: 10_000_000 });
  const callbacks = { shown() {}, beat() {} };
  const { scene, play, close } = await openTestScene(new BalloonScene(callbacks));
  await play(FRAME_MS);
  scene.applyState({} as BalloonState, false, IDLE_STAGE);
  const turns = () =>
    scene.children.list.map((part) => Math.abs((part as Engine.GameObjects.Image).rotation));
  // A sway takes about 3.05 seconds, so after some 0.7 seconds the ribbon is near its widest turn
  // of 0.14.
  await vi.advanceTimersByTimeAsync(700);
  await play(FRAME_MS);
  expect(Math.max(...turns())).toBeGreaterThan(0.1);

  // Two idle sways end after about 6.1 seconds, so the balloon has come to rest by now.
  await vi.advanceTimersByTimeAsync(9200);
  expect(scene.isStill()).toBe(true);
  scene.applyHints({ ...IDLE_STAGE, runs: true });
  await play(FRAME_MS);
  // The sway must start again from its middle: one frame of 20 ms turns the ribbon by only about
  // 0.006.
  expect(Math.max(...turns())).toBeLessThan(0.02);
  close();
  vi.useRealTimers();
});
