import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { flyFrom } from "@/runtime/rack/flight";
import type { Rack } from "@/runtime/rack/rack";
import { flyBack } from "../../cards/flyBack";
import type { CardCode } from "../../cards/identity";
import type { HokmState } from "../rules";
import { nextSeat, SEATS, seatPosition } from "../tricks";
import type { Felt } from "./felt";
import { type HokmTable, viewSeat } from "./view";

interface Deal {
  state: HokmState;
  /** The hand before the deal: only new cards are animated. */
  before: readonly CardCode[];
  felt: Felt;
  rack: Rack;
  /** The overlay that the flying cards are drawn on. */
  layer: HTMLElement;
}

const FLIGHT_MS = 260;
const NEXT_CARD_MS = 34;
/** After trump is named, the remaining cards are dealt faster. */
const REST_PACE = 0.7;
const OPENING = { rounds: 1, cards: 5 };
const REST = { rounds: 2, cards: 4 };

/** Animates cards from the middle of the table to each seat, beginning with the hakem. */
export function showDeal(table: HokmTable, { state, before, felt, rack, layer }: Deal): void {
  layer.replaceChildren();
  const stage = felt.element.getBoundingClientRect();
  if (prefersReducedMotionIn(table.doc()) || !stage.width || !layer.animate) return;
  const origin = new DOMRect(stage.x + stage.width / 2, stage.y + 0.57 * stage.height, 0, 0);
  const { rounds, cards } = state.phase === "trump" ? OPENING : REST;
  const pace = state.phase === "trump" ? NEXT_CARD_MS : REST_PACE * NEXT_CARD_MS;
  const near = viewSeat(table, state);
  const fresh = table.hand.cards.filter((card) => !before.includes(card));
  const goals = Array.from({ length: SEATS }, (_, position) => felt.rackOf(position));
  let delay = 0;
  for (let turn = 0; turn < rounds * SEATS; turn++) {
    const position = seatPosition(nextSeat(state.hakemSeat, turn), near);
    for (let card = 0; card < cards; card++) {
      const own = position === 0 && !table.spectating() && rack.buttonOf(fresh.shift() ?? "");
      const goal = goals[position];
      if (own) flyFrom(own, origin, { ms: FLIGHT_MS, delay, turn: -8, opacity: 0 });
      else if (goal) {
        const turn = position % 2 === 1 ? 90 : 0;
        const options = { ms: FLIGHT_MS, turn, scale: 0.85, opacity: 0.2 };
        // Adding all backs at once would take longer than a frame.
        table.later(delay, () => flyBack(table, layer, origin, goal, options));
      }
      delay += pace;
    }
  }
}
