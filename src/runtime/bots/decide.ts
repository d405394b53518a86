/*
 * Checks a request, asks the strategy for candidate moves, lets it choose one under a budget, and
 * reports the result as a plain decision. Problems before the candidates are known give a failure
 * without a move; later ones give a failure that carries the first candidate, so the caller still
 * has something to play. Once a move is accepted, the strategy is asked for optional details,
 * which can add warnings but no longer change the move.
 */
import { isNumber } from "@/core/checks";
import { systemClock } from "@/core/clock";
import { clamp } from "@/core/numbers";
import { actionAt, actionCount } from "../rules/legalActions";
import type { GameMove } from "../rules/state";
import { createBudget } from "./budget";
import { canonicalJson, isLegalAction, keepInDomain } from "./canonicalJson";
import { errorText } from "./errorText";
import { isBotLevel } from "./levels";
import type {
  BotBudget,
  BotContext,
  BotDecision,
  BotFailedDecision,
  BotMoveDecision,
  BotRequest,
  BotStrategy,
} from "./strategy";

const MAX_THINK_MS = 120_000;

/**
 * Never throws: an exception in the strategy becomes a failed decision. The same request gives the
 * same decision in the worker and on the page.
 */
export function decide(
  strategy: BotStrategy,
  request: BotRequest,
  now: () => number = systemClock.now,
): BotDecision {
  if (request.gameId !== strategy.gameId) {
    return failed(`strategy plays ${strategy.gameId}, asked for ${request.gameId}`);
  }

  let state: unknown;
  try {
    state = strategy.readState(request.state);
  } catch (error) {
    return failed(`readState() threw: ${errorText(error)}`);
  }
  if (state === null) return failed("unreadable state");

  const { playerId, seat, level } = request;
  if (level !== undefined && !isBotLevel(level)) {
    return failed(`unknown bot level ${String(level)}`);
  }
  // Without a level the key is left out, and `levelOf` then supplies the default.
  const context: BotContext = { state, playerId, seat, ...(level && { level }) };

  let actions: readonly GameMove[];
  try {
    // `actionDomain()` runs inside this call too, so its exceptions are also reported under
    // `actions()`.
    actions = candidatesOf(strategy, context, request.avoid ?? []);
  } catch (error) {
    return failed(`actions() threw: ${errorText(error)}`);
  }
  if (actions.length === 0) return { status: "none" };

  // The deadline counts from here, so the time for reading the state and listing the actions isn't
  // part of `budgetMs`. `choose` and `thinkMs` draw from the same random stream, so the thinking
  // time can depend on how many numbers the choice used.
  const budget = createBudget(request.budgetMs, request.nodeBudget, now, request.seed);
  if (actions.length === 1) {
    return describeMove(strategy, context, actions, actions[0]!, budget, request.askedAt);
  }

  let chosen: GameMove;
  try {
    chosen = strategy.choose(context, actions, budget);
  } catch (error) {
    return failed(`choose() threw: ${errorText(error)}`, actions);
  }
  // The comparison is with the remaining candidates, not the whole domain, so a refused move is
  // turned down here as well.
  if (!isLegalAction(chosen, actions)) {
    return failed("chose an action outside the legal set", actions);
  }
  return describeMove(strategy, context, actions, chosen, budget, request.askedAt);
}

/**
 * `actions` must already be free of refused moves, because its first entry is offered as the
 * replacement.
 */
function failed(reason: string, actions: readonly GameMove[] = []): BotFailedDecision {
  return { status: "failed", move: actions[0] ?? null, options: actions.length, reason };
}

/**
 * Returns the strategy's candidates that are legal and weren't refused. If none is left, returns
 * one legal move that wasn't refused.
 */
function candidatesOf(
  strategy: BotStrategy,
  context: BotContext,
  avoid: readonly string[],
): readonly GameMove[] {
  const refused = new Set(avoid);
  // With nothing refused, no move has to be turned into text.
  const notRefused = (move: GameMove) => refused.size === 0 || !refused.has(canonicalJson(move));

  const domain = strategy.actionDomain?.(context);
  const proposed = strategy.actions(context);
  const candidates = (domain ? keepInDomain(proposed, domain) : proposed).filter(notRefused);
  // Without a domain there is no other source of legal moves, so an empty list is final and leads
  // to the status "none".
  if (candidates.length > 0 || !domain) return candidates;

  // Of `refused.size + 1` moves, at least one wasn't refused.
  const reach = Math.min(actionCount(domain), refused.size + 1);
  for (let index = 0; index < reach; index++) {
    const move = actionAt(domain, index);
    if (notRefused(move)) return [move];
  }
  return [];
}

/**
 * If an optional member of the strategy throws, the move stands and the decision gets a warning.
 */
function describeMove(
  strategy: BotStrategy,
  context: BotContext,
  actions: readonly GameMove[],
  chosen: GameMove,
  { random }: BotBudget,
  askedAt: number,
): BotMoveDecision {
  const warnings: string[] = [];
  // Returns undefined both for a member that threw and for one that the strategy doesn't have;
  // only the first leaves a warning. The checks on each answer then skip the field.
  function ask<T>(member: string, answer: () => T): T | undefined {
    try {
      return answer();
    } catch (error) {
      warnings.push(`${member}() threw: ${errorText(error)}`);
      return undefined;
    }
  }

  const decision: BotMoveDecision = { status: "move", move: chosen, options: actions.length };
  // A single action leaves nothing to weigh, so `options` stays 1 and no effort is reported.
  if (actions.length > 1) {
    const weighed = ask("weighed", () => strategy.weighed?.(context, actions));
    if (isNumber(weighed)) {
      // Rounds before clamping: 0.4 becomes 0 and then 1, and 99 with three actions becomes 3.
      decision.options = clamp(Math.round(weighed), 1, actions.length);
    }
    const effort = ask("effort", () => strategy.effort?.(context, actions, chosen));
    if (isNumber(effort)) decision.effort = clamp(effort, 0, 1);
  }
  const thinkMs = ask("thinkMs", () =>
    strategy.thinkMs?.(context, actions, chosen, random, askedAt),
  );
  if (isNumber(thinkMs)) decision.thinkMs = clamp(Math.round(thinkMs), 0, MAX_THINK_MS);
  const assessment = ask("assess", () => strategy.assess?.(context, chosen));
  if (assessment) decision.assessment = assessment;
  if (warnings.length > 0) decision.warning = warnings.join("; ");
  return decision;
}
