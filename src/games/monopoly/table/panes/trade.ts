/*
 * Shows either the partners for a new trade or the open offer, depending on whether the state has
 * a trade. An open offer lists its terms, the items to choose from, its effects and the buttons
 * for the next move. Cash that is typed but not sent lives in the context's `tradeDraft`, apart
 * from the offer in the state. `shownCash` merges the two once, and the terms, effects and cash
 * controls all receive that amount, so they describe the same deal.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { boardSpaces, deedPositions, deedPrice, districtMembers } from "../../board";
import type { DeckName, PropertyState, TradeOffer } from "../../state";
import { evaluateTrade } from "../../tradeTerms";
import { adviceLine } from "../advice";
import type { PaneContext } from "../paneContext";
import { about, districtName, moneyText, rentText, spaceName } from "../words";
import {
  amountField,
  box,
  caption,
  choicesWith,
  decisions,
  disclosure,
  inDistrictColor,
  intentButton,
  listed,
  paneButton,
} from "./kit";

export function tradePane(context: PaneContext): HTMLElement {
  const { trade } = context.state;
  return box(
    context,
    "div",
    "monopoly-group",
    trade ? openOffer(context, trade) : partners(context),
  );
}

/**
 * Offers one button per legal `tradeStart`. If there is none, only a caption is shown.
 */
function partners(context: PaneContext): HTMLElement[] {
  const { state, t, name } = context;
  const starts = choicesWith(context, ({ type }) => type === "tradeStart");
  if (starts.length === 0) return [caption(context, t("ui.privateTrade"))];
  // These indexes refer to `state.choices`, not to the filtered list, because `intentButton` looks
  // the choice up there.
  const buttons = starts.map((index) => {
    const recipient = state.choices[index]!.recipient!;
    return intentButton(context, index, t("ui.tradeWith", { name: name(recipient) }), {
      className: "monopoly-partner",
      small: partnerSummary(context, recipient),
    });
  });
  return [caption(context, t("ui.trade.oneOffer")), ...buttons];
}

/** The partner's property, and what of it would help the viewer. */
function partnerSummary(context: PaneContext, player: PlayerId): string {
  const { state, mySeat, t, counted, join } = context;
  const deeds = deedPositions.filter((position) => state.owners[position] === player);
  // A deed is of interest if the viewer already owns something in its district.
  const wanted = deeds.filter((position) =>
    districtMembers(position).some((street) => state.owners[street] === mySeat),
  );
  const names = listed(
    context,
    wanted.map((position) => spaceName(context, position)),
  );
  return join(counted("ui.deedCount", deeds.length), names && t("ui.trade.wanted", { names }));
}

/**
 * The parts can include null, which `box` leaves out.
 */
function openOffer(context: PaneContext, offer: TradeOffer): (HTMLElement | null)[] {
  const { state, t } = context;
  const { sender, recipient, senderRedeems, recipientRedeems } = offer;
  // A draft without legal choices is displayed, but its items and cash can't be edited.
  const isEditing = state.phase === "tradeDraft" && state.choices.length > 0;
  // Computed once and passed on, so that terms, effects and cash controls can't disagree.
  const cash = shownCash(context, offer);
  const redeems = choicesWith(context, ({ type }) => type === "tradeRedeem").map((index) => {
    const position = state.choices[index]!.position!;
    // A deed can be redeemed on either side of the trade, so both lists are checked.
    const isPressed = senderRedeems.includes(position) || recipientRedeems.includes(position);
    const label = t("ui.redeemIncoming", { name: spaceName(context, position) });
    return intentButton(context, index, label, { attrs: { "aria-pressed": `${isPressed}` } });
  });
  const answers = choicesWith(context, ({ type }) =>
    ["tradeAccept", "tradeCounter", "tradeReject", "tradeCancel"].includes(type),
  ).map((index) =>
    intentButton(context, index, undefined, {
      isPrimary: state.choices[index]!.type === "tradeAccept",
    }),
  );
  return [
    adviceLine(context),
    tradeTerms(context, offer, cash),
    ...(isEditing ? [sender, recipient].map((side) => sideItems(context, offer, side)) : []),
    ...redeems,
    tradeEffects(context, offer, cash),
    decisions(context, [...(isEditing ? cashStep(context, offer, cash) : []), ...answers]),
  ];
}

