// @vitest-environment happy-dom
import { expect, it, vi } from "vitest";
import { SCENE_SHUT_DOWN } from "../engine/internals";
import { BoardScene } from "./boardScene";

/**
 * Draws without a promise, so each state counts as completely drawn at once. While `textured` is
 * false, `canRender` holds states back even after `create`.
 */
class Board extends BoardScene<number> {
  drawn: number[] = [];
  textured = true;
  protected createBoard(): void {}
  protected override canRender(): boolean {
    return this.textured;
  }
  protected renderState(state: number, _animate: boolean): Promise<void> | void {
    this.drawn.push(state);
  }
}

it("draws only the latest of the states that arrived before it was ready", () => {
  const board = new Board("test");
  // The board isn't ready before `create`, so each state replaces the one that waits, and only 3
  // is left.
  for (const state of [1, 2, 3]) board.applyState(state);
  board.create();
  expect(board.drawn).toEqual([3]);
  board.textured = false;
  board.applyState(4);
  board.applyState(5);
  board.textured = true;
  board.flushBufferedState();
  // The first flush emptied the queue, so this one must not draw 5 again.
  board.flushBufferedState();
  expect(board.drawn).toEqual([3, 5]);
});

it("loads its sounds only after its pieces", async () => {
  const asked = vi.fn(async () => new Response(null, { status: 404 }));
  vi.stubGlobal("fetch", asked);
  const board = new Board("test");
  Object.assign(board.sys, { game: { events: null }, settings: { status: 5 } });
  Object.assign(board, { sound: { context: {} }, cache: { audio: { exists: () => false } } });
  board.sounds = { base: "/sounds/", files: { move: "move.wav" } };
  board.textured = false;
  board.applyState(1);
  board.create();
  // Sounds are requested through a dynamic import. Waiting for it makes sure that a request made
  // too early would show up here.
  await vi.dynamicImportSettled();
  expect(asked).not.toHaveBeenCalled();
  board.textured = true;
  board.flushBufferedState();
  await vi.waitFor(() => expect(asked).toHaveBeenCalledOnce());
  vi.unstubAllGlobals();
});

/** Each animation lasts until `endMotion` is called. Other states are drawn at once. */
class MovingBoard extends Board {
  override readonly animatesEveryState;
  endMotion = () => {};
  constructor(every: boolean) {
    super("test");
    this.animatesEveryState = every;
    Object.assign(this.sys, { game: { events: null } });
  }
  protected override renderState(state: number, animate: boolean): Promise<void> | void {
    super.renderState(state, animate);
    if (!animate) return;
    // The promise stays pending, and the board busy, until the test calls `endMotion`. Each
    // animated drawing replaces that function with its own.
    return new Promise<void>((resolve) => {
      this.endMotion = resolve;
    });
  }
}

it.each([
  ["the latest", false, [1, 4]],
  ["each", true, [1, 2, 3, 4]],
])(
  "draws %s of the states that arrived during an animation, and then reports that it has settled",
  async (_, every, drawn) => {
    const board = new MovingBoard(every);
    const settled = vi.fn();
    board.onSettled = settled;
    board.create();
    // State 1 starts moving at once, and the others arrive meanwhile. Without `animatesEveryState`
    // each replaces the one before, which leaves 4; with it, 2, 3 and 4 queue up.
    for (const state of [1, 2, 3, 4]) board.applyState(state, true);
    expect([board.busy, board.shownState]).toEqual([true, null]);
    const atRest = board.whenSettled();
    for (const _state of drawn) {
      expect(settled).not.toHaveBeenCalled();
      board.endMotion();
      // The board continues in a microtask after the promise resolves, and there starts the next
      // drawing. Without this pause, the next `endMotion` would still belong to the old animation.
      await Promise.resolve();
      await Promise.resolve();
    }
    expect(board.drawn).toEqual(drawn);
    expect([board.busy, board.shownState]).toEqual([false, 4]);
    expect(settled).toHaveBeenCalledOnce();
    expect(await atRest).toBe(true);
  },
);

it("doesn't animate a state if no earlier one has been drawn", () => {
  const board = new MovingBoard(true);
  // State 2 replaces 1 before anything is drawn, so it loses its animation: there are no pieces
  // yet that could move.
  board.applyState(1);
  board.applyState(2, true);
  board.create();
  expect([board.drawn, board.busy]).toEqual([[2], false]);
});

it("also draws a state that waits behind one without an animation", async () => {
  const board = new MovingBoard(true);
  board.create();
  board.applyState(1, true);
  // A state without an animation replaces whatever waits, but 3 is then queued behind it. When 1
  // ends, 2 is drawn without a promise, so the same flush must go on to 3, which keeps the board
  // busy.
  board.applyState(2);
  board.applyState(3, true);
  board.endMotion();
  await vi.waitFor(() => expect(board.drawn).toEqual([1, 2, 3]));
  expect(board.busy).toBe(true);
});

it("keeps nobody waiting for the end of a move if the engine hasn't started yet", async () => {
  const board = new Board("test");
  // Without `create` the state is only stored and nothing moves, so the answer depends only on
  // whether the scene has ended.
  board.applyState(1, true);
  expect(await board.whenSettled()).toBe(true);
  board.sys.settings.status = SCENE_SHUT_DOWN;
  expect(await board.whenSettled()).toBe(false);
});

// The first case throws inside `renderState`, the second returns a rejected promise; they are
// caught in different places but must be reported alike.
it.each([
  ["at once", () => fail()],
  ["after a while", async () => fail()],
])("reports a failed first drawing %s, and rethrows later errors", async (_, render) => {
  const board = new Board("test");
  board.onFirstDrawingFailed = vi.fn();
  const draw = vi.spyOn(board as unknown as { renderState(): void }, "renderState");
  draw.mockImplementationOnce(render as () => void);
  board.create();
  board.applyState(1);
  await Promise.resolve();
  expect(board.onFirstDrawingFailed).toHaveBeenCalledOnce();
  // This drawing succeeds and sets `shownState`. From then on the board isn't empty, so errors
  // reach the caller.
  board.applyState(2);
  draw.mockImplementationOnce(fail);
  expect(() => board.applyState(3)).toThrow("no picture");
});

function fail(): never {
  throw new Error("no picture");
}
