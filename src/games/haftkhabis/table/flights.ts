import { clamp } from "@/core/numbers";
import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { type FlightOptions, flyFrom } from "@/runtime/rack/flight";
import type { PlayerId } from "@/runtime/rules/state";
import { flyBack } from "../../cards/flyBack";
import type { CardCode } from "../../cards/identity";
import type { Centre } from "./centre";
import { type CardFlight, PLAY_MS } from "./effects";
import type { HandZone } from "./hand";
import type { Seats } from "./seats";
import type { HaftKhabisTable } from "./view";

interface Places {
  seats: Seats;
  centre: Centre;
  hand: HandZone;
  /** Above all the others; hidden cards fly in it. */
  layer: HTMLElement;
  /** Cards that are new in the viewer's hand. */
  added: readonly CardCode[];
  /** Position of the played card in the viewer's hand before it was sent. */
  sentFrom: DOMRectReadOnly | null;
}

const DRAW_MS = 320;
const SIZES = { least: 0.35, most: 1.6 };
const MAX_SOUNDS = 6;
const VOLUMES = { first: 0.5, later: 0.32 };

/** Animates played cards to the pile and drawn cards to the hands. */
export function showFlights(
  table: HaftKhabisTable,
  flights: readonly CardFlight[],
  places: Places,
): void {
  const { seats, centre } = places;
  const isStill = prefersReducedMotionIn(table.doc());
  const stock = centre.stockCard.getBoundingClientRect();
  const moveSeq = table.state?.moveSeq;
  let landed = 0;
  const land = (player: PlayerId, count: number) => {
    // A card that lands after the next move must not count for that move.
    if (!table.host || table.state?.moveSeq !== moveSeq) return;
    if (table.state?.turn !== null) seats.showGain(player, count);
    const isHeard = landed < (isStill ? 1 : MAX_SOUNDS);
    if (isHeard) table.cueSfx("sfx-draw", landed === 0 ? VOLUMES.first : VOLUMES.later);
    landed += 1;
  };
  for (const { player, card, delay, count } of flights) {
    if (card) {
      const turn = player === table.owner ? 6 : -6;
      const from = originOf(table, player, places);
      const top = centre.topCard();
      const scale = sizeBetween(from, top.getBoundingClientRect());
      if (from) flyFrom(top, from, { ms: PLAY_MS, turn, scale });
    } else if (isStill) {
      land(player, count);
    } else {
      draw(player, count, stock, { ms: DRAW_MS, delay, turn: 8 }).then(() => land(player, count));
    }
  }

  async function draw(
    player: PlayerId,
    count: number,
    from: DOMRectReadOnly,
    options: FlightOptions,
  ): Promise<void> {
    const own = player === table.owner && places.hand.rack.buttonOf(places.added[count - 1] ?? "");
    if (own) {
      const scale = sizeBetween(from, own.getBoundingClientRect());
      await flyFrom(own, from, { ...options, scale, opacity: 0 });
      return;
    }
    const fan = seats.fanOf(player);
    if (fan) await flyBack(table, places.layer, from, fan, { ...options, opacity: 0.4 });
  }
}

/** Start size of a flying card relative to its final size. */
function sizeBetween(from: DOMRectReadOnly | null, to: DOMRectReadOnly): number {
  return clamp((from?.width ?? 0) / to.width || 1, SIZES.least, SIZES.most);
}

function originOf(
  table: HaftKhabisTable,
  player: PlayerId,
  { sentFrom, seats, hand }: Places,
): DOMRectReadOnly | null {
  if (player !== table.owner) return seats.fanOf(player);
  return sentFrom ?? hand.element.getBoundingClientRect();
}
