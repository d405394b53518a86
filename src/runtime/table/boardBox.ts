import type { BaseGameModule } from "./baseGameModule";
import { GESTURE_EVENTS } from "./overlays";

/** Fits the engine's game to the board's box; a viewport board also takes the box's own ratio. */
export function fitBoard(table: BaseGameModule): void {
  const { game, cfg, els } = table;
  const box = els.board;
  if (cfg.boardSizing === "viewport" && box?.clientWidth && box.clientHeight) {
    const units = (cfg.boardWidth * box.clientHeight) / box.clientWidth;
    const height = Math.max(1, Math.round(units));
    if (game && height !== table.viewportHeight) {
      if (typeof game.scale?.setGameSize !== "function") {
        throw new Error("Viewport boards require adaptive game sizing");
      }
      game.scale.setGameSize(cfg.boardWidth, height);
      table.viewportHeight = height;
    }
  }
  game?.scale?.refresh();
}

/** Follows every change of the board's box. */
export function watchBoardBox(table: BaseGameModule): void {
  const { board } = table.els;
  if (!board || typeof ResizeObserver === "undefined") return;
  table.boardObserver = new ResizeObserver(() => table.resize());
  table.boardObserver.observe(board);
}

/** Names the canvas and hears when the device takes its drawing context away. */
export function watchDrawingContext(table: BaseGameModule): void {
  const canvas = table.els.board?.querySelector("canvas") ?? null;
  table.canvas = canvas;
  if (!canvas) return;
  const { boardLabelKey } = table.cfg;
  if (boardLabelKey && table.host) {
    canvas.setAttribute("role", "img");
    table.setBoardLabel(table.host.t(boardLabelKey));
  }
  canvas.addEventListener("webglcontextlost", table.onContextLost);
  canvas.addEventListener("webglcontextrestored", table.onContextRestored);
  for (const event of GESTURE_EVENTS) {
    canvas.addEventListener(event, table.onCanvasGesture, { capture: true, passive: true });
  }
}

export function forgetCanvas(table: BaseGameModule): void {
  const { canvas } = table;
  table.canvas = null;
  table.contextLost = false;
  if (!canvas) return;
  canvas.removeEventListener("webglcontextlost", table.onContextLost);
  canvas.removeEventListener("webglcontextrestored", table.onContextRestored);
  for (const event of GESTURE_EVENTS) {
    canvas.removeEventListener(event, table.onCanvasGesture, { capture: true });
  }
}
