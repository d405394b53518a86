/*
 * Decides which buttons the dock shows and which tools the table offers, from the phase and the
 * legal choices of the state. dockControls puts the decisions first, then the button for the
 * player's deeds, then the one for a shared phase such as an auction, and ends with the tools
 * button. A button either names a choice by its index or opens a pane. The result is plain data,
 * valid only for the state it was computed from.
 */
import { deedPrice } from "../board";
import type { ActionType, PropertyAction, PropertyState } from "../state";
import type { PaneContext } from "./paneContext";
import { moneyText } from "./words";

/** Panes that open over the table, one at a time. */
export type PaneId =
  "tools" | "deed" | "book" | "bank" | "auction" | "bargain" | "activity" | "draft" | "insolvency";

/** A button in the dock, which makes a move or opens a pane. */
export interface Control {
  /**
   * The choice is an index into state.choices, so it must not be kept once the state changes.
   */
  does: { choice: number } | { pane: PaneId };
  label: string;
  picture: "roll" | "next" | "more" | ToolPicture;
  isPrimary?: boolean;
  /** Highlights the button because the player can build. */
  isReady?: boolean;
}

export type ToolPicture = "activity" | "auction" | "bank" | "bargain" | "book" | "draft";

/**
 * The order here is the order of the buttons in the dock.
 */
const DECISIONS: readonly ActionType[] = [
  "roll",
  "endTurn",
  "buy",
  "decline",
  "payDebt",
  "bankrupt",
];

/** `favoured` is the purchase decision that the advice recommends. */
export function dockControls(context: PaneContext, favoured: ActionType = "buy"): Control[] {
  const { state, t } = context;
  const { phase, choices } = state;
  if (phase === "finished") return [];
  const decisions = DECISIONS.flatMap((type): Control[] => {
    // Takes the first choice of the type, so a type gets at most one button.
    const index = choices.findIndex((choice) => choice.type === type);
    if (index < 0) return [];
    const isPurchase = type === "buy" || type === "decline";
    // Buy and decline compete for the emphasis. With both on offer only the favoured one is
    // primary; if the favoured one is not on offer, the other takes its place. Other decisions are
    // primary regardless.
    const isPrimary =
      !isPurchase || type === favoured || !choices.some((other) => other.type === favoured);
    return [{ ...decisionButton(context, type, index), isPrimary }];
  });
  const controls = [...decisions, ...estateButton(context), ...sharedButton(context)];
  // In a draft, the draft button goes before everything else.
  if (phase === "draft") controls.unshift(...draftButton(context));
  return [...controls, { does: { pane: "tools" }, label: t("ui.pane.tools"), picture: "more" }];
}

function decisionButton(context: PaneContext, type: ActionType, choice: number): Control {
  const { state, t } = context;
  const does = { choice };
  switch (type) {
    case "roll":
      return {
        does,
        label: t(state.phase === "detention" ? "ui.tryDoubles" : "ui.action.roll"),
        picture: "roll",
      };
    case "endTurn":
      // The move is still endTurn; only the label and picture tell the player that another roll
      // follows.
      return state.extraRoll
        ? { does, label: t("ui.extraRoll"), picture: "roll" }
        : { does, label: t("ui.action.endTurn"), picture: "next" };
    case "buy": {
      // The price is that of the space where the main player stands, which is the deed being
      // decided on.
      const amount = moneyText(context, deedPrice(state.positions[state.mainPlayer]!));
      return { does, label: t("ui.buyAt", { amount }), picture: "draft" };
    }
    case "payDebt":
      // Relies on payDebt being offered only while a debt exists.
      return {
        does,
        label: t("ui.payAmount", { n: moneyText(context, state.debt!.amount) }),
        picture: "bank",
      };
    case "bankrupt":
      // Opens a pane and does not make the move, so one press in the dock cannot end the player's
      // game. The choice index is unused here.
      return {
        does: { pane: "insolvency" },
        label: t("ui.action.bankrupt"),
        picture: "activity",
      };
    default:
      return { does, label: t(`ui.action.${type}`), picture: "auction" };
  }
}