/** Positive if the sender pays. Includes an amount that has been typed but not sent. */
export function shownCash({ tradeDraft }: PaneContext, offer: TradeOffer): number {
  // A draft for another offer is ignored. The typed amount has no sign of its own: 120 paid by the
  // recipient becomes -120.
  if (tradeDraft?.id !== offer.id) return offer.cashFromSender;
  return tradeDraft.payer === "sender" ? tradeDraft.amount : -tradeDraft.amount;
}

/**
 * Shows the offer from the viewer's side. Anyone but the recipient, so also a spectator, sees what
 * the sender gives and gets.
 */
export function tradeTerms(context: PaneContext, offer: TradeOffer, cash: number): HTMLElement {
  const { mySeat, t, name } = context;
  const { sender, recipient } = offer;
  const isRecipient = mySeat === recipient;
  // Both sides carry the cash with opposite signs. At 120 the sender's side has 120 and the
  // recipient's -120, and `tradeItems` only lists a positive amount, so the cash appears once.
  const fromSender = [offer.offeredDeeds, offer.offeredCards, cash] as const;
  const fromRecipient = [offer.requestedDeeds, offer.requestedCards, -cash] as const;
  const [given, received] = isRecipient ? [fromRecipient, fromSender] : [fromSender, fromRecipient];
  const other = name(isRecipient ? sender : recipient);
  const side = (key: "give" | "get", items: typeof fromSender) =>
    box(
      context,
      "div",
      "monopoly-paper monopoly-side",
      [
        box(context, "h4", "monopoly-heading", [t(`ui.trade.${key}`, { name: other })]),
        tradeItems(context, ...items),
      ],
      { attrs: { "data-side": key } },
    );
  return box(context, "div", "monopoly-terms", [side("give", given), side("get", received)]);
}

function tradeItems(
  context: PaneContext,
  deeds: readonly number[],
  cards: readonly DeckName[],
  money: number,
): HTMLElement {
  const { state, t } = context;
  const items = deeds.map((position) => {
    const small = state.mortgages[position] && box(context, "small", "", [t("ui.mortgaged")]);
    const parts = [spaceName(context, position), small];
    return inDistrictColor(box(context, "li", "monopoly-item", parts), position);
  });
  for (const deck of cards)
    items.push(box(context, "li", "monopoly-item", [cardName(context, deck)]));
  if (money > 0) {
    items.push(box(context, "li", "monopoly-item monopoly-item-cash", [moneyText(context, money)]));
  }
  // An empty side gets a placeholder, so that it is clear that nothing is given in return.
  if (items.length === 0)
    items.push(box(context, "li", "monopoly-item monopoly-item-none", [t("ui.noItems")]));
  return box(context, "ul", "monopoly-items", items);
}

function cardName({ t }: PaneContext, deck: DeckName): string {
  return t("ui.heldCard", { name: t(`ui.decks.${deck}`) });
}

