import { type RefObject, useEffect, useRef, useState } from "react";
import { preloadGameNow } from "@/catalog/preloadGame";
import { createStore } from "@/core/store";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import type { HostPlayer } from "@/runtime/contract";
import type { Opening } from "../device/openGame";
import type { TableKind } from "../device/tableKind";
import { openTableSession, type TableSession } from "../device/tableSession";
import { FIRST_VIEW, type TableView } from "../device/tableView";
import { playSteps } from "../playSteps";
import type { SavedPosition } from "../setup/savedPosition";

/** The table on screen, and how to begin it anew. */
export interface ShownTable<Game> extends Pick<TableView, "status" | "save" | "handoff"> {
  /** There is a position to show. */
  hasState: boolean;
  /** All that is shown of the game: something new with each move, for whoever draws that. */
  view: TableSession<Game>["view"];
  session: TableSession<Game> | null;
  /** Where the game puts its board. */
  board: RefObject<HTMLDivElement | null>;
  /** A new game in place of this one. */
  restart(): void;
  newGame: NewGameQuestion;
  /** The same table again, after something was in the way. */
  retry(): void;
}

/** A new game costs a running one, so that is asked about first. */
export interface NewGameQuestion {
  open: boolean;
  /** Begins at once where the game is over, or its save can't be used. */
  ask(): void;
  cancel(): void;
}

interface TableSource<Game> {
  gameId: string;
  mode: "bot" | "local";
  /** Asked at each beginning. */
  kind(): TableKind<Game>;
  players(): HostPlayer[];
  startOver?: SavedPosition | null;
  onExit(): void;
}

const NO_SESSION = createStore(FIRST_VIEW);

/** Keeps a table open for as long as the screen stands. */
export function useTableSession<Game>(source: TableSource<Game>): ShownTable<Game> {
  const { gameId, mode } = source;
  const [asking, setAsking] = useState(false);
  const [opening, setOpening] = useState<Opening>({ fresh: false, startOver: source.startOver });
  const [session, setSession] = useState<TableSession<Game> | null>(null);
  const board = useRef<HTMLDivElement>(null);
  const latest = useRef(source);
  latest.current = source;
  const askRef = useRef(() => {});

  useEffect(() => {
    // The board's files come while the rules do.
    preloadGameNow(gameId);
    const opened = openTableSession(latest.current.kind(), {
      ...opening,
      gameId,
      container: board.current as HTMLElement,
      players: () => latest.current.players(),
      onExit: () => latest.current.onExit(),
      onRematch: () => askRef.current(),
    });
    setSession(opened);
    return () => opened.leave();
  }, [gameId, opening]);

  const view = session?.view ?? NO_SESSION;
  const status = useStore(view, (table) => table.status);
  const save = useStore(view, (table) => table.save);
  const handoff = useStore(view, (table) => table.handoff);
  const hasState = useStore(view, (table) => table.state !== null);
  useUpdateHold(status !== "failed");

  function restart(): void {
    playSteps.tell({ step: "again", gameId, mode });
    setAsking(false);
    setOpening({ fresh: true });
  }
  function ask(): void {
    const { result, status: now } = view.get();
    if (result || now === "invalid" || now === "outdated") restart();
    else setAsking(true);
  }
  askRef.current = ask;

  return {
    status,
    save,
    handoff,
    hasState,
    view,
    session,
    board,
    restart,
    newGame: { open: asking, ask, cancel: () => setAsking(false) },
    retry() {
      // Files that did not arrive change nothing of what was asked for; in all other cases the
      // saved game has moved on, and is taken as it is.
      setOpening(status === "failed" ? { ...opening } : { fresh: false });
    },
  };
}
