import { soloLoaders } from "@/catalog/loaders";
import { serverNow } from "@/core/connection/serverTime";
import { createStore, type Store } from "@/core/store";
import { soloSlotKey } from "@/device/checkpoints/slotKeys";
import { loadGameTexts } from "@/i18n/texts";
import type { SoloGame } from "@/runtime/solo/soloGame";
import { type BoardPlace, openTableSession, type TableSession } from "../device/tableSession";
import { pageWorld, type TableWorld } from "../device/tableWorld";
import type { SoloBoard } from "./soloBoard";
import { openRun, type SoloRun } from "./soloRun";
import { FIRST_SOLO_VIEW, NO_RECORD, type SoloRecord, type SoloView } from "./soloView";

export interface SoloTable extends TableSession<SoloView> {
  /** Changes with each move, so subscribe only where it is drawn. Null until the board is ready. */
  board: Pick<Store<SoloBoard | null>, "get" | "subscribe">;
  record: Pick<Store<SoloRecord>, "get" | "subscribe">;
  pause(): void;
  resume(): void;
}

export interface SoloSetting extends BoardPlace {
  /** The day number of the daily puzzle; null in free play. */
  date: number | null;
  /** Starts a new run instead of continuing the saved one. */
  fresh: boolean;
  /** Called when the game opens a dialog of its own, and when the last one has closed. */
  onDialog(open: boolean): void;
}

export interface SoloWorld extends TableWorld {
  games: typeof soloLoaders;
  now(): number;
}

const soloWorld = (): SoloWorld => ({ ...pageWorld(), games: soloLoaders, now: serverNow });

export function openSoloTable(setting: SoloSetting, world: SoloWorld = soloWorld()): SoloTable {
  const { gameId } = setting;
  const namespace = `${gameId}-solo`;
  const load = world.games[gameId];
  const board = createStore<SoloBoard | null>(null);
  const record = createStore(NO_RECORD);
  let run: SoloRun | null = null;

  const session = openTableSession<SoloGame, SoloView>(
    {
      mode: "solo",
      boundary: "solo",
      slotKey: soloSlotKey(gameId),
      namespace,
      firstView: { ...FIRST_SOLO_VIEW, save: world.locks ? "saved" : "unavailable" },
      load: load
        ? async () => {
            const { default: game } = await load();
            // The screen shows the game's texts for daily puzzle and best result before the board
            // loads them.
            if (game.daily || game.best?.unitKey) {
              await loadGameTexts(namespace, game.client.translations);
            }
            return game;
          }
        : null,
      open(game, table) {
        const opened = openRun(game, table, { board, record }, setting, world);
        if (!opened) return "invalid";
        run = opened;
        return opened;
      },
    },
    setting,
    world,
  );
  return {
    ...session,
    board,
    record,
    pause: () => run?.lifecycle.pause(),
    resume: () => run?.lifecycle.resume(),
  };
}