/** The button that opens the player's own deeds, if they are of use now. */
function estateButton(context: PaneContext): Control[] {
  const { state, t } = context;
  const { phase, choices } = state;
  const button = { does: { pane: "bank" }, picture: "bank" } as const;
  if (choices.length === 0) return [];
  // Checked before the phase, so release options take precedence over the usual deeds button.
  if (choices.some(({ type }) => type === "jailPay" || type === "jailCard")) {
    return [{ ...button, label: t("ui.releaseOptions") }];
  }
  if (phase === "bankDraft") return [{ ...button, label: t("ui.pane.bank"), isPrimary: true }];
  if (phase === "debt") {
    // Without enough cash, the player must sell or mortgage deeds first.
    const isPrimary = !choices.some(({ type }) => type === "payDebt" || type === "bankrupt");
    // The button is left out when the bank pane would have nothing to show or do.
    return opensBank(context) ? [{ ...button, label: t("ui.pane.bank"), isPrimary }] : [];
  }
  if (phase !== "pre" && phase !== "post" && phase !== "detention") return [];
  // A possible build changes the label and highlights the button, even though the player could
  // also mortgage or sell.
  if (choices.some(({ type }) => type === "build")) {
    return [{ ...button, label: t("ui.dock.build"), isReady: true }];
  }
  return ownsDeeds(context) ? [{ ...button, label: t("ui.pane.bank") }] : [];
}

function sharedButton({ state, t }: PaneContext): Control[] {
  const { phase, choices, trade } = state;
  // Players without a choice still get the button to watch, but with a neutral label and no
  // emphasis.
  const acts = choices.length > 0;
  if (phase === "auction" || phase === "buildingClaims") {
    const mayBid = choices.some(({ type }) => type === "bid");
    // A player who can act in an auction but not bid is invited to review it.
    const own =
      phase === "buildingClaims"
        ? "ui.dock.claim"
        : mayBid
          ? "ui.action.bid"
          : "ui.dock.reviewAuction";
    const label = t(acts ? own : "ui.pane.auction");
    return [{ does: { pane: "auction" }, label, picture: "auction", isPrimary: acts }];
  }
  if (phase === "tradeDraft" || phase === "tradeReply") {
    // Before an offer exists, the button names the pane and not a deal.
    const label = t(trade ? "ui.reviewDeal" : "ui.pane.bargain");
    return [{ does: { pane: "bargain" }, label, picture: "bargain", isPrimary: acts }];
  }
  return [];
}

function draftButton({ state, t }: PaneContext): Control[] {
  const acts = state.choices.length > 0;
  const label = t(acts ? "ui.dock.draft" : "ui.pane.draft");
  return [{ does: { pane: "draft" }, label, picture: "draft", isPrimary: acts }];
}

const BANK_TYPES: readonly ActionType[] = [
  "bankStart",
  "build",
  "sell",
  "sellGroup",
  "mortgage",
  "redeem",
];

/**
 * Lists the tools in a fixed order and drops those of no use now. An auction, a draft or a running
 * trade stays listed for onlookers, while starting a trade needs an enabled player.
 */
export function tableTools(context: PaneContext, hasJournal: boolean): ToolPicture[] {
  const { state, enabled } = context;
  const { phase, trade, choices } = state;
  const offers = (type: ActionType) => enabled && choices.some((choice) => choice.type === type);
  const isTrading = trade !== null || phase === "tradeDraft" || phase === "tradeReply";
  const tools: [ToolPicture, boolean][] = [
    ["book", true],
    ["bank", opensBank(context)],
    ["bargain", isTrading || offers("tradeStart")],
    ["auction", phase === "auction" || phase === "buildingClaims"],
    ["draft", phase === "draft"],
    ["activity", hasJournal],
  ];
  return tools.flatMap(([tool, isOfUse]) => (isOfUse ? [tool] : []));
}

function opensBank(context: PaneContext): boolean {
  const { state, enabled } = context;
  const { phase, choices } = state;
  // Covers a player without deeds who may still need the bank pane, for example in detention.
  const isAsked =
    phase === "detention" ||
    phase === "bankDraft" ||
    choices.some(({ type }: PropertyAction) => BANK_TYPES.includes(type));
  return ownsDeeds(context) || (enabled && isAsked);
}

function ownsDeeds({ state, mySeat }: Pick<PaneContext, "mySeat"> & { state: PropertyState }) {
  // The null check comes first because a viewer without a seat could otherwise match an unowned
  // space.
  return mySeat !== null && state.owners.includes(mySeat);
}
