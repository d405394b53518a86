import type { PlayerId } from "@/runtime/rules/state";
import { ENTRY_ROLL, HOME, START, TRACK_LENGTH, trackSquare, YARD } from "./board";
import { type Race, yardCount } from "./race";

export const WIN_SCORE = 1_000_000;

const HOME_SCORE = 140;
const YARD_SCORE = -14;
/** Bonus for pieces on their start or in their lane, which can't be captured. */
const SAFETY_SCORE = 5;
const DANGER_WEIGHT = 1.6;
const LEADER_WEIGHT = 0.55;
const STANDING_SCALE = 200;
const LAST_SHARED = TRACK_LENGTH - 1;

export interface EvaluationOptions {
  /**
   * Uses the chance that at least one rival hits a piece in the next round. Otherwise it counts the
   * rolls with which any rival could hit it, as if they all shared one roll.
   */
  round: boolean;
  /** Weight of the rivals behind the leading one. */
  pack: number;
}

export const BASIC_EVALUATION: EvaluationOptions = { round: false, pack: 0 };

/** Scores the position for the player, without lookahead. */
export function evaluateRace(race: Race, player: PlayerId, options: EvaluationOptions): number {
  if (race.finished.length > 0) return race.winner === player ? WIN_SCORE : -WIN_SCORE;
  const rivals = rivalScores(race, player);
  const leader = Math.max(...rivals);
  let score = pieceScore(race, player) - DANGER_WEIGHT * dangerOf(race, player, options.round);
  score -= LEADER_WEIGHT * leader;
  if (options.pack > 0) {
    score -= options.pack * (rivals.reduce((sum, rival) => sum + rival, 0) - leader);
  }
  return score;
}

/** From −1 (losing) to 1 (winning). */
export function standingOf(race: Race, player: PlayerId): number {
  if (race.finished.length > 0) return race.winner === player ? 1 : -1;
  const lead = pieceScore(race, player) - Math.max(...rivalScores(race, player));
  return Math.tanh(lead / STANDING_SCALE);
}

function rivalScores(race: Race, player: PlayerId): number[] {
  return race.players.filter((rival) => rival !== player).map((rival) => pieceScore(race, rival));
}

function pieceScore({ pieces }: Race, player: PlayerId): number {
  let score = 0;
  for (const position of pieces[player]!) {
    if (position === HOME) score += HOME_SCORE;
    else if (position === YARD) score += YARD_SCORE;
    else score += position + 1 + (isInReach(position) ? 0 : SAFETY_SCORE);
  }
  return score;
}

const isInReach = (position: number) => position > START && position <= LAST_SHARED;

/**
 * Sums the progress at risk, weighted by the chance that a piece is hit before the player's next
 * turn.
 */
function dangerOf(race: Race, player: PlayerId, independentRolls: boolean): number {
  const { players, pieces } = race;
  const seat = players.indexOf(player);
  let danger = 0;
  for (const position of pieces[player]!) {
    if (!isInReach(position)) continue;
    const square = trackSquare(seat, position, players.length);
    let anyone = 0;
    let spared = 1;
    for (const rival of players.keys()) {
      if (rival === seat) continue;
      const rolls = hittingRolls(race, rival, square);
      anyone |= rolls;
      spared *= 1 - countRolls(rolls) / 6;
    }
    danger += (position + 1) * (independentRolls ? 1 - spared : countRolls(anyone) / 6);
  }
  return danger;
}

/** Returns a bit mask of the rolls with which this seat can land on the square. */
function hittingRolls({ players, pieces }: Race, seat: number, square: number): number {
  const own = pieces[players[seat]!]!;
  let rolls = 0;
  if (yardCount(own) > 0 && trackSquare(seat, START, players.length) === square) {
    rolls |= 1 << ENTRY_ROLL;
  }
  for (const position of own) {
    if (position < START || position > LAST_SHARED) continue;
    const from = trackSquare(seat, position, players.length);
    const steps = (square - from + TRACK_LENGTH) % TRACK_LENGTH;
    if (steps >= 1 && steps <= 6 && position + steps <= LAST_SHARED) rolls |= 1 << steps;
  }
  return rolls;
}

function countRolls(rolls: number): number {
  let count = 0;
  for (let left = rolls; left !== 0; left &= left - 1) count += 1;
  return count;
}
