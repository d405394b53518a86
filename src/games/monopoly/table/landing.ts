/*
 * Composes the text of the card for the space in play. A draft takes precedence, then an auction,
 * then a space without a price, and last a deed with its owner, rent or cost. The functions return
 * strings only, and the rent for a possible buyer is worked out on a changed copy of the state.
 */
import { boardSpaces, deedPrice, SALARY } from "../board";
import type { PaneContext } from "./paneContext";
import {
  about,
  canPay,
  districtName,
  districtNote,
  moneyText,
  rentText,
  spaceInPlay,
  spaceName,
} from "./words";

/** The card in the middle of the board, which describes the current space. */
export interface LandingCard {
  position: number;
  overline: string;
  title: string;
  detail: string;
  /**
   * Can be filled only while the space is for sale, in the buy or auction phase.
   */
  note: string | null;
}

export function landingCard(context: PaneContext): LandingCard {
  const { state, t, num, name } = context;
  const { phase, auction, draft, turn, choices } = state;
  const position = spaceInPlay(state);
  if (draft && turn !== null) {
    return {
      position,
      overline: t("ui.pane.draft"),
      title:
        choices.length > 0 ? t("ui.draft.yourTurn") : t("ui.draft.turnOf", { name: name(turn) }),
      detail: t("ui.draft.left", { n: num(draft.queue.length) }),
      note: null,
    };
  }
  const title = spaceName(context, position);
  const isForSale = phase === "buy" || phase === "auction";
  const note = isForSale ? districtNote(context, position) : null;
  if (auction) {
    const { highBidder, highBid } = auction;
    const detail =
      highBidder === null
        ? t("ui.noBids")
        : t("ui.leadingBid", {
            ...about(context, highBidder),
            amount: moneyText(context, highBid),
          });
    return { position, overline: t("ui.pane.auction"), title, detail, note };
  }
  const { kind, price } = boardSpaces[position]!;
  // Spaces without a price have no deed to describe, so the start shows its income and the others
  // a general hint.
  if (price === undefined) {
    const income = t("ui.startIncome", { amount: moneyText(context, SALARY) });
    const detail = kind === "go" ? income : t("ui.viewSpace");
    return { position, overline: t("ui.currentSpace"), title, detail, note };
  }
  const forSale = t("ui.forSaleAt", { amount: moneyText(context, price) });
  // Outside the buy phase the district names the card, with a general label when that name is
  // empty.
  const overline =
    phase === "buy" ? forSale : districtName(context, position) || t("ui.currentSpace");
  return { position, overline, title, detail: deedDetail(context, position), note };
}

function deedDetail(context: PaneContext, position: number): string {
  const { state, t, join } = context;
  const owner = state.owners[position] ?? null;
  // An owned deed shows its owner and any mortgage, and never reaches the purchase texts below.
  if (owner !== null) {
    const mortgaged = state.mortgages[position] && t("ui.mortgaged");
    return join(t("ui.ownedBy", about(context, owner)), mortgaged);
  }
  if (state.phase !== "buy") return quotedRent(context, position);
  const buyer = state.mainPlayer;
  // Quotes the rent as if the buyer already owned the space, so that the other deeds they hold can
  // count towards it.
  const owners = state.owners.map((holder, space) => (space === position ? buyer : holder));
  const rent = quotedRent({ ...context, state: { ...state, owners } }, position);
  // Someone with no choice to make sees only the rent, not what the purchase does to the buyer's
  // cash.
  if (state.choices.length === 0) return rent;
  // Negative when the cash falls short: 150 against a price of 400 gives -250, and the text shows
  // 250.
  const left = state.cash[buyer]! - deedPrice(position);
  return canPay(state, buyer, position)
    ? join(rent, t("ui.afterBuying", { amount: moneyText(context, left) }))
    : t("ui.shortBy", { amount: moneyText(context, -left) });
}

function quotedRent(context: PaneContext, position: number): string {
  return context.t("ui.quotedRent", { amount: rentText(context, context.state, position) });
}
