/*
 * Keeps the selected leaderboard, its game and the boards opened so far. The URL sets the first
 * selection, and each later navigation that names a board replaces it. Choices made through the
 * returned functions change just this state and leave the URL as it is.
 */
import { useState } from "react";
import { ALLIANCES_BOARD, DAMAVAND_BOARD, paths } from "@/catalog/paths";
import { useAppLocation } from "@/navigation/router";

export const BOARDS = ["damavand", "games", "alliances"] as const;

export type Board = (typeof BOARDS)[number];

interface Choice {
  board: Board;
  gameId: string | null;
  /** Boards that have been opened. */
  visited: readonly Board[];
}

/** The selected board: first from the URL, then chosen by the player. */
export function useBoardAddress() {
  const { pathname, search, key } = useAppLocation();
  const addressed = pathname === paths.leaderboards() ? boardIn(search) : null;
  const [handled, setHandled] = useState(key);
  const [choice, setChoice] = useState<Choice>(() => {
    const { board = "damavand", gameId = null } = addressed ?? {};
    return { board, gameId, visited: [board] };
  });

  const show = (board: Board, gameId = choice.gameId) => {
    const visited = choice.visited.includes(board) ? choice.visited : [...choice.visited, board];
    setChoice({ board, gameId, visited });
  };
  // Returning to the tab keeps the selection.
  if (handled !== key) {
    // Setting state during rendering makes React render again before the children do. Storing the
    // key first ends the loop.
    setHandled(key);
    // An address without a game keeps the earlier one: after game A, opening the alliances board
    // still leaves A selected for the games board.
    if (addressed) show(addressed.board, addressed.gameId ?? choice.gameId);
  }
  return {
    ...choice,
    showBoard: (board: Board) => show(board),
    pickGame: (gameId: string) => show("games", gameId),
  };
}

/** Null if the URL doesn't name a board. */
function boardIn(search: string): { board: Board; gameId: string | null } | null {
  const query = new URLSearchParams(search);
  if (query.get("board") === ALLIANCES_BOARD) return { board: "alliances", gameId: null };
  const game = query.get("game");
  if (!game) return null;
  return game === DAMAVAND_BOARD
    ? { board: "damavand", gameId: null }
    : { board: "games", gameId: game };
}
