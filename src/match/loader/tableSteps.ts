import { systemClock } from "@/core/clock";
import { afterPaint } from "@/core/defer/afterPaint";
import { listenTo } from "@/core/events";
import type { GameHost } from "@/runtime/contract";
import { RESIGN_INTENT } from "@/runtime/rules/state";
import { type PlayMode, playSteps } from "../playSteps";

/** Intents that don't count as a move. */
const OTHER_INTENTS = [RESIGN_INTENT, "tutorial"];

/** Reports a table's steps to `playSteps`: ready, first move, time in the background, left. */
export interface TableSteps {
  /** `ms`: time since the table was requested. */
  ready(ms: number): void;
  left(): void;
}

/** Wraps the host's `sendIntent`, so call it before the module receives the host. */
export function followTable(gameId: string, mode: PlayMode, host: GameHost): TableSteps {
  const { sendIntent } = host;
  let readyAt: number | null = null;
  let moved = false;
  let hiddenAt: number | null = null;
  let stopWatching = () => {};

  function noteFirstMove(): void {
    if (moved || readyAt === null) return;
    moved = true;
    playSteps.notify({ step: "moved", gameId, mode, ms: systemClock.now() - readyAt });
  }

  function noteVisibility(): void {
    if (document.hidden) hiddenAt = systemClock.now();
    else if (hiddenAt !== null) {
      playSteps.notify({ step: "away", gameId, mode, ms: systemClock.now() - hiddenAt });
      hiddenAt = null;
    }
  }

  host.sendIntent = (intent, ...command) => {
    const answer = sendIntent(intent, ...command);
    if (!moved && !OTHER_INTENTS.includes(intent.type)) {
      answer.then(
        (outcome) => outcome === "accepted" && afterPaint(noteFirstMove),
        () => {},
      );
    }
    return answer;
  };

  return {
    ready(ms) {
      readyAt = systemClock.now();
      playSteps.notify({ step: "ready", gameId, mode, ms });
      stopWatching = listenTo(globalThis.document, "visibilitychange", noteVisibility);
    },
    left() {
      stopWatching();
      playSteps.notify({ step: "left", gameId, mode });
    },
  };
}
