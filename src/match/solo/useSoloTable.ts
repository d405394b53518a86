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

export interface ShownRun extends ShownTable<SoloTable, SoloOpening> {
  view: SoloView;
  /** The day number of the daily puzzle; null in free play. */
  date: number | null;
  /** The game has opened a dialog of its own. */
  dialogOpen: boolean;
  /** Switches to the daily puzzle or back to free play. */
  switchDaily(): void;
}

interface SoloOpening extends Opening {
  date: number | null;
}

const NO_RUN = createStore(FIRST_SOLO_VIEW);
const NO_BOARD = createStore<SoloBoard | null>(null);
const NO_RUNS_RECORD = createStore(NO_RECORD);

/** Changes with each move. */
export function useSoloBoard({ session }: Pick<ShownRun, "session">): SoloBoard | null {
  return useStoreAfterPaint(session?.board ?? NO_BOARD);
}

export function useSoloRecord({ session }: Pick<ShownRun, "session">): SoloRecord {
  return useStoreAfterPaint(session?.record ?? NO_RUNS_RECORD);
}

/** Width divided by height; null until the board is ready. */
export function useBoardRatio({ session }: Pick<ShownRun, "session">): number | null {
  return useStore(session?.board ?? NO_BOARD, (board) => board && board.width / board.height);
}

export function useSoloTable(
  gameId: string,
  callbacks: { onExit(): void; onRematch(): void },
): ShownRun {
  const [dialogOpen, setDialogOpen] = useState(false);
  const table = useTableSession<SoloTable, SoloOpening>({
    ...callbacks,
    gameId,
    mode: "solo",
    first: { fresh: false, date: null },
    open(opening, place) {
      function onDialog(open: boolean): void {
        // Removes `inert` now, before the next render, because the dialog takes the focus at once.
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
