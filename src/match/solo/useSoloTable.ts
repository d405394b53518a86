import { type RefObject, useEffect, useRef, useState } from "react";
import { serverNow } from "@/core/connection/serverTime";
import { useStoreAfterPaint } from "@/core/defer/useStoreAfterPaint";
import { tehranDay } from "@/core/format";
import { createStore } from "@/core/store";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import { useLanguage } from "@/i18n/useFormats";
import { playSteps } from "../playSteps";
import type { SoloBoard } from "./soloBoard";
import {
  FIRST_SOLO_VIEW,
  NO_RECORD,
  openSoloTable,
  type SoloRecord,
  type SoloTable,
  type SoloView,
} from "./soloTable";

/** The run on screen, and what may take its place. */
export interface ShownRun {
  view: SoloView;
  table: SoloTable | null;
  /** Where the game puts its board. */
  board: RefObject<HTMLDivElement | null>;
  /** The day of the shared puzzle on show; null in free play. */
  date: number | null;
  /** The game has a dialog of its own open. */
  dialogOpen: boolean;
  startAnew(): void;
  /** To the puzzle of the day, or back. */
  switchDaily(): void;
  /** The same run again, after something was in the way. */
  retry(): void;
}

interface Opening {
  fresh: boolean;
  date: number | null;
  language: string;
}

const NO_RUN = createStore(FIRST_SOLO_VIEW);
const NO_BOARD = createStore<SoloBoard | null>(null);
const NO_RUNS_RECORD = createStore(NO_RECORD);

/** What the game says around its board, which may be something new with each move. */
export function useSoloBoard({ table }: Pick<ShownRun, "table">): SoloBoard | null {
  return useStoreAfterPaint(table?.board ?? NO_BOARD);
}

export function useSoloRecord({ table }: Pick<ShownRun, "table">): SoloRecord {
  return useStoreAfterPaint(table?.record ?? NO_RUNS_RECORD);
}

/** How broad the board is for its height; null until it stands. */
export function useBoardRatio({ table }: Pick<ShownRun, "table">): number | null {
  return useStore(table?.board ?? NO_BOARD, (board) => board && board.width / board.height);
}

/** Keeps a run open for as long as the screen stands. */
export function useSoloTable(
  gameId: string,
  asked: { onExit(): void; onNewGame(): void },
): ShownRun {
  const language = useLanguage();
  const [opening, setOpening] = useState<Opening>({ fresh: false, date: null, language });
  // The board speaks one language from its beginning to its end.
  if (opening.language !== language) setOpening({ ...opening, fresh: false, language });
  const [table, setTable] = useState<SoloTable | null>(null);
  const [dialogOpen, setDialogOpen] = useState(false);
  const board = useRef<HTMLDivElement>(null);
  const latest = useRef(asked);
  latest.current = asked;

  useEffect(() => {
    const container = board.current as HTMLElement;
    const opened = openSoloTable({
      gameId,
      container,
      fresh: opening.fresh,
      date: opening.date,
      onExit: () => latest.current.onExit(),
      onNewGame: () => latest.current.onNewGame(),
      onDialog(open) {
        // The dialog takes the focus now, before the screen is drawn anew.
        if (open) container.inert = false;
        setDialogOpen(open);
      },
    });
    setTable(opened);
    return () => {
      setDialogOpen(false);
      opened.leave();
    };
  }, [gameId, opening]);

  const view = useStore(table?.view ?? NO_RUN);
  useUpdateHold(view.status !== "failed");

  const { date } = opening;
  return {
    view,
    table,
    board,
    date,
    dialogOpen,
    startAnew() {
      playSteps.tell({ step: "again", gameId, mode: "solo" });
      setOpening({ ...opening, fresh: true });
    },
    switchDaily() {
      const today = date === null ? tehranDay(serverNow()) : null;
      setOpening({ ...opening, fresh: false, date: today });
    },
    retry() {
      // Files that did not arrive change nothing of what was asked for.
      setOpening({ ...opening, fresh: opening.fresh && view.status === "failed" });
    },
  };
}
