/*
 * Builds the auction pane, which also serves the phase in which players claim a site for a
 * building, and keeps its bid field up to date. The available moves come from `state.choices`, and
 * the buttons carry an index into that list. The bid part is drawn with an empty output and a
 * general label. The desk then calls `checkBid` after each drawing, after each input and after a
 * tap on a preset, and that fills in the amounts. Nothing is stored here: the entered bid lives in
 * the field until the desk plays it.
 */
import { adviceLine, estateAdvice, turnAdvice } from "../advice";
import type { PaneContext } from "../paneContext";
import { about, moneyText, spaceName } from "../words";
import { deedPaper } from "./deed";
import {
  amountField,
  amountIn,
  box,
  caption,
  choicesWith,
  decisions,
  disclosure,
  intentButton,
  lead,
  note,
  paneButton,
} from "./kit";

/** Two presets, as amounts added to the lowest bid. */
const RAISES = [10, 50];

/**
 * While claims are collected, the standing of the auction is replaced by a help text, and the
 * advice comes from `estateAdvice`. Claims are listed one button per site, above the row of
 * decisions.
 */
export function auctionPane(context: PaneContext): HTMLElement {
  const { state, mySeat, t, name } = context;
  const { phase, turn, auction } = state;
  const isClaim = phase === "buildingClaims";
  // Needed before the buttons below: if no bid is possible, `bid` is empty and passing becomes the
  // primary button. `skipClaim` never does.
  const bid = bidStep(context);
  const claims = choicesWith(context, ({ type }) => type === "claim");
  const ways = choicesWith(context, ({ type }) => type === "skipClaim" || type === "pass");
  return box(context, "div", "monopoly-group", [
    isClaim && lead(context, t("ui.claimHelp")),
    ...(isClaim ? [] : standing(context)),
    turn !== null && turn !== mySeat && note(context, t("ui.auctionWaiting", { name: name(turn) })),
    adviceLine(context, isClaim ? estateAdvice(context) : turnAdvice(context)),
    ...claims.map((index) => {
      const name = spaceName(context, state.choices[index]!.position!);
      return intentButton(context, index, t("ui.claimOn", { name }), { isPrimary: true });
    }),
    auction?.kind === "deed" &&
      disclosure(context, "auction-deed", t("ui.deed.details"), [
        deedPaper(context, auction.position, true),
      ]),
    decisions(context, [
      ...bid,
      ...ways.map((index) =>
        intentButton(context, index, undefined, {
          isPrimary: bid.length === 0 && state.choices[index]!.type === "pass",
        }),
      ),
    ]),
  ]);
}

/**
 * Empty without an auction. In a building auction the title is the site that the viewer has
 * claimed, or a general text for spectators and players without a claim.
 */
function standing(context: PaneContext): (HTMLElement | null)[] {
  const { state, mySeat, t, enabled, join } = context;
  const { auction, turn, choices } = state;
  if (!auction) return [];
  const { kind, position, highBidder, highBid, claims, passed } = auction;
  const claimed = mySeat === null ? undefined : claims[mySeat];
  const title =
    kind === "deed"
      ? spaceName(context, position)
      : claimed === undefined
        ? t("ui.scarcity")
        : t("ui.claimOn", { name: spaceName(context, claimed) });
  const leading =
    highBidder === null
      ? t("ui.noBids")
      : t("ui.leadingBid", { ...about(context, highBidder), amount: moneyText(context, highBid) });
  // Checks `enabled` too, because `choices` is also empty on devices that can't act. Without it, a
  // missing bid would not prove a lack of cash.
  const isPoor = turn === mySeat && enabled && !choices.some(({ type }) => type === "bid");
  return [
    box(context, "h4", "monopoly-heading", [title]),
    lead(context, leading),
    mySeat === null
      ? null
      : caption(context, join(t("ui.availableCash"), moneyText(context, state.cash[mySeat]!))),
    mySeat !== null && passed.includes(mySeat) ? note(context, t("ui.auctionPassed")) : null,
    isPoor ? note(context, t("ui.cannotBid")) : null,
  ];
}

/**
 * The amount, its presets and the button are below the pane, so that they stay visible above a
 * phone's keyboard.
 */
function bidStep(context: PaneContext): HTMLElement[] {
  const { state, t, num, enabled } = context;
  const bids = choicesWith(context, ({ type }) => type === "bid");
  const [first] = bids;
  // Stops before `Math.min` and `Math.max`, which would return infinite values for an empty list.
  if (first === undefined) return [];
  const amounts = bids.map((index) => state.choices[index]!.amount!);
  const [min, max] = [Math.min(...amounts), Math.max(...amounts)];
  // With a lowest bid of 60 and a highest of 500, the presets are 60, 70 and 110. With a highest
  // of 65, both raises are cut to 65, and the set leaves 60 and 65.
  const presets = [...new Set([min, ...RAISES.map((raise) => Math.min(min + raise, max))])];
  const field = amountField(context, "bid", {
    label: t("ui.bidAmount", { min: num(min), max: num(max) }),
    // When another player has bid more, the field is reset.
    key: `bid/${min}`,
    value: min,
    min,
    max,
  });
  const chips = presets.map((value) =>
    paneButton(context, "preset", num(value), {
      className: "monopoly-toggle",
      isDisabled: !enabled,
      attrs: {
        "data-value": `${value}`,
        "aria-label": t("ui.setBidTo", { amount: num(value) }),
      },
    }),
  );
  // If only one amount is possible, there is nothing to choose and the row stays empty.
  const row = box(context, "div", "monopoly-presets", max > min ? chips : []);
  // The button refers to the first bid among the choices, but `amount` makes the desk replace its
  // amount with the one in the field.
  const confirm = intentButton(context, first, t("ui.placeBid"), {
    isPrimary: true,
    attrs: { "data-mp": "amount" },
  });
  return [field, row, box(context, "output", ""), confirm];
}

/** Updates the button, the presets and the message for the entered bid. */
export function checkBid(context: PaneContext, field: HTMLInputElement): void {
  const { state, mySeat, t, num } = context;
  const panel = field.closest(".monopoly-decisions");
  const amount = amountIn(field);
  // `amount` is null if the entry isn't acceptable. No preset is marked as pressed then, since a
  // number never equals null.
  field.setAttribute("aria-invalid", `${amount === null}`);
  for (const chip of panel?.querySelectorAll<HTMLElement>('[data-mp="preset"]') ?? []) {
    chip.setAttribute("aria-pressed", `${Number(chip.dataset.value) === amount}`);
  }
  const label = panel?.querySelector('[data-mp="amount"] > span');
  const output = panel?.querySelector("output");
  if (!label || !output) return;
  const { min, max } = field.dataset;
  if (amount === null) {
    label.textContent = t("ui.placeBid");
    output.textContent = t("ui.integerRange", { min: num(Number(min)), max: num(Number(max)) });
    return;
  }
  // Cash that would remain after winning at this amount: with 300 in cash and a bid of 110, it is
  // 190.
  const left = mySeat === null ? 0 : state.cash[mySeat]! - amount;
  label.textContent = t("ui.placeBidAt", { amount: moneyText(context, amount) });
  output.textContent = t("ui.bidBalance", { amount: moneyText(context, left) });
}
