/*
 * Decides what an action does to the turn clock, by comparing who holds the turn before and after
 * it.
 */
import type { TurnModel } from "@/device/profiles";
import type { GameRules } from "@/runtime/rules/gameRules";
import type { GameState, PlayerId } from "@/runtime/rules/state";
import { turnOf } from "./tableRecord";

/**
 * How an action changes the turn clock: not at all, some extra time for the same turn, or a full
 * new turn.
 */
export type ClockStep = "keep" | "continue" | "restart";

export type ClockRules = Pick<TurnModel, "kind" | "multiActionTurns" | "turnsCanReturnToSameSeat">;

export function turnClockPolicy(
  engine: Pick<GameRules, "restartsTurnClock">,
  { kind, turnsCanReturnToSameSeat }: ClockRules,
  before: GameState,
  after: GameState,
  actor: PlayerId,
): ClockStep {
  const holder = turnOf(after);
  const sameHolder = turnOf(before) === holder;
  // Someone else acted and the turn stayed where it was, so the holder's time isn't touched.
  if (sameHolder && actor !== holder) return "keep";
  if (kind === "simultaneous") {
    // A missing round isn't an integer, so it never counts as the same round and the clock
    // restarts.
    const sameRound = Number.isInteger(before.round) && before.round === after.round;
    return sameRound ? "keep" : "restart";
  }
  // For a holder who keeps the turn, a move number going from 4 to 5 is a new turn only if turns
  // can return to the same seat. Otherwise the game's own rule decides.
  const newTurn =
    actor === holder &&
    ((turnsCanReturnToSameSeat && before.moveNumber !== after.moveNumber) ||
      engine.restartsTurnClock?.(before, after, actor));
  return sameHolder && !newTurn ? "continue" : "restart";
}
