import type { PlayerId } from "@/runtime/rules/state";
import { ACE, JACK, rankOf } from "../cards/identity";
import { type Action, EIGHT, haftKhabisActions, type Position, SEVEN, TEN, TWO } from "./actions";

/**
 * Cards with an effect, in the order in which a stand-in gives them up. It plays all others first.
 */
const KEPT: readonly number[] = [JACK, EIGHT, TEN, ACE, TWO, SEVEN];

/**
 * Plays for an absent player: draws or passes if possible, otherwise plays the least valuable card.
 * Announces the last card and never catches anyone.
 */
export function chooseStandIn(state: Position, player: PlayerId): Action {
  const actions = haftKhabisActions(state, player);
  const waiting = actions.find(({ type }) => type === "draw" || type === "pass");
  if (waiting) return waiting;
  const cost = (action: Action) => (action.type === "play" ? KEPT.indexOf(rankOf(action.card)) : 0);
  const [play] = actions
    .filter((action) => action.type === "play" && action.lastCard !== false)
    .sort((a, b) => cost(a) - cost(b));
  return play ?? actions[0] ?? { type: "draw" };
}
