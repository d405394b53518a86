import { GESTURE_EVENTS, type Table } from "./table";

/** Fits the engine's game to the board's box; a viewport board also takes the box's own ratio. */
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

/** Follows every change of the board's box. */
export function watchBoardBox(table: Table): void {
  const { board } = table.els;
  if (!board || typeof ResizeObserver === "undefined") return;
  const observer = new ResizeObserver(() => fitBoard(table));
  observer.observe(board);
  table.unsubscribers.push(() => observer.disconnect());
}

/** Names the canvas and hears when the device takes its drawing context away. */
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
    // Without this the browser never gives the context back.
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

/** The engine must know where the board lies now: finding out makes the page lay out in mid-press. */
const takesPresses = ({ game }: Table) =>
  game?.scene?.scenes?.some(({ input }) => input?.enabled) ?? true;
