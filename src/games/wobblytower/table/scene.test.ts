// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import type { Engine } from "@/runtime/engine/engine";
import { openRandomStream } from "@/runtime/random";
import { openTestScene } from "@/runtime/scene/testScene";
import rules from "../rules";
import { TOWER_FLOORS } from "../tower";
import { BOARD, floorTopY } from "./layout";
import { WobblyTowerScene } from "./scene";

vi.mock("@/runtime/scene/canvasTexture", () => import("@/runtime/scene/testTextures"));
// Without images, `onBoardReady()` passes nulls to `paintTower()` and still builds the tower, so
// the scene can render.
vi.mock("@/runtime/scene/canvasDrawing", () => ({ loadImage: async () => null }));

const FRAME_MS = 20;
const HINTS = { mover: 0, mine: true, count: "" } as const;

// The two cases differ in whether the drop's timestamp is taken after or before the clock goes
// back. Neither may stretch the fall: the scene measures it from `release()` with
// `performance.now()`, because a difference of referee times could be off by 3,600,000 ms.
it.each(["with the response", "during the fall"])(
  "a floor lands in time even if the clock is set back by an hour %s",
  async (moment) => {
    vi.useFakeTimers({ now: 10_000_000 });
    let aheadMs = 3_600_000;
    const now = () => Date.now() + aheadMs;
    const { scene, play, close } = await openTestScene(new WobblyTowerScene({ now, swing: now }));
    await play(FRAME_MS);
    const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
    const before = rules.initialState([1, 2], {}, random);
    scene.applyState(before, false, HINTS);
    expect(scene.shownState).toBe(before);

    scene.release(0, before.openingSeat);
    if (moment === "with the response") aheadMs = 0;
    const drop = { type: "drop", serverTimeMs: now() };
    const after = rules.applyMove(before, before.turn!, drop, random);
    scene.applyState(after, true, HINTS);
    expect(scene.busy).toBe(true);
    aheadMs = 0;
    // The landing reads `performance.now()` but advances only in `update()`, so timers and frames
    // have to move together. A fall of at most 420 ms and a squash of 230 ms fit into these 1000
    // ms.
    for (let passed = 0; passed < 1000; passed += FRAME_MS) {
      await vi.advanceTimersByTimeAsync(FRAME_MS);
      await play(FRAME_MS);
    }
    expect(scene.shownState).toBe(after);
    close();
    vi.useRealTimers();
  },
);

it("keeps drawing until the dust of a fallen tower has settled, and then rests", async () => {
  vi.useFakeTimers({ now: 10_000_000 });
  const now = () => Date.now();
  const { scene, play, close } = await openTestScene(new WobblyTowerScene({ now, swing: now }));
  await play(FRAME_MS);
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const opened = rules.initialState([1, 2], {}, random);
  // The third floor lands 400 off the second one. With `joint: 1` below, the floors at index 1 and
  // 2 fall, and the one at index 0 stays.
  const floors = [0, 400, 800].map((x) => ({ x, seat: 0 as const }));
  const before = { ...opened, floors: floors.slice(0, 2) };
  scene.applyState(before, false, HINTS);
  const fallen = {
    ...before,
    floors,
    moveSeq: 1,
    phase: "finished" as const,
    turn: null,
    winner: 1,
    lastDrop: { seq: 1, seat: 0 as const, atMs: now(), x: 800, offset: 400, stood: false },
    collapse: { joint: 1, side: 1 as const, pivot: 500 },
  };
  const pass = async (ms: number) => {
    for (let passed = 0; passed < ms; passed += FRAME_MS) {
      await vi.advanceTimersByTimeAsync(FRAME_MS);
      await play(FRAME_MS);
    }
  };
  scene.applyState(fallen, true, { ...HINTS, mover: null as never });
  await pass(2400);
  // The landing has ended, so the scene is no longer busy, but `settling` still needs frames. If
  // `isStill()` ignored it, the engine could slow down while the dust is moving.
  expect([scene.busy, scene.isStill()]).toEqual([false, false]);
  await pass(2400);
  expect(scene.isStill()).toBe(true);
  close();
  vi.useRealTimers();
});

it("after the end, shows the whole tower", async () => {
  vi.useFakeTimers({ now: 10_000_000 });
  const now = () => Date.now();
  const { scene, play, close } = await openTestScene(new WobblyTowerScene({ now, swing: now }));
  await play(FRAME_MS);
  const { random } = openRandomStream({ algorithm: "xoshiro128**", words: [1, 2, 3, 4] });
  const floors = Array.from({ length: TOWER_FLOORS }, () => ({ x: 0, seat: 0 as const }));
  const built = { ...rules.initialState([1, 2], {}, random), floors };
  scene.applyState(built, false, HINTS);
  // `world` is private, so it is found by its type. `buildTower()` adds it before it creates the
  // gauge.
  const world = scene.children.list.find(({ type }) => type === "Container");
  // The street's top edge is at y = 0 inside the container, so the container's own y is where the
  // street begins on the board.
  const showsStreet = () => (world as Engine.GameObjects.Container).y < BOARD.height;
  expect(showsStreet()).toBe(false);
  scene.applyState({ ...built, phase: "finished", turn: null, winner: 1 }, false, HINTS);
  // Only the first state places the camera at once. After that, `update()` moves it frame by
  // frame, so it needs time to zoom out.
  await play(2000);
  const { y, scale } = world as Engine.GameObjects.Container;
  expect([showsStreet(), y + floorTopY(TOWER_FLOORS - 1) * scale > 0]).toEqual([true, true]);
  close();
  vi.useRealTimers();
});
