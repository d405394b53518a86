import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces, SPACES } from "../board";
import type { PropertyState } from "../state";

export interface TokenMove {
  player: PlayerId;
  /**
   * All spaces of the walk, including the one where it ends. Empty if the token is moved without a
   * walk.
   */
  walked: number[];
  /**
   * The final position. It differs from the end of the walk if a card or a space sends the token
   * on.
   */
  to: number;
}

/** Only the main player's token can move. */
export function tokenMoveBetween(before: PropertyState, state: PropertyState): TokenMove | null {
  const player = before.mainPlayer;
  const from = before.positions[player]!;
  const to = state.positions[player]!;
  const drew = state.receipts.some(({ type }) => type === "card");
  if (from === to && !drew) return null;
  const roll = state.receipts.find(({ type }) => type === "roll");
  const steps = (roll?.dice ?? state.dice).reduce((sum, die) => sum + die, 0);
  const landed = (from + steps) % SPACES;
  const walks = landed === to || drew || boardSpaces[landed]?.kind === "goToDetention";
  const walked = Array.from({ length: walks ? steps : 0 }, (_, step) => (from + step + 1) % SPACES);
  return { player, walked, to };
}
