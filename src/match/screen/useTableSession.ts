import { type RefObject, useEffect, useEffectEvent, useRef, useState } from "react";
import { createStore } from "@/core/store";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import { currentProgressScope } from "@/device/checkpoints/scope";
import type { Opening } from "../device/openGame";
import type { TableViewBase } from "../device/tableKind";
import type { BoardPlace, TableSession } from "../device/tableSession";
import { type PlayMode, playSteps } from "../playSteps";

/** The current table, with ways to replace it. */
export interface ShownTable<Table, OpeningOptions = Opening> extends TableViewBase {
  /** Null during the first render. */
  session: Table | null;
  board: RefObject<HTMLDivElement | null>;
  /** The options with which this table was opened. */
  opening: OpeningOptions;
  reopen(opening: OpeningOptions): void;
  restart(): void;
  /** Opens the table again after a problem. */
  retry(): void;
}

interface TableSource<Table, OpeningOptions> {
  gameId: string;
  mode: PlayMode;
  first: OpeningOptions;
  open(opening: OpeningOptions, place: BoardPlace): Table;
  onExit(): void;
  onRematch(): void;
}

const NOT_OPEN = createStore<TableViewBase>({ status: "loading", save: "saved" });

/** Opens a table, and leaves it when the screen unmounts. */
export function useTableSession<
  Table extends TableSession<TableViewBase>,
  OpeningOptions extends Opening,
>({
  gameId,
  mode,
  first,
  ...source
}: TableSource<Table, OpeningOptions>): ShownTable<Table, OpeningOptions> {
  const [opening, reopen] = useState(first);
  const [session, setSession] = useState<Table | null>(null);
  const board = useRef<HTMLDivElement>(null);
  const owner = useRef<string | null>(null);
  const latestSource = useEffectEvent(() => source);

  useEffect(() => {
    const container = board.current as HTMLElement;
    owner.current = currentProgressScope();
    const opened = latestSource().open(opening, {
      gameId,
      container,
      onExit: () => latestSource().onExit(),
      onRematch: () => latestSource().onRematch(),
    });
    setSession(opened);
    return () => opened.leave();
  }, [gameId, opening]);

  const view = session?.view ?? NOT_OPEN;
  const status = useStore(view, (table) => table.status);
  const save = useStore(view, (table) => table.save);
  useUpdateHold(status !== "failed");

  return {
    status,
    save,
    session,
    board,
    opening,
    reopen,
    restart() {
      playSteps.notify({ step: "again", gameId, mode });
      // After a change of account, the saved game is another player's: continue it instead of
      // replacing it.
      const fresh = owner.current === currentProgressScope();
      reopen({ ...opening, fresh, startOver: null });
    },
    retry() {
      // After a failed download, repeat the same request. In all other cases, the saved game may
      // have changed meanwhile: continue it instead of replacing it.
      const isSame = status === "failed";
      reopen(isSame ? { ...opening } : { ...opening, fresh: false, startOver: null });
    },
  };
}
