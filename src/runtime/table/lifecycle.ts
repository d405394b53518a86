import type { GameHost } from "../contract";
import { watchBoardBox, watchDrawingContext } from "./boardBox";
import { paintClock, stopClock } from "./clock";
import { cancelLapse } from "./commands";
import { subscribe } from "./delivery";
import { listen } from "./elements";
import { acknowledgeFeedback } from "./feedbackSlots";
import { buildLayout } from "./layout";
import { disarmResign } from "./resign";
import type { Table } from "./table";
import { handleTableKey } from "./tableKeys";

/** Builds the table in the host's container and subscribes to everything the host tells. */
export function mountTable(table: Table, host: GameHost): void {
  table.host = host;
  table.cfg = table.shellConfig();
  table.viewportHeight = 0;
  const root = (host.container.ownerDocument ?? document).createElement("div");
  root.dir = host.dir;
  root.className = "qeb-game qeb-host";
  if (host.chrome === "platform") root.classList.add("qeb-host--platform");
  table.root = root;
  host.container.append(root);
  buildLayout(table, host);
  listen(table, root, "click", ({ target }) => handleTableClick(table, target));
  listen(table, root, "keydown", (event) => handleTableKey(table, event as KeyboardEvent));
  const firstAndPassive = { capture: true, passive: true };
  listen(table, root, "pointerdown", () => acknowledgeFeedback(table), firstAndPassive);
  table.game = table.createGame(table.els.board!, Object.keys(table.cfg.sfxFiles));
  watchDrawingContext(table);
  watchBoardBox(table);
  paintClock(table);
  subscribe(table, host);
}

function handleTableClick(table: Table, target: EventTarget | null): void {
  const { host } = table;
  if (!host || !(target instanceof Element)) return;
  if (target.closest('[data-action="rematch"]')) host.onRematch?.();
  else if (target.closest('[data-action="home"]')) host.onExit();
  else if (table.state) table.handleClick(target);
}

/** Ends everything the table began: timers, subscriptions, listeners, its game and its elements. */
export function unmountTable(table: Table): void {
  try {
    table.onDispose();
  } catch (error) {
    // A game's own fault must not keep its canvas, timers and subscriptions alive.
    reportError(error);
  }
  for (const timer of table.feedbackTimers.values()) clearTimeout(timer);
  cancelLapse(table);
  disarmResign(table);
  table.feedbackTimers.clear();
  table.feedbackDismissals.clear();
  stopClock(table);
  table.timerFill = null;
  table.phaseClockPaint = "";
  table.phaseDeadline = null;
  for (const unsubscribe of table.unsubscribers.splice(0)) unsubscribe();
  table.canvas = null;
  table.contextLost = false;
  table.game?.destroy(true);
  table.game = null;
  table.root?.remove();
  table.root = null;
  table.host = null;
  table.awaitedCommand = 0;
  table.sawUnfinished = false;
  table.resultDecided = false;
  table.urgencyMine = false;
  table.urgencyArmed = false;
}
