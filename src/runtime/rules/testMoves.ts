import type { RulesRandom } from "../random";
import { type ActionDomain, isActionList } from "./legalActions";
import type { GameMove } from "./state";

/**
 * For tests: any of these moves. Chance picks its kind first, else the many amounts of a bid or offer
 * would drown all others.
 */
export function anyMove(domain: ActionDomain, random: RulesRandom): GameMove {
  if (isActionList(domain)) {
    const type = random.oneOf(Object.keys(domain.kinds).filter((kind) => domain.kinds[kind]! > 0));
    return domain.at(type, random.below(domain.kinds[type]!));
  }
  const type = random.oneOf([...new Set(domain.map((move) => move.type))]);
  return random.oneOf(domain.filter((move) => move.type === type));
}
