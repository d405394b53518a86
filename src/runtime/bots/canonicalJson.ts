import { type ActionDomain, isActionList } from "../rules/legalActions";
import type { GameMove } from "../rules/state";

/**
 * The identity of a move: the same fields in another order are the same text. A field without a
 * value counts as null, so that it stays apart from a field that is missing.
 */
export function canonicalJson(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonicalJson).join(",")}]`;
  if (typeof value === "object" && value !== null) {
    const fields = Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1));
    return `{${fields.map(([key, field]) => `${JSON.stringify(key)}:${canonicalJson(field)}`).join(",")}}`;
  }
  return JSON.stringify(value) ?? "null";
}

/** Whether one of the actions is this very move. */
export function isLegalAction(action: GameMove, actions: readonly GameMove[]): boolean {
  const text = canonicalJson(action);
  return actions.some((legal) => canonicalJson(legal) === text);
}

/** The items whose action is one of the actions, in their order. */
export function keepLegal<T>(
  items: readonly T[],
  actionOf: (item: T) => GameMove,
  actions: readonly GameMove[],
): T[] {
  const legal = new Set(actions.map(canonicalJson));
  return items.filter((item) => legal.has(canonicalJson(actionOf(item))));
}

/** The candidates that the domain holds. */
export function keepInDomain<Move extends GameMove>(
  candidates: readonly Move[],
  domain: ActionDomain,
): Move[] {
  if (isActionList(domain)) return candidates.filter((move) => domain.indexOf(move) !== null);
  return keepLegal(candidates, (move) => move, domain);
}

/** The first action; a strategy's choice when nothing speaks for another. */
export function firstAction<Move>(actions: readonly Move[]): Move {
  if (actions.length === 0) throw new Error("choose() was handed no action to take");
  return actions[0]!;
}
