import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { kit } from "./kit";
import { netWorth } from "./property";
import type { PropertyState } from "./state";

/** Ends the game. The richest player wins; a player who resigned or went bankrupt is last. */
export function finishTable(
  state: PropertyState,
  endReason: PropertyState["endReason"],
  loser: PlayerId | null = null,
): void {
  const scores = new Map(
    state.players.map((player) => [
      player,
      netWorth(state, player) - (state.closingCharges[player] ?? 0),
    ]),
  );
  const { rankings, tiers } = standings(state.players, (player) => scores.get(player)!, loser);
  Object.assign(state, {
    phase: FINISHED_PHASE,
    turn: null,
    rankings,
    tiers: tiers.some((size) => size > 1) ? tiers : [],
    winner: tiers.length === 1 ? "draw" : rankings[0]!,
    endReason,
    draft: null,
    auction: null,
    debt: null,
    trade: null,
    bankOrder: null,
    payments: [],
  } satisfies Partial<PropertyState>);
}

/** Ranks the players by worth. `tiers` are the numbers of players who share each place. */
export function standings(
  players: readonly PlayerId[],
  worthOf: (player: PlayerId) => number,
  loser: PlayerId | null,
): { rankings: PlayerId[]; tiers: number[] } {
  const others = players.filter((player) => player !== loser);
  others.sort((one, other) => worthOf(other) - worthOf(one));
  const tiers = kit.tiersOf(others, worthOf);
  return loser === null
    ? { rankings: others, tiers }
    : { rankings: [...others, loser], tiers: [...tiers, 1] };
}
