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

/** The player's input that isn't confirmed yet. */
export interface Picks {
  selected: number | null;
  /** The pair that is being sent, with the player's number of pairs before it. */
  sent: { pair: TilePair; pairs: number } | null;
  /** The next pair, which waits for the answer to the one before. */
  queued: TilePair | null;
}

export const NO_PICKS: Picks = { selected: null, sent: null, queued: null };

/** Tiles that the player has taken, but that are still on the board. */
export const liftedTiles = ({ sent, queued }: Picks): number[] => [
  ...(sent?.pair ?? []),
  ...(queued ?? []),
];

/** The board without all pairs that the player has taken. */
export const tilesToPick = (tiles: Tiles, picks: Picks): Tiles =>
  withoutPair(tiles, liftedTiles(picks));

/** Whether the state counts the sent pair already, but still has the old board. */
export function awaitsTiles(state: TilePairsState, { sent }: Picks): boolean {
  const pairs = pairsOf(state, state.myPlayer);
  return sent !== null && pairs === sent.pairs + 1 && gapsOf(state.privateBoard) === 2 * sent.pairs;
}

/** Whether the state has the player's tiles, and they match the number of pairs. */
export function hasOwnBoard(state: TilePairsState): boolean {
  const { myPlayer, privateBoard } = state;
  return (
    myPlayer !== null &&
    privateBoard.length === POSITIONS &&
    gapsOf(privateBoard) === 2 * pairsOf(state, myPlayer)
  );
}

export type PickResult = "nothing" | "blocked" | "drop" | "select" | "different" | "pair";

export function resultOfPick(tiles: Tiles, selected: number | null, index: number): PickResult {
  if ((tiles[index] ?? null) === null) return "nothing";
  if (!isFreeTile(tiles, index)) return "blocked";
  if (selected === null) return "select";
  if (selected === index) return "drop";
  return isMatchingPair(tiles, [selected, index]) ? "pair" : "different";
}

/** Removes the input that this state confirms or makes impossible. */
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
