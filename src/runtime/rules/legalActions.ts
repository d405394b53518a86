import { isCount } from "@/core/numbers";
import type { GameMove } from "./state";

/** A compact form for choices too many to list, such as amounts in a range. */
export interface LegalActionList {
  /** Number of actions per type. The order of the keys is the order of the actions. */
  kinds: Readonly<Record<string, number>>;
  /** `index` counts within the type. */
  at(type: string, index: number): GameMove;
  /** The action's index within its type; null if it isn't legal. */
  indexOf(action: GameMove): number | null;
}

/** The legal moves of a player, listed or in compact form. */
export type ActionDomain = readonly GameMove[] | LegalActionList;

export function isActionList(domain: ActionDomain): domain is LegalActionList {
  return !Array.isArray(domain);
}

export function actionCount(domain: ActionDomain): number {
  if (!isActionList(domain)) return domain.length;
  return Object.values(domain.kinds).reduce((sum, count) => sum + count, 0);
}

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

/** What the table plays if it has to end a seat's turn; null if there are no actions. */
export function firstLegalAction(domain: ActionDomain): GameMove | null {
  return actionCount(domain) > 0 ? actionAt(domain, 0) : null;
}
