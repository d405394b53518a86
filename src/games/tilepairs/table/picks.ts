import {
  gapsOf,
  isFreeTile,
  isMatchingPair,
  POSITIONS,
  type TilePair,
  type Tiles,
  withoutPair,
} from "../board";
import { pairsOf, type TilePairsState } from "../state";

/** What a player is doing on their board. */
export interface Picks {
  /** The first tile of a pair. */
  selected: number | null;
  /** On its way to the referee, with the player's count at that time. */
  sent: { pair: TilePair; pairs: number } | null;
  /** Waits until the one before has been answered. */
  queued: TilePair | null;
}

export const NO_PICKS: Picks = { selected: null, sent: null, queued: null };

/** The tiles that were taken here and still lie on the board. */
export const liftedTiles = ({ sent, queued }: Picks): number[] => [
  ...(sent?.pair ?? []),
  ...(queued ?? []),
];

/** The board as if every pair that was taken here had gone. */
export const tilesToPick = (tiles: Tiles, picks: Picks): Tiles =>
  withoutPair(tiles, liftedTiles(picks));

/** The count has the sent pair already, and the board hasn't. */
export function awaitsTiles(state: TilePairsState, { sent }: Picks): boolean {
  const pairs = pairsOf(state, state.myPlayer);
  return sent !== null && pairs === sent.pairs + 1 && gapsOf(state.privateBoard) === 2 * sent.pairs;
}

/** The player's tiles are here, and as many as their count says. */
export function hasOwnBoard(state: TilePairsState): boolean {
  const { myPlayer, privateBoard } = state;
  return (
    myPlayer !== null &&
    privateBoard.length === POSITIONS &&
    gapsOf(privateBoard) === 2 * pairsOf(state, myPlayer)
  );
}

/** What tapping a tile comes to. */
export type PickResult = "nothing" | "blocked" | "drop" | "select" | "different" | "pair";

export function resultOfPick(tiles: Tiles, selected: number | null, index: number): PickResult {
  if ((tiles[index] ?? null) === null) return "nothing";
  if (!isFreeTile(tiles, index)) return "blocked";
  if (selected === null) return "select";
  if (selected === index) return "drop";
  return isMatchingPair(tiles, [selected, index]) ? "pair" : "different";
}

/** What is left to do once this state has arrived. */
export function settlePicks(picks: Picks, state: TilePairsState): Picks {
  if (state.phase !== "race") return NO_PICKS;
  const { sent, queued } = picks;
  const isTaken =
    sent !== null &&
    pairsOf(state, state.myPlayer) > sent.pairs &&
    gapsOf(state.privateBoard) >= 2 * (sent.pairs + 1);
  const settled = { ...picks, sent: isTaken ? null : sent, queued };
  const { selected } = settled;
  const isStillFree =
    selected !== null && isFreeTile(tilesToPick(state.privateBoard, settled), selected);
  return { ...settled, selected: isStillFree ? selected : null };
}
