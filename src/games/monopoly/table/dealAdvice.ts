/*
 * Advises on buying a deed, bidding in an auction and answering a trade offer. Each function first
 * returns null unless the matching choice is on offer, then weighs the cash reserve and the value
 * given by the expert policy, and finally picks one reason to show. The order of the checks
 * matters, because the first that applies sets the reason the player reads. The advice holds text
 * and at most a suggested purchase decision; the move is left to the player.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { deedPrice, districtBuildingPrice, districtMembers } from "../board";
import { bidLimit, cashReserve, tradeValue } from "../policy";
import { minimumBid, netWorth } from "../property";
import type { ActionType, PropertyState, TradeOffer } from "../state";
import { evaluateTrade } from "../tradeTerms";
import type { PaneContext, TableAdvice } from "./paneContext";
import { districtName } from "./words";

export function purchaseAdvice(context: PaneContext, seat: PlayerId): TableAdvice | null {
  const { state, t, num } = context;
  const position = state.positions[seat]!;
  const price = deedPrice(position);
  // Declining must be possible, since most outcomes here recommend it. A price of 0 means there is
  // no deed to buy.
  if (!offers(state, "decline") || price === 0 || isOwned(state, position)) return null;
  const left = state.cash[seat]! - price;
  const reserve = cashReserve(state, seat, "expert");
  const limit = bidLimit(state, position, seat, "expert");

  const toAuction = (reason: string, n: number): TableAdvice => ({
    title: t("ui.advice.auction"),
    reason: t(`ui.advice.${reason}`, { n: num(n) }),
    purchaseAction: "decline",
  });
  // Tested before the buy choice, so a player who cannot afford the deed still gets advice. With
  // 150 in cash and a price of 400, the text shows 250.
  if (left < 0) return toAuction("short", -left);
  if (!offers(state, "buy")) return null;
  // The purchase must leave the reserve untouched: 430 in cash leaves 30 after paying 400, which
  // is below a reserve of 40.
  if (left < reserve) return toAuction("reserve", reserve);
  if (limit < price) return toAuction("price", limit);

  // Works on a copy with the deed already transferred, to see whether the purchase completes a
  // district. The state itself must stay as it is.
  const owners = [...state.owners];
  owners[position] = seat;
  const reason = ownsDistrict(owners, position, seat)
    ? t("ui.advice.completes", { district: districtName(context, position) })
    : t("ui.advice.buyValue", { n: num(left) });
  return { title: t("ui.advice.buy"), reason, purchaseAction: "buy" };
}

export function auctionAdvice(context: PaneContext, seat: PlayerId): TableAdvice | null {
  const { state, t, num } = context;
  const { auction, choices } = state;
  // The highest bidder has nothing to decide, and a player who has passed is out.
  if (!auction || auction.highBidder === seat || auction.passed.includes(seat)) return null;
  if (!offers(state, "pass")) return null;

  const cash = state.cash[seat]!;
  const amounts = choices.flatMap(({ type, amount }) => (type === "bid" ? [amount!] : []));
  // The slice is empty when no bid is on offer, which leaves the minimum bid alone. Otherwise the
  // first offered bid can raise the floor.
  const lowest = Math.max(minimumBid(auction), ...amounts.slice(0, 1));
  const spare = Math.max(0, cash - cashReserve(state, seat, "expert"));
  // The space this seat claimed, if a building is being auctioned. Its district's building price
  // then limits the bid.
  const claimed = auction.kind === "building" ? auction.claims[seat] : undefined;
  let value = spare;
  if (auction.kind === "deed") value = bidLimit(state, auction.position, seat, "expert");
  else if (claimed !== undefined) value = districtBuildingPrice(claimed);
  // The cap respects the value, the cash above the reserve and the highest bid on offer, whichever
  // is lowest.
  const cap = Math.min(value, spare, amounts.length > 0 ? Math.max(...amounts) : cash);

  // For example, a lowest bid of 131 against a cap of 45 means passing.
  if (cap < lowest || amounts.length === 0) {
    const reason = t("ui.advice.pastCap", { min: num(lowest), cap: num(cap) });
    return { title: t("ui.advice.pass"), reason };
  }
  let reason = t("ui.advice.bidIncome");
  // Here the cash and not the value sets the limit, so the text shows what remains after bidding
  // the cap.
  if (spare <= value) reason = t("ui.advice.bidReserve", { n: num(cash - cap) });
  else if (claimed !== undefined) {
    reason = t("ui.advice.buildCost", { district: districtName(context, claimed) });
  }
  return { title: t("ui.advice.bidCap", { n: num(cap) }), reason };
}

export function tradeReplyAdvice(
  context: PaneContext,
  seat: PlayerId,
  offer: TradeOffer,
): TableAdvice | null {
  const { state, t, num } = context;
  const { id, sender, recipient, offeredDeeds, requestedDeeds } = offer;
  // The id ties the advice to this very offer, not to another one in the choices.
  if (seat !== recipient || !offers(state, "tradeReject", id)) return null;
  const after = evaluateTrade(state, offer, offer.recipientRedeems);
  // A string is the key of the error that prevents the trade, and doubles as the reason to reject.
  if (typeof after === "string") {
    return { title: t("ui.advice.reject"), reason: t(`errors.${after}`) };
  }
  if (!offers(state, "tradeAccept", id)) return null;

  const cash = after.cash[seat]!;
  // Low cash alone is no ground to reject: a trade that leaves cash equal or higher passes even
  // below the reserve.
  if (cash < state.cash[seat]! && cash < cashReserve(state, seat, "expert")) {
    return { title: t("ui.advice.reject"), reason: t("ui.advice.lowAfter", { n: num(cash) }) };
  }
  const worthChange = netWorth({ ...state, ...after }, seat) - netWorth(state, seat);
  const cards = offer.offeredCards.length - offer.requestedCards.length;
  // This value alone decides between accepting and rejecting; a value of exactly 0 rejects. The
  // worth, cards and districts below only choose the wording.
  if (tradeValue(state, offer, seat, "expert") > 0) {
    const whole = offeredDeeds.find((deed) => ownsDistrict(after.owners, deed, seat));
    let reason = t("ui.advice.tradeValue");
    if (whole !== undefined) {
      reason = t("ui.advice.completes", { district: districtName(context, whole) });
    } else if (worthChange > 0) reason = t("ui.advice.worthUp", { n: num(worthChange) });
    else if (cards > 0) reason = t("ui.advice.gainCard");
    return { title: t("ui.advice.accept"), reason };
  }
  // Looks at the owners before the trade, because the question is whether the player gives up a
  // district that is complete now.
  const broken = requestedDeeds.find((deed) => ownsDistrict(state.owners, deed, seat));
  let reason = t("ui.advice.noEdge");
  if (broken !== undefined) {
    reason = t("ui.advice.breaks", { district: districtName(context, broken) });
  } else if (worthChange < 0) reason = t("ui.advice.worthDown", { n: num(-worthChange) });
  else if (requestedDeeds.some((deed) => ownsDistrict(after.owners, deed, sender))) {
    reason = t("ui.advice.theirDistrict");
  } else if (cards < 0) reason = t("ui.advice.loseCard");
  return { title: t("ui.advice.reject"), reason };
}

function offers({ choices }: PropertyState, type: ActionType, id?: number): boolean {
  return choices.some((choice) => choice.type === type && (id === undefined || choice.id === id));
}

const isOwned = ({ owners }: PropertyState, position: number) =>
  (owners[position] ?? null) !== null;

function ownsDistrict(
  owners: PropertyState["owners"],
  position: number,
  player: PlayerId,
): boolean {
  const streets = districtMembers(position);
  // The length check is needed because every is true for an empty list, which would make a deed
  // without streets look like a complete district.
  return streets.length > 0 && streets.every((street) => owners[street] === player);
}
