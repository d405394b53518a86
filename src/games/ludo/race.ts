import type { PlayerId } from "@/runtime/rules/state";
import {
  ENTRY_ROLL,
  HOME,
  isOnTrack,
  PIECE_COUNT,
  START,
  TRACK_LENGTH,
  targetOf,
  trackSquare,
  YARD,
} from "./board";

/** The part of the state that moves change. Rules, bot and table share the pure functions below. */
export interface Race {
  players: readonly PlayerId[];
  turn: PlayerId | null;
  phase: string;
  /** The roll to be played; null before the player has rolled. */
  dice: number | null;
  /** Four positions per player. */
  pieces: Readonly<Record<PlayerId, readonly number[]>>;
  /**
   * The winner, or after a resignation all players in their final order. Empty while the game runs.
   */
  finished: PlayerId[];
  winner: PlayerId | "draw" | null;
}

export function piecesOf({ pieces }: Pick<Race, "pieces">, player: PlayerId): readonly number[] {
  return pieces[player] ?? [];
}

/**
 * Returns the indices of pieces that can play the roll. A player's own piece blocks its square, a
 * rival's doesn't.
 */
export function movablePieces(race: Race, player: PlayerId): number[] {
  const { dice } = race;
  if (dice === null) return [];
  const positions = piecesOf(race, player);
  return [...positions.keys()].filter((piece) => {
    const position = positions[piece]!;
    if (position === HOME || (position === YARD && dice !== ENTRY_ROLL)) return false;
    const target = targetOf(position, dice);
    return target === HOME || (target < HOME && !positions.includes(target));
  });
}

/**
 * Like `movablePieces`, but with only one piece from the yard: all of them lead to the same
 * position.
 */
export function distinctMoves(race: Race, player: PlayerId): number[] {
  const positions = piecesOf(race, player);
  const inYard = positions.indexOf(YARD);
  return movablePieces(race, player).filter(
    (piece) => positions[piece] !== YARD || piece === inYard,
  );
}

/** Plays the roll with the piece: applies captures and sets the next turn. */
export function applyPieceMove<State extends Race>(
  race: State,
  player: PlayerId,
  piece: number,
): State {
  const { dice, players } = race;
  if (dice === null) return race;
  const target = targetOf(piecesOf(race, player)[piece]!, dice);
  const moved = piecesOf(race, player).map((at, index) => (index === piece ? target : at));
  const pieces = { ...race.pieces, [player]: moved };
  if (isOnTrack(target)) {
    const square = trackSquare(players.indexOf(player), target, players.length);
    for (const [seat, rival] of players.entries()) {
      if (rival === player) continue;
      const stands = (position: number) =>
        position > START &&
        position < TRACK_LENGTH &&
        trackSquare(seat, position, players.length) === square;
      if (piecesOf(race, rival).some(stands)) {
        pieces[rival] = piecesOf(race, rival).map((at) => (stands(at) ? YARD : at));
      }
    }
  }
  const after = { ...race, pieces, dice: null, phase: "roll" };
  if (homeCount(moved) === PIECE_COUNT) {
    return { ...after, turn: null, finished: [...race.finished, player], winner: player };
  }
  return dice === ENTRY_ROLL ? after : { ...after, turn: nextPlayer(race) };
}

export function nextPlayer({ players, turn }: Pick<Race, "players" | "turn">): PlayerId {
  return players[(players.indexOf(turn!) + 1) % players.length]!;
}

export function capturedBy(race: Race, player: PlayerId, piece: number): PlayerId[] {
  const after = applyPieceMove(race, player, piece);
  return race.players.filter(
    (rival) => rival !== player && yardCount(after.pieces[rival]!) > yardCount(race.pieces[rival]!),
  );
}

/** All other players, sorted by progress; ties keep the seat order. */
export function othersByProgress(race: Race, player: PlayerId): PlayerId[] {
  const progress = (rival: PlayerId) =>
    piecesOf(race, rival).reduce((sum, position) => sum + position + 1, 0);
  return race.players
    .filter((rival) => rival !== player)
    .sort((one, other) => progress(other) - progress(one));
}

export function rankingOf(race: Race): PlayerId[] {
  const [first, ...others] = race.finished;
  if (first === undefined) return [];
  return others.length > 0 ? race.finished : [first, ...othersByProgress(race, first)];
}

export const homeCount = (positions: readonly number[]) => count(positions, HOME);
export const yardCount = (positions: readonly number[]) => count(positions, YARD);

const count = (positions: readonly number[], position: number) =>
  positions.filter((at) => at === position).length;
