import type { PlayerId } from "@/runtime/rules/state";
import { ACE, JACK, rankOf } from "../cards/identity";
import { type Action, EIGHT, haftKhabisActions, type Position, SEVEN, TEN, TWO } from "./actions";

/** Cards that do something are kept for when the player is back; the last of them goes last. */
const KEPT: readonly number[] = [JACK, EIGHT, TEN, ACE, TWO, SEVEN];

/**
 * What the table plays for whoever is away: it draws or passes where it can, else it lays the plainest
 * card, calls the last one, and catches nobody.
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
