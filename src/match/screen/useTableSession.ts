import { type RefObject, useEffect, useEffectEvent, useRef, useState } from "react";
import { createStore } from "@/core/store";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import type { Opening } from "../device/openGame";
import type { TableStanding } from "../device/tableKind";
import type { BoardPlace, TableSession } from "../device/tableSession";
import { type PlayMode, playSteps } from "../playSteps";

/** The table on screen, and what may take its place. */
export interface ShownTable<Table, Asked = Opening> extends TableStanding {
  /** Null until its first drawing. */
  session: Table | null;
  /** Where the game puts its board. */
  board: RefObject<HTMLDivElement | null>;
  /** How this table was asked for. */
  opening: Asked;
  reopen(opening: Asked): void;
  /** A new game in place of this one. */
  restart(): void;
  /** The same table again, after something was in the way. */
  retry(): void;
}

interface TableSource<Table, Asked> {
  gameId: string;
  mode: PlayMode;
  first: Asked;
  open(opening: Asked, place: BoardPlace): Table;
  onExit(): void;
  onRematch(): void;
}

const NOT_OPEN = createStore<TableStanding>({ status: "loading", save: "saved" });

/** Keeps a table open for as long as the screen stands. */
export function useTableSession<Table extends TableSession<TableStanding>, Asked extends Opening>({
  gameId,
  mode,
  first,
  ...source
}: TableSource<Table, Asked>): ShownTable<Table, Asked> {
  const [opening, reopen] = useState(first);
  const [session, setSession] = useState<Table | null>(null);
  const board = useRef<HTMLDivElement>(null);
  const asked = useEffectEvent(() => source);

  useEffect(() => {
    const container = board.current as HTMLElement;
    const opened = asked().open(opening, {
      gameId,
      container,
      onExit: () => asked().onExit(),
      onRematch: () => asked().onRematch(),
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
      playSteps.tell({ step: "again", gameId, mode });
      reopen({ ...opening, fresh: true, startOver: null });
    },
    retry() {
      // Files that did not arrive change nothing of what was asked for; in all other cases the
      // saved game has moved on, and is taken as it is.
      const isSame = status === "failed";
      reopen(isSame ? { ...opening } : { ...opening, fresh: false, startOver: null });
    },
  };
}
