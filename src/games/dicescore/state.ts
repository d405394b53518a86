import { integer } from "@/core/checks";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { DICE, jokerApplies, MAX_ROLLS, type ScoreCard, type Scored } from "./card";

export type ScorePhase = "roll" | "choose" | "finished";

export interface RollRecord {
  player: PlayerId;
  dice: number[];
  /** Positions of the dice that were rolled. */
  rolled: number[];
  /** Bit mask of the dice that were held. */
  keepMask: number;
  /** Number of the roll within the turn, from 1. */
  number: number;
}

export interface DiceScoreState extends GameState {
  phase: ScorePhase;
  /**
   * The seat that started. The player with fewer filled boxes is on turn, or this one when both are
   * equal.
   */
  openingSeat: 0 | 1;
  /** Empty before the first roll of a turn. */
  dice: number[];
  rolls: number;
  /** A further five of a kind: it must be recorded now. */
  forcedScore: boolean;
  cards: Record<string, ScoreCard>;
  /** Number of bonuses for further fives of a kind. */
  fiveKindBonuses: Record<string, number>;
  scores: Record<string, number>;
  lastRoll: RollRecord | null;
  lastScore: (Scored & { player: PlayerId }) | null;
  options: [];
  /** Solo games only: the highest total and the last ones. */
  soloBest?: number;
  soloRecent?: number[];
  /** Solo games only: the finished card has beaten all earlier ones. */
  soloIsBest?: boolean;
}

/** Not allowed as a `keepMask`, because nothing would be rolled. */
export const ALL_HELD = 2 ** DICE - 1;

export const isHeld = (keepMask: number, place: number) => ((keepMask >> place) & 1) === 1;

export function rolledPlaces(keepMask: number): number[] {
  return Array.from({ length: DICE }, (_, place) => place).filter(
    (place) => !isHeld(keepMask, place),
  );
}

/** Rolls the dice that are not held, from left to right. */
export function rollDice(
  { dice, rolls }: { dice: readonly number[]; rolls: number },
  keepMask: number,
  player: PlayerId,
  rollDie: () => number,
): RollRecord {
  const rolled = rolledPlaces(keepMask);
  const next = Array.from({ length: DICE }, (_, place) =>
    rolled.includes(place) ? rollDie() : dice[place]!,
  );
  return { player, dice: next, rolled, keepMask, number: rolls + 1 };
}

export function isKeepMask(mask: unknown, rolls: number): mask is number {
  return integer(0, rolls > 0 ? ALL_HELD - 1 : 0)(mask);
}

export function mayRoll(card: ScoreCard, dice: readonly number[], rolls: number): boolean {
  return rolls < MAX_ROLLS && !jokerApplies(card, dice);
}
