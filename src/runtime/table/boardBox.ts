import { GESTURE_EVENTS, type Table } from "./table";

/**
 * Fits the engine's game to the size of the board's element. For `viewport` boards, this also
 * changes the height in game units.
 */
export function fitBoard(table: Table): void {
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

export function watchBoardBox(table: Table): void {
  const { board } = table.els;
  if (!board || typeof ResizeObserver === "undefined") return;
  const observer = new ResizeObserver(() => fitBoard(table));
  observer.observe(board);
  table.unsubscribers.push(() => observer.disconnect());
}

/** Labels the canvas, and tracks whether its WebGL context is lost. */
export function watchDrawingContext(table: Table): void {
  const canvas = table.els.board?.querySelector("canvas");
  if (!canvas) return;
  table.canvas = canvas;
  const { boardLabelKey } = table.cfg;
  if (boardLabelKey && table.host) {
    canvas.setAttribute("role", "img");
    canvas.setAttribute("aria-label", table.host.t(boardLabelKey));
  }
  const setLost = (lost: boolean) => {
    table.contextLost = lost;
    table.standalone?.renderStatus();
  };
  const onLost = (event: Event) => {
    // Otherwise the browser never restores the context.
    event.preventDefault();
    setLost(true);
  };
  const watch = { capture: true, passive: true };
  table.listen(canvas, "webglcontextlost", onLost);
  table.listen(canvas, "webglcontextrestored", () => setLost(false));
  const refit = () => {
    if (takesPresses(table)) fitBoard(table);
  };
  for (const event of GESTURE_EVENTS) table.listen(canvas, event, refit, watch);
}

/**
 * Updating the board's position forces a layout during the press, so it is done only for engines
 * that handle input.
 */
const takesPresses = ({ game }: Table) =>
  game?.scene?.scenes?.some(({ input }) => input?.enabled) ?? true;
