import type { GameEvent, GameHost, StateMeta } from "@/runtime/contract";
import type { GameState } from "@/runtime/rules/state";

/** Delivers states and events to the current board. A new board gets the last state again. */
export interface BoardConnection {
  push(state: GameState, meta: StateMeta): void;
  pushEvent(event: GameEvent): void;
  /** For the board's host. */
  members: Required<Pick<GameHost, "onState" | "onEvent" | "resync">>;
}

/** `open` is called when a board subscribes before there is a first state. */
export function createBoardConnection(open: () => void): BoardConnection {
  let onState: ((state: unknown, meta: StateMeta) => void) | null = null;
  let onEvent: ((event: GameEvent) => void) | null = null;
  let last: [GameState, StateMeta] | null = null;
  return {
    push(state, meta) {
      // A repeated state must not answer the player's command again.
      const { answers: _, ...repeated } = meta;
      last = [state, repeated];
      onState?.(state, meta);
    },
    pushEvent: (event) => onEvent?.(event),
    members: {
      async resync() {
        if (last) onState?.(...last);
        return "unchanged";
      },
      onState(callback) {
        onState = callback;
        if (last) callback(...last);
        else open();
        return () => {
          onState = null;
        };
      },
      onEvent(callback) {
        onEvent = callback;
        return () => {
          onEvent = null;
        };
      },
    },
  };
}
