/*
 * Plays a game with random moves in the test process until a bot makes the last move, then opens a
 * save of that run in a browser page. playedGame collects a save before each step and picks two of
 * them; openSave puts one into localStorage before the page's own scripts start. It also replaces
 * Worker, so that each decide request is answered with the recorded last move.
 */
import type { Page } from "playwright-core";
import { deviceLoaders } from "../src/catalog/loaders";
import { botSlotKey } from "../src/device/checkpoints/slotKeys";
import { openRandomGame } from "../src/match/device/testRandomGame";
import type { DecidedMessage, DecideMessage } from "../src/runtime/bots/messages";
import type { GameMove } from "../src/runtime/rules/state";
import type { Language } from "./browser";

/** A complete game with random moves, as saved games at several moments. */
export interface PlayedGame {
  gameId: string;
  seats: number;
  /** From the second half, with the player to move. */
  busy: string;
  beforeEnd: string;
  /** The last move, made by a bot. */
  lastMove: GameMove;
}

const PLAYER = 1;
const MAX_SEEDS = 100;

/** Plays random games until one is ended by a bot. */
export async function playedGame(gameId: string, seats: number): Promise<PlayedGame> {
  const { default: rules } = await deviceLoaders[gameId]!();
  const { version } = rules;
  // Seeds are tried in ascending order, and the first run that meets both conditions below is
  // returned.
  for (let seed = 1; seed <= MAX_SEEDS; seed++) {
    const { table, step } = openRandomGame(rules, seats, seed);
    let last: { seat: number; move: GameMove } | undefined;
    const { play } = table;
    // Wraps play to remember who moved last and how. The real play still does the work, and its
    // result is passed on unchanged.
    table.play = (seat, move, ageMs) => {
      last = { seat, move };
      return play(seat, move, ageMs);
    };
    const moments: { save: string; isMine: boolean }[] = [];
    while (!table.isFinished()) {
      const snapshot = { ...table.snapshot(), reportSession: null };
      const save = JSON.stringify({
        format: 1,
        game: gameId,
        version,
        revision: 1,
        best: 0,
        snapshot,
      });
      moments.push({ save, isMine: table.current().actors.includes(PLAYER) });
      step();
    }
    // The comparison is strict: with 10 moments the search starts at index 6, with 9 at index 5.
    // The first match wins.
    const busy = moments.find(({ isMine }, at) => isMine && at > moments.length / 2);
    if (busy && last && last.seat !== PLAYER) {
      const beforeEnd = moments.at(-1)!.save;
      return { gameId, seats, busy: busy.save, beforeEnd, lastMove: last.move };
    }
  }
  throw new Error(`No bot ends ${gameId} for ${seats}`);
}

/** Opens a saved game. Its bot always answers with the game's last move. */
export async function openSave(
  page: Page,
  url: string,
  language: Language,
  { gameId, seats, lastMove }: PlayedGame,
  save: string,
): Promise<void> {
  const slot = botSlotKey(gameId, seats);
  // The script is serialised into the page and cannot see variables of this function, so the
  // values are passed as an argument. It runs again on a reload, which restores the same save.
  await page.addInitScript(
    ([key, text, move]) => {
      localStorage.setItem(key, text);
      class ScriptedWorker extends EventTarget {
        terminate() {}
        postMessage({ kind, requestId, request }: DecideMessage) {
          if (kind !== "decide") return;
          const { matchId, seq, playerId } = request;
          const data: DecidedMessage = {
            kind: "decided",
            requestId,
            gameId: request.gameId,
            matchId,
            seq,
            playerId,
            outcome: { status: "move", move, options: 1, thinkMs: 0 },
            elapsedMs: 0,
          };
          // Deferred, so that the answer arrives after postMessage has returned, as it would from
          // a real worker.
          setTimeout(() => this.dispatchEvent(new MessageEvent("message", { data })));
        }
      }
      Object.assign(window, { Worker: ScriptedWorker });
    },
    [slot, save, lastMove] as const,
  );
  // The address counts bots, not seats: 4 seats give /bot/3.
  await page.goto(`${url}/g/${gameId}/bot/${seats - 1}?lang=${language}`);
}
