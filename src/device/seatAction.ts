import type { PhaseDeadline } from "@/runtime/phaseDeadline";
import type { RandomStream } from "@/runtime/random";
import type { GameRules } from "@/runtime/rules/gameRules";
import { isDeviceIllegalMove } from "@/runtime/rules/illegalMove";
import type { GameMove, GameState, PlayerId } from "@/runtime/rules/state";

export type SeatActionOutcome<State extends GameState = GameState> =
  | { outcome: "applied"; state: State }
  /** The move was accepted but changed nothing, because it repeats an earlier one. */
  | { outcome: "unchanged" }
  | { outcome: "refused"; key: string };

/**
 * Validates and applies one player's move. Illegal moves return `refused`; errors in the rules are
 * thrown. `standIn` marks a move that is played for an absent player.
 */
export function applySeatAction<State extends GameState>(
  rules: GameRules<State>,
  state: State,
  stream: RandomStream,
  actor: PlayerId,
  move: GameMove,
  nowMs: number,
  standIn = false,
): SeatActionOutcome<State> {
  let played = rules.withServerTime?.(move, nowMs) ?? move;
  played = rules.withStandIn?.(played, standIn) ?? played;
  try {
    if (standIn) played = rules.standInAction?.(state, actor, played) ?? played;
    rules.validateMove(state, actor, played);
    const drawsBefore = rules.idempotentIntents && JSON.stringify(stream.state());
    const next = rules.applyMove(state, actor, played, stream.random);
    requireSamePhaseClock(rules, state, next);
    if (rules.idempotentIntents && JSON.stringify(next) === JSON.stringify(state)) {
      if (JSON.stringify(stream.state()) !== drawsBefore) {
        throw new Error("An idempotent repeat cannot consume rules randomness");
      }
      return { outcome: "unchanged" };
    }
    return { outcome: "applied", state: next };
  } catch (error) {
    if (isDeviceIllegalMove(error)) return { outcome: "refused", key: error.key };
    throw error;
  }
}

/** A move may end the game, and with it the phase's clock, but it may not change the clock. */
function requireSamePhaseClock<State extends GameState>(
  rules: GameRules<State>,
  state: State,
  next: State,
): void {
  if (!rules.timedPhases) return;
  const before = rules.timedPhases.phaseDeadline(state);
  const after = rules.timedPhases.phaseDeadline(next);
  const ended = after === null;
  if (rules.checkResult(next).finished !== ended || (after && !sameClock(before, after))) {
    throw new Error("A seat action cannot reset or replace a natural phase clock");
  }
}

function sameClock(before: PhaseDeadline | null, after: PhaseDeadline): boolean {
  return (
    before !== null &&
    before.key === after.key &&
    before.opensAtMs === after.opensAtMs &&
    before.closesAtMs === after.closesAtMs
  );
}
