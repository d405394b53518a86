/*
 * Compares moves by value: each move becomes a text in which the order of its fields doesn't
 * matter, and equal texts mean equal moves. Filtering by a domain uses these texts only for a
 * plain array; an action list looks the move up itself.
 */
import { type ActionDomain, isActionList } from "../rules/legalActions";
import type { GameMove } from "../rules/state";

/**
 * Equal moves give equal texts, whatever the order of their fields. An undefined field counts as
 * null, which differs from a missing field.
 */
export function canonicalJson(value: unknown): string {
  if (Array.isArray(value)) return `[${value.map(canonicalJson).join(",")}]`;
  if (typeof value === "object" && value !== null) {
    // Keys within one object are unique, so the comparison needs no result for equal keys.
    const fields = Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1));
    return `{${fields.map(([key, field]) => `${JSON.stringify(key)}:${canonicalJson(field)}`).join(",")}}`;
  }
  return JSON.stringify(value) ?? "null";
}

export function isLegalAction(action: GameMove, actions: readonly GameMove[]): boolean {
  const text = canonicalJson(action);
  return actions.some((legal) => canonicalJson(legal) === text);
}

export function keepLegal<T>(
  items: readonly T[],
  actionOf: (item: T) => GameMove,
  actions: readonly GameMove[],
): T[] {
  // The legal moves are turned into text once, not again for each item.
  const legal = new Set(actions.map(canonicalJson));
  return items.filter((item) => legal.has(canonicalJson(actionOf(item))));
}

export function keepInDomain<Move extends GameMove>(
  candidates: readonly Move[],
  domain: ActionDomain,
): Move[] {
  // A move that the list lacks gives null, so a move at index 0 still counts as found.
  if (isActionList(domain)) return candidates.filter((move) => domain.indexOf(move) !== null);
  return keepLegal(candidates, (move) => move, domain);
}

export function firstAction<Move>(actions: readonly Move[]): Move {
  if (actions.length === 0) throw new Error("choose() was handed no action to take");
  return actions[0]!;
}
