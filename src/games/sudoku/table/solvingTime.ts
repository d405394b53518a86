import { listenTo } from "@/core/events";
import type { GameMove } from "@/runtime/rules/state";
import { isSolo, type Table } from "./words";

/** So often the time played is saved with a puzzle that nobody touches. */
const HAND_OVER_MS = 15_000;

/** Counts the time in which a puzzle is being solved, and hands it to the run, which keeps it. */
export interface SolvingTime {
  /** Counts for as long as the puzzle is on screen, unsolved and not paused; to be asked again after each change. */
  update(): void;
  /** The time counted since it was last taken goes along with an intent. */
  send(intent: GameMove, send: (intent: GameMove) => boolean): boolean;
  /** The last intent didn't arrive, so its time still counts. */
  giveBack(): void;
  /** Hands the time over now and then, and when the table ends. */
  start(): void;
}

export function createSolvingTime(table: Table): SolvingTime {
  /** Counted and not yet handed over. */
  let held = 0;
  let since: number | null = null;
  /** What went along with the last intent. */
  let sent = 0;

  function update(): void {
    const { state, host } = table;
    const now = performance.now();
    if (since !== null) held += now - since;
    const isPlaying = !!state && state.turn !== null && host?.soloLifecycle?.paused() !== true;
    since = isPlaying && isSolo(table) && !table.doc().hidden ? now : null;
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
        update();
        if (page.hidden) handOver();
      });
      table.unsubscribers.push(stopListening, handOver);
    },
  };
}