/** Everything that this player could add to the offer. Items in the offer are shown as pressed. */
function sideItems(context: PaneContext, offer: TradeOffer, side: PlayerId): HTMLElement | null {
  const { state, t, name } = context;
  const isSender = side === offer.sender;
  const [deeds, cards] = isSender
    ? [offer.offeredDeeds, offer.offeredCards]
    : [offer.requestedDeeds, offer.requestedCards];
  // A deed belongs to the side that owns it in the current state. A card choice names its owner
  // itself.
  const chips = choicesWith(
    context,
    ({ type, position, owner }) =>
      (type === "tradeDeed" && state.owners[position] === side) ||
      (type === "tradeCard" && owner === side),
  ).map((index) => {
    const { position, deck } = state.choices[index]!;
    // A choice without a position is a card, and is looked up by its deck.
    const isIn = position === undefined ? cards.includes(deck!) : deeds.includes(position);
    const label = position === undefined ? cardName(context, deck!) : spaceName(context, position);
    const chip = intentButton(context, index, label, {
      className: "monopoly-chip",
      small: position === undefined ? undefined : moneyText(context, deedPrice(position)),
      attrs: { "aria-pressed": `${isIn}` },
    });
    return position === undefined ? chip : inDistrictColor(chip, position);
  });
  // Without items the whole section is left out, heading included.
  if (chips.length === 0) return null;
  const title = isSender ? t("ui.trade.selectGive") : t("ui.trade.selectGet", { name: name(side) });
  const row = box(context, "div", "monopoly-chips", chips);
  // The player in the section's key keeps the two lists apart, so that each remembers on its own
  // whether it is open.
  return disclosure(context, `items-${side}`, title, [row], true);
}

/**
 * Who pays how much, and what remains. It is below the pane, so that the keyboard doesn't cover it.
 */
function cashStep(context: PaneContext, offer: TradeOffer, cash: number): HTMLElement[] {
  const { state, t, num, name, enabled, tradeDraft } = context;
  const { sender, recipient } = offer;
  const payer = payerOf(tradeDraft, offer);
  // The button only reports who should pay, through `data-value`. The pressed state follows the
  // draft.
  const toggle = (value: "sender" | "recipient", label: string) =>
    paneButton(context, "cash-payer", label, {
      className: "monopoly-toggle",
      attrs: { "data-value": value, "aria-pressed": `${payer === value}` },
      isDisabled: !enabled,
    });
  // The limit is the cash of whoever pays, so it changes with the toggle.
  const max = state.cash[payer === "sender" ? sender : recipient]!;
  // Tries the offer with the shown cash. The result is a string with the reason if the trade is
  // refused, and otherwise the values after it.
  const after = evaluateTrade(state, { ...offer, cashFromSender: cash }, offer.recipientRedeems);
  const isRefused = typeof after === "string";
  const result = isRefused
    ? t(`errors.${after}`)
    : t("ui.bidBalance", { amount: moneyText(context, after.cash[sender]!) });
  const toggles = box(context, "div", "monopoly-filters", [
    toggle("sender", t("ui.trade.iPay")),
    toggle("recipient", t("ui.trade.theyPay", { name: name(recipient) })),
  ]);
  // Used twice: as the label of the field, and as a visible caption that is hidden from screen
  // readers so that they don't read it twice.
  const label = t("ui.trade.amount", { max: num(max) });
  // The field holds the amount without its sign, which the toggle expresses. The offer's id in the
  // key keeps a typed amount from carrying over to another offer.
  const field = amountField(context, "tradeCash", {
    label,
    key: `cash/${offer.id}`,
    value: Math.abs(cash),
    min: 0,
    max,
  });
  // Sending has its own action instead of an intent, because the typed cash may have to be set by
  // other moves first. The button is off while the trade would be refused.
  return [
    box(context, "div", "monopoly-cash", [toggles, field]),
    box(context, "div", "monopoly-balance", [
      box(context, "span", "monopoly-caption", [label], { attrs: { "aria-hidden": "true" } }),
      box(context, "output", "", [result]),
    ]),
    paneButton(context, "send-offer", t("ui.action.tradeSend"), {
      isPrimary: true,
      isDisabled: !enabled || isRefused,
    }),
  ];
}

/**
 * The draft decides if it belongs to this offer. Otherwise the sign of the offer's cash does, and
 * 0 counts as the sender.
 */
export function payerOf(
  draft: PaneContext["tradeDraft"],
  offer: TradeOffer,
): "sender" | "recipient" {
  if (draft?.id === offer.id) return draft.payer;
  return offer.cashFromSender < 0 ? "recipient" : "sender";
}

type Tone = "gain" | "loss" | "plain";

