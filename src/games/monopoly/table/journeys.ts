import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces, SPACES } from "../board";
import type { PropertyState } from "../state";

/** How a token came from where it stood to where it stands. */
export interface Journey {
  player: PlayerId;
  /** Every space that the dice lead over, the one they lead to last; none for whoever is only sent. */
  walked: number[];
  /** Where the token stands in the end: a card or the law may send it further. */
  to: number;
}

/** Only the player moves whose turn it was. */
export function journeyBetween(before: PropertyState, state: PropertyState): Journey | null {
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
