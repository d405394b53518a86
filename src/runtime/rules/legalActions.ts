import { isCount } from "@/core/numbers";
import type { GameMove } from "./state";

/** A compact action domain for choices too many to list: amounts in a range, many equal kinds. */
export interface LegalActionList {
  /** Number of actions of each type; the key order is the order of the domain. */
  kinds: Readonly<Record<string, number>>;
  /** The index-th action of this type, counted within the type. */
  at(type: string, index: number): GameMove;
  /** The action's index within its type, or null when it is not in the domain. */
  indexOf(action: GameMove): number | null;
}

/** The moves open to a player: listed, or counted by kind. */
export type ActionDomain = readonly GameMove[] | LegalActionList;

/** True for the compact form. */
export function isActionList(domain: ActionDomain): domain is LegalActionList {
  return !Array.isArray(domain);
}

/** How many actions the domain holds. */
export function actionCount(domain: ActionDomain): number {
  if (!isActionList(domain)) return domain.length;
  return Object.values(domain.kinds).reduce((sum, count) => sum + count, 0);
}

/** The index-th action of the domain. */
export function actionAt(domain: ActionDomain, index: number): GameMove {
  if (!isCount(index)) throw new RangeError("Invalid legal action index");
  if (index < actionCount(domain)) {
    if (!isActionList(domain)) return domain[index]!;
    let left = index;
    for (const [type, count] of Object.entries(domain.kinds)) {
      if (left < count) return domain.at(type, left);
      left -= count;
    }
  }
  throw new RangeError("Legal action index out of range");
}

/** The first action, or null for an empty domain: what a table plays for a seat it must close. */
export function firstLegalAction(domain: ActionDomain): GameMove | null {
  return actionCount(domain) > 0 ? actionAt(domain, 0) : null;
}
