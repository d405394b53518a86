import "virtual:table-tokens.css";
import "./styles/table.css";
import type { GameHost, NavAction, ShellConfig } from "../contract";
import { watchBoardBox } from "./boardBox";
import { liveRegion, SURFACE } from "./elements";
import type { Table } from "./table";

export const DEFAULT_NAV_ACTIONS: readonly NavAction[] = ["resign", "rules", "exit"];

/** Creates the table's elements, without those that a shell shows itself. */
export function buildLayout(table: Table, host: GameHost): void {
  const { cfg, root } = table;
  if (!root) return;
  const dockHtml = cfg.dockHtml || table.standalone?.dock;
  const frame = table.standalone?.frame(host);
  const stage = table.el("div", {
    className: frame ? "qeb-stage" : "qeb-stage qeb-stage--platform",
    attrs: {
      dir: host.dir,
      "data-el": "stage",
      ...(host.match.spectating && { "data-watching": "" }),
    },
    children: [
      frame?.top,
      table.el("div", { className: "qeb-toast", attrs: { "data-el": "toast" } }),
      frame?.banner,
      board(table, cfg),
      frame?.bottom,
      dockHtml && dock(table, host, dockHtml),
      frame?.navigation,
      table.el("div", { className: "qeb-fx", attrs: { "data-el": "fx" } }),
      frame && liveRegion(table, "qeb-voice", "voice"),
      frame?.results,
    ].filter((element) => element instanceof Element),
  });
  root.replaceChildren(stage);
  if (cfg.extraCss) adoptStyles(table, cfg.extraCss);
  table.refreshEls();
  // Observers are called in the order of their creation. Those of the game need the new height.
  watchBoardBox(table);
  table.afterLayout();
  table.refreshEls();
}

/**
 * Removed when the table ends. The content security policy blocks `<style>` elements, but not
 * adopted style sheets.
 */
function adoptStyles(table: Table, css: string): void {
  const page = table.doc();
  const sheet = new CSSStyleSheet();
  sheet.replaceSync(css);
  page.adoptedStyleSheets.push(sheet);
  table.unsubscribers.push(() => {
    page.adoptedStyleSheets = page.adoptedStyleSheets.filter((other) => other !== sheet);
  });
}

function board(table: Table, cfg: ShellConfig): HTMLElement {
  const { boardWidth, boardHeight, boardSizing, boardClass } = cfg;
  return table.el("div", {
    className: ["qeb-board", boardClass].filter(Boolean).join(" "),
    attrs: { "data-el": "board", "data-sizing": boardSizing ?? "fit" },
    style: {
      "--qeb-board-ratio": `${boardWidth} / ${boardHeight}`,
      "--qeb-board-aspect": `${boardWidth / boardHeight}`,
    },
  });
}

function dock(table: Table, host: GameHost, html: string): HTMLElement {
  const hud = table.el("div", {
    className: "qeb-hud",
    attrs: { "data-el": "hud", dir: host.dir, ...SURFACE },
    html,
  });
  return table.el("div", { className: "qeb-dock", attrs: SURFACE, children: [hud] });
}
