/*
 * Mounts the module of `markGame` on a host that lives entirely in the page, and puts the opener
 * on `window` for code outside the module. The `state` variable plays the server's part: an intent
 * replaces it, and the new state goes back to the module through the callback that it gave to
 * `onState`.
 */
import type { GameHost, StateMeta } from "../../src/runtime/contract";
import markGame, { type MarkState, type MarkTable } from "./markGame";

/** Opens a table of the fixture game and applies its rules. Used by journeys and the benchmark. */
async function openTable(): Promise<MarkTable> {
  let state: MarkState = {
    players: [1],
    turn: 1,
    phase: "playing",
    moveNumber: 0,
    moveSeq: 0,
    winner: null,
    endReason: null,
    marked: [],
  };
  // Does nothing until the module subscribes, so an intent sent before that still changes the
  // state.
  let deliver: (state: MarkState, meta: StateMeta) => void = () => {};
  const meta = () => ({ seq: state.moveSeq, deadline: null, turnSeconds: 0 });
  const host: GameHost = {
    container: document.getElementById("table")!,
    match: { id: "m", gameId: "mark", players: [{ id: 1, name: "a", seat: 0 }], myPlayerId: 1 },
    locale: "fa",
    dir: "rtl",
    chrome: "platform",
    t: (key) => key.replaceAll(".", " "),
    async sendIntent(intent, answers) {
      const marked = [...state.marked, intent.cell as number];
      // The sequence number must rise before `meta()` reads it: the first intent is delivered with
      // `seq` 1.
      state = { ...state, marked, moveSeq: state.moveSeq + 1 };
      deliver(state, { ...meta(), answers });
      return "accepted";
    },
    refreshPresentation: () => {},
    haptic: () => {},
    onState(callback) {
      deliver = callback;
      callback(state, meta());
      return () => {
        deliver = () => {};
      };
    },
    onEvent: () => () => {},
    onExit: () => {},
  };
  const table = markGame.createModule();
  await table.mount(host);
  return table;
}

export type OpenTable = typeof openTable;
Object.assign(window, { openTable });
