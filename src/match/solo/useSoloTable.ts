import { useState } from "react";
import { serverNow } from "@/core/connection/serverTime";
import { useStoreAfterPaint } from "@/core/defer/useStoreAfterPaint";
import { tehranDay } from "@/core/format";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import type { Opening } from "../device/openGame";
import { type ShownTable, useTableSession } from "../screen/useTableSession";
import type { SoloBoard } from "./soloBoard";
import { openSoloTable, type SoloTable } from "./soloTable";
import { FIRST_SOLO_VIEW, NO_RECORD, type SoloRecord, type SoloView } from "./soloView";

/** The run on screen, and what may take its place. */
export interface ShownRun extends ShownTable<SoloTable, SoloOpening> {
  view: SoloView;
  /** The day of the shared puzzle on show; null in free play. */
  date: number | null;
  /** The game has a dialog of its own open. */
  dialogOpen: boolean;
  /** To the puzzle of the day, or back. */
  switchDaily(): void;
}

interface SoloOpening extends Opening {
  date: number | null;
}

const NO_RUN = createStore(FIRST_SOLO_VIEW);
const NO_BOARD = createStore<SoloBoard | null>(null);
const NO_RUNS_RECORD = createStore(NO_RECORD);

/** What the game says around its board, which may be something new with each move. */
export function useSoloBoard({ session }: Pick<ShownRun, "session">): SoloBoard | null {
  return useStoreAfterPaint(session?.board ?? NO_BOARD);
}

export function useSoloRecord({ session }: Pick<ShownRun, "session">): SoloRecord {
  return useStoreAfterPaint(session?.record ?? NO_RUNS_RECORD);
}

/** How broad the board is for its height; null until it stands. */
export function useBoardRatio({ session }: Pick<ShownRun, "session">): number | null {
  return useStore(session?.board ?? NO_BOARD, (board) => board && board.width / board.height);
}

export function useSoloTable(
  gameId: string,
  asked: { onExit(): void; onRematch(): void },
): ShownRun {
  const [dialogOpen, setDialogOpen] = useState(false);
  const table = useTableSession<SoloTable, SoloOpening>({
    ...asked,
    gameId,
    mode: "solo",
    first: { fresh: false, date: null },
    open(opening, place) {
      function onDialog(open: boolean): void {
        // The dialog takes the focus now, before the screen is drawn anew.
        if (open) place.container.inert = false;
        setDialogOpen(open);
      }
      return openSoloTable({ ...opening, ...place, onDialog });
    },
  });
  const { date } = table.opening;
  return {
    ...table,
    view: useStore(table.session?.view ?? NO_RUN),
    date,
    dialogOpen,
    switchDaily() {
      table.reopen({ fresh: false, date: date === null ? tehranDay(serverNow()) : null });
    },
  };
}
