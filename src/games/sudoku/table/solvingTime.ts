import { listenTo } from "@/core/events";
import type { GameMove } from "@/runtime/rules/state";
import { isSolo, type Table } from "./words";

/** How often the time is saved while the player makes no moves. */
const HAND_OVER_MS = 15_000;

/**
 * Measures the active playing time of a solo puzzle and reports it to the session, which saves it.
 */
export interface SolvingTime {
  /**
   * Starts or stops the clock. Call it after each change: time counts only while the puzzle is
   * neither solved nor paused. The host's clock stops while nobody can see the board.
   */
  update(): void;
  /** Sends an intent together with the time since the last report. */
  send(intent: GameMove, send: (intent: GameMove) => boolean): boolean;
  /** Restores the time of the last intent after it was refused. */
  giveBack(): void;
  /** Starts reporting the time regularly, when the page is hidden, and when the table closes. */
  start(): void;
}

export function createSolvingTime(table: Table): SolvingTime {
  /** Measured but not reported yet. */
  let held = 0;
  let since: number | null = null;
  /** The time reported with the last intent. */
  let sent = 0;

  function update(): void {
    const { state, host } = table;
    const now = table.serverNow();
    if (since !== null) held += now - since;
    const isPlaying = !!state && state.turn !== null && host?.soloLifecycle?.paused() !== true;
    since = isPlaying && isSolo(table) ? now : null;
  }

  function take(): number {
    update();
    const spent = Math.round(held);
    held = 0;
    return spent;
  }

  function handOver(): void {
    const { host } = table;
    if (!host || !isSolo(table) || table.pending) return;
    const spent = take();
    if (spent === 0) return;
    void host.sendIntent({ type: "time", spent }, 0).then((answer) => {
      if (answer === "refused") held += spent;
    });
  }

  function handOverRegularly(): void {
    table.later(HAND_OVER_MS, () => {
      handOverRegularly();
      handOver();
    });
  }

  return {
    update,
    send(intent, send) {
      const spent = take();
      const isSent = send({ ...intent, spent });
      if (isSent) sent = spent;
      else held += spent;
      return isSent;
    },
    giveBack() {
      held += sent;
      sent = 0;
    },
    start() {
      const page = table.doc();
      handOverRegularly();
      const stopListening = listenTo(page, "visibilitychange", () => {
        if (page.hidden) handOver();
      });
      table.unsubscribers.push(stopListening, handOver);
    },
  };
}
