/*
 * Decides whether a trade can go through and works out what both sides would hold afterwards.
 * evaluateTrade tests the seats, the form of the offer and the cash, then hands over the deeds in
 * both directions on copies. A refusal halfway therefore leaves the given state as it was. The
 * result is either a refusal code, which callers recognise by its string type, or complete
 * holdings that can be assigned over the state.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { deedPositions, deedPrice, mortgageInterest, mortgageValue } from "./board";
import { deedTradable } from "./property";
import type { DeckName, PropertyState, TradeTerms } from "./state";

/** Why an offer can't be sent or accepted. The text is `errors.<code>`. */
export type TradeRefusal =
  "trade_seat" | "trade_terms" | "trade_cash" | "trade_owner" | "trade_buildings";

/** What the players own after the trade. */
export type Holdings = Pick<PropertyState, "cash" | "owners" | "mortgages" | "heldCards">;

/**
 * Returns what the players would own after the trade, or why it isn't valid. Doesn't change the
 * state.
 */
export function evaluateTrade(
  state: Holdings & Pick<PropertyState, "buildings">,
  offer: TradeTerms,
  recipientRedeems: readonly number[] = [],
): Holdings | TradeRefusal {
  const { sender, recipient, cashFromSender } = offer;
  const { offeredDeeds, requestedDeeds, offeredCards, requestedCards, senderRedeems } = offer;
  // Tests for the key, not the amount, so a player with no cash left can still trade.
  if (sender === recipient || !(sender in state.cash) || !(recipient in state.cash)) {
    return "trade_seat";
  }
  const heldBy = (player: PlayerId) => state.heldCards[player] ?? [];
  // Each side has to give something, in goods or cash. With one offered deed and a cashFromSender
  // of -50, the recipient's payment is their part. A redemption counts only for a mortgaged deed
  // that the redeeming side receives.
  const isWellFormed =
    [offeredDeeds, requestedDeeds, senderRedeems, recipientRedeems].every(isDeedList) &&
    isPartOf(offeredCards, heldBy(sender)) &&
    isPartOf(requestedCards, heldBy(recipient)) &&
    (offeredDeeds.length + offeredCards.length > 0 || cashFromSender > 0) &&
    (requestedDeeds.length + requestedCards.length > 0 || cashFromSender < 0) &&
    !offeredDeeds.some((deed) => requestedDeeds.includes(deed)) &&
    senderRedeems.every((deed) => requestedDeeds.includes(deed) && state.mortgages[deed]) &&
    recipientRedeems.every((deed) => offeredDeeds.includes(deed) && state.mortgages[deed]);
  if (!isWellFormed) return "trade_terms";
  // The sign decides who pays: 200 needs 200 in the sender's cash, -200 needs it in the
  // recipient's. Fractions would pass the comparisons, so the integer test is needed too.
  const isAffordable =
    Number.isSafeInteger(cashFromSender) &&
    cashFromSender <= state.cash[sender]! &&
    -cashFromSender <= state.cash[recipient]!;
  if (!isAffordable) return "trade_cash";

  // The agreed cash moves before the deeds, so a receiver can pay mortgage costs out of it.
  const cash = { ...state.cash };
  cash[sender]! -= cashFromSender;
  cash[recipient]! += cashFromSender;
  const owners = [...state.owners];
  const mortgages = { ...state.mortgages };

  const handOver = (
    deeds: readonly number[],
    [giver, receiver]: readonly [PlayerId, PlayerId],
    lifted: readonly number[],
  ): TradeRefusal | null => {
    for (const deed of deeds) {
      // isDeedList accepts any distinct integers, so positions without a price are refused here.
      if (deedPrice(deed) === 0 || owners[deed] !== giver) return "trade_owner";
      if (!deedTradable(state, giver, deed)) return "trade_buildings";
      // Interest is due whether or not the mortgage is lifted. With a mortgage value of 100 and
      // interest of 10, keeping the mortgage costs the receiver 10 and lifting it costs 110.
      if (mortgages[deed]) {
        cash[receiver]! -= mortgageInterest(deed);
        if (lifted.includes(deed)) {
          cash[receiver]! -= mortgageValue(deed);
          delete mortgages[deed];
        }
        if (cash[receiver]! < 0) return "trade_cash";
      }
      owners[deed] = receiver;
    }
    return null;
  };
  // The second direction runs only if the first returned null.
  const refusal =
    handOver(offeredDeeds, [sender, recipient], recipientRedeems) ??
    handOver(requestedDeeds, [recipient, sender], senderRedeems);
  if (refusal) return refusal;

  const heldCards = Object.fromEntries(
    Object.entries(state.heldCards).map(([player, cards]) => [player, [...cards]]),
  ) as PropertyState["heldCards"];
  // Both calls read the original hands through heldBy, so the first result can't affect the
  // second.
  heldCards[sender] = exchanged(heldBy(sender), offeredCards, requestedCards);
  heldCards[recipient] = exchanged(heldBy(recipient), requestedCards, offeredCards);
  return { cash, owners, mortgages, heldCards };
}

/**
 * The length is tested first, so an oversized list is refused before a set is built from it.
 */
function isDeedList(deeds: readonly number[]): boolean {
  return (
    deeds.length <= deedPositions.length &&
    new Set(deeds).size === deeds.length &&
    deeds.every(Number.isInteger)
  );
}

function isPartOf(cards: readonly DeckName[], held: readonly DeckName[]): boolean {
  return new Set(cards).size === cards.length && cards.every((card) => held.includes(card));
}

function exchanged(
  held: readonly DeckName[],
  given: readonly DeckName[],
  gained: readonly DeckName[],
): DeckName[] {
  return [...held.filter((card) => !given.includes(card)), ...gained];
}
