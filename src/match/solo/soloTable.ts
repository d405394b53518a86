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

/** A table for one, from its opening until the screen leaves. */
export interface SoloTable extends TableSession<SoloView> {
  /** Followed only by what shows it; null until the board stands. */
  board: Pick<Store<SoloBoard | null>, "get" | "subscribe">;
  record: Pick<Store<SoloRecord>, "get" | "subscribe">;
  pause(): void;
  resume(): void;
}

export interface SoloSetting extends BoardPlace {
  /** The daily puzzle of this day; null for free play. */
  date: number | null;
  /** A new run in place of the saved one. */
  fresh: boolean;
  /** The game has opened a dialog of its own, or closed the last. */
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
            // The screen speaks of daily puzzle and best in the game's words, before its board stands.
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