/**
 * Previews the trade for both players by comparing the current state with the state after it. If
 * the trade would be refused, the reason takes the place of the list.
 */
export function tradeEffects(context: PaneContext, offer: TradeOffer, cash: number): HTMLElement {
  const { state, t } = context;
  const terms = { ...offer, cashFromSender: cash };
  const after = evaluateTrade(state, terms, offer.recipientRedeems);
  const className = "monopoly-group monopoly-effects";
  if (typeof after === "string") {
    return box(context, "div", className, [caption(context, t(`errors.${after}`))]);
  }
  // `after` only holds what the trade changes. Laying it over the state gives a full one, which
  // the rent texts need.
  const changed = { ...state, ...after };
  // `paid` is seen from each player, so the recipient's has the opposite sign.
  const lines = [
    ...effectsFor(context, changed, offer.sender, cash),
    ...effectsFor(context, changed, offer.recipient, -cash),
  ];
  if (lines.length === 0) lines.push(["plain", t("ui.trade.noEffect")]);
  const items = lines.map(([tone, text]) =>
    box(context, "li", "monopoly-entry", [text], { attrs: { "data-tone": tone } }),
  );
  return box(context, "div", className, [
    disclosure(context, "trade-effects", t("ui.trade.effects"), [
      box(context, "ul", "monopoly-effect-list", items),
    ]),
  ]);
}

/**
 * Compares one player's cash, full districts and rents. `paid` is negative for a player who
 * receives cash.
 */
function effectsFor(
  context: PaneContext,
  after: PropertyState,
  player: PlayerId,
  paid: number,
): [Tone, string][] {
  const { state, t, num } = context;
  const words = (key: string, values: object) =>
    t(`ui.trade.${key}`, { ...about(context, player), ...values });
  const lines: [Tone, string][] = [];
  const [before, now] = [state.cash[player]!, after.cash[player]!];
  if (now !== before) {
    const values = { before: num(before), after: moneyText(context, now) };
    lines.push([now > before ? "gain" : "loss", words("cashChange", values)]);
  }
  // Whatever the agreed cash doesn't explain is a fee. From 500, paying 120 and ending with 360
  // leaves 20; from 300, receiving 120 and ending with 410 leaves 10.
  const fees = before - paid - now;
  if (fees > 0) lines.push(["loss", words("fees", { amount: moneyText(context, fees) })]);
  // Districts are compared by their first street. One that is only in the later list is completed
  // by the trade, and one only in the earlier list is broken up.
  const [had, has] = [fullDistricts(state, player), fullDistricts(after, player)];
  for (const street of has.filter((each) => !had.includes(each))) {
    lines.push(["gain", words("completes", { district: districtName(context, street) })]);
  }
  for (const street of had.filter((each) => !has.includes(each))) {
    lines.push(["loss", words("splits", { district: districtName(context, street) })]);
  }
  for (const deed of deedPositions) {
    // Only deeds that the player holds after the trade are listed. Those given away show up on the
    // other player's side.
    if (after.owners[deed] !== player) continue;
    const pos = spaceName(context, deed);
    const amount = rentText(context, after, deed);
    const old = rentText(context, state, deed);
    // A new deed gets its rent as it will be. A deed held before is listed only if its rent text
    // changes, as when a district becomes complete.
    if (state.owners[deed] !== player) lines.push(["plain", words("rentNew", { pos, amount })]);
    else if (amount !== old) {
      lines.push(["plain", words("rentChange", { pos, before: old, after: amount })]);
    }
  }
  return lines;
}

/** The first street of each district that the player owns completely. */
function fullDistricts({ owners }: Pick<PropertyState, "owners">, player: PlayerId): number[] {
  return boardSpaces.flatMap((_, position) => {
    const members = districtMembers(position);
    // Accepting only the first member counts each district once. It also rules out spaces whose
    // member list is empty, for which `every` would be true.
    const isWhole = members[0] === position && members.every((street) => owners[street] === player);
    return isWhole ? [position] : [];
  });
}
