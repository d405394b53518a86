// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { BoardScene } from "./boardScene";

class Board extends BoardScene<number> {
  drawn: number[] = [];
  textured = true;
  protected createBoard(): void {}
  protected override canRender(): boolean {
    return this.textured;
  }
  protected renderState(state: number): void {
    this.drawn.push(state);
  }
}

it("draws only the latest of the states that came before it could draw", () => {
  const board = new Board("test");
  for (const state of [1, 2, 3]) board.applyState(state);
  board.create();
  expect(board.drawn).toEqual([3]);
  board.textured = false;
  board.applyState(4);
  board.applyState(5);
  board.textured = true;
  board.flushBufferedState();
  board.flushBufferedState();
  expect(board.drawn).toEqual([3, 5]);
});
