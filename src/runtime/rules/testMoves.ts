import type { RulesRandom } from "../random";
import { type ActionDomain, isActionList } from "./legalActions";
import type { GameMove } from "./state";

/**
 * Picks a random move for tests. Picks its type first; otherwise the many amounts of a bid or an
 * offer would crowd out all other moves.
 */
export function anyMove(domain: ActionDomain, random: RulesRandom): GameMove {
  if (isActionList(domain)) {
    const type = random.oneOf(Object.keys(domain.kinds).filter((kind) => domain.kinds[kind]! > 0));
    return domain.at(type, random.below(domain.kinds[type]!));
  }
  const type = random.oneOf([...new Set(domain.map((move) => move.type))]);
  return random.oneOf(domain.filter((move) => move.type === type));
}
