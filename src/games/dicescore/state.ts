import { whole } from "@/core/checks";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { DICE, jokerApplies, MOST_ROLLS, type ScoreCard, type Scored } from "./card";

export type ScorePhase = "roll" | "choose" | "finished";

export interface RollRecord {
  player: PlayerId;
  dice: number[];
  /** The places that were rolled. */
  rolled: number[];
  /** The places that were held, as bits. */
  keepMask: number;
  /** Its place in the turn, from 1. */
  number: number;
}

export interface DiceScoreState extends GameState {
  phase: ScorePhase;
  /** Who began: whoever has recorded less, or began when both have as much, is on turn. */
  openingSeat: 0 | 1;
  /** Empty before the first roll of a turn. */
  dice: number[];
  rolls: number;
  /** Five of a kind once more: it must be recorded now. */
  forcedScore: boolean;
  cards: Record<string, ScoreCard>;
  /** Extra fives of a kind that earned their bonus. */
  fiveKindBonuses: Record<string, number>;
  scores: Record<string, number>;
  lastRoll: RollRecord | null;
  lastScore: (Scored & { player: PlayerId }) | null;
  options: [];
  /** Only in a game played alone: the best total of a whole card, and the latest ones. */
  soloBest?: number;
  soloRecent?: number[];
}

/** All five dice held: that is no roll. */
export const ALL_HELD = 2 ** DICE - 1;

export const isHeld = (keepMask: number, place: number) => ((keepMask >> place) & 1) === 1;

/** The places of the dice that are not held. */
export function rolledPlaces(keepMask: number): number[] {
  return Array.from({ length: DICE }, (_, place) => place).filter(
    (place) => !isHeld(keepMask, place),
  );
}

/** Throws the dice that are not held, from the left. */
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
  return whole(0, rolls > 0 ? ALL_HELD - 1 : 0)(mask);
}

export function mayRoll(card: ScoreCard, dice: readonly number[], rolls: number): boolean {
  return rolls < MOST_ROLLS && !jokerApplies(card, dice);
}
