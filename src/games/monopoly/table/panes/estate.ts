/*
 * Builds the controls for a player's deeds: a full pane grouped by district, and the short set of
 * actions for a single deed. The pane first applies the staged bank order to a preview, then takes
 * ownership, buildings, rents and bank stock from that preview, while the available moves still
 * come from `state.choices`. Both entry points share the same line buttons and pay button. Moves
 * are passed around as indexes into `state.choices`, so an index is valid only for the state it
 * was found in.
 */
import { bankLinePrice, previewBankLines } from "../../bankRegister";
import { deedPositions, HOTEL_LEVEL } from "../../board";
import type { BankLineType, PropertyState } from "../../state";
import { adviceLine, estateAdvice } from "../advice";
import type { PaneContext, TableAdvice } from "../paneContext";
import { moneyText, rentText, spaceGroup, spaceName } from "../words";
import {
  box,
  buildingsText,
  caption,
  choicesWith,
  decisions,
  disclosure,
  groupHeading,
  inDistrictColor,
  inspectButton,
  intentButton,
  note,
} from "./kit";

/**
 * The order here is the order of the buttons beside each deed, whatever the order of the choices.
 */
const LINE_TYPES: readonly BankLineType[] = ["build", "sell", "sellGroup", "mortgage", "redeem"];
/** Moves that need a second tap, because a mistake would be expensive. */
const NEEDS_SECOND_TAP: readonly string[] = ["mortgage", "sellGroup"];

export const needsSecondTap = (type: string) => NEEDS_SECOND_TAP.includes(type);

/**
 * What the player can do with this deed. A debt can be paid from each of the player's own deeds.
 */
export function estateActions(context: PaneContext, position: number): HTMLElement[] {
  // The pay button belongs to the debt and not to the deed, so it appears only beside deeds that
  // the viewer owns.
  const isMine = context.state.owners[position] === context.mySeat;
  return [
    lineButtons(context, position, null),
    decisions(context, isMine ? payButton(context) : []),
  ].filter((part) => part !== null);
}

export function estatePane(context: PaneContext): HTMLElement {
  const { state, mySeat, t, num } = context;
  const { phase, bankOrder } = state;
  const staged = mySeat === null ? [] : (bankOrder?.ops ?? []);
  // A viewer without a seat has no order to preview and sees the plain state.
  const after = mySeat === null ? state : previewBankLines(state, mySeat, staged);
  const advice = phase === "buildingClaims" ? null : estateAdvice(context);
  // Ownership is read from the preview. The null check keeps a viewer without a seat from matching
  // owner entries that are null.
  const owned = deedPositions.filter(
    (position) => mySeat !== null && after.owners[position] === mySeat,
  );
  const first = owned.find((position) => position === advice?.position);
  // Moves the advised deed to the front, which also brings its group to the top. With deeds 1, 3,
  // 6 and 8 and advice on 6, the order becomes 6, 1, 3, 8.
  const deeds = first === undefined ? owned : [first, ...owned.filter((deed) => deed !== first)];
  // The first position of a group serves as its key, and a Set keeps insertion order. If 1 and 3
  // share a group, and 6 and 8 another that starts at 6, the keys are 6 and 1 and the groups
  // become [6, 8] and [1, 3].
  const firsts = [...new Set(deeds.map((deed) => spaceGroup(deed)[0]!))];
  const groups = firsts.map((deed) => deeds.filter((other) => spaceGroup(other)[0] === deed));
  const isFree = phase === "pre" || phase === "post";
  const orderButtons = choicesWith(context, ({ type }) =>
    ["bankUndo", "bankCancel", "bankCommit"].includes(type),
  );
  return box(context, "div", "monopoly-group", [
    ...releaseButtons(context),
    adviceLine(context, advice),
    ...(staged.length > 0 ? stagedOrder(context, after) : []),
    caption(
      context,
      t("ui.stock", { houses: num(after.bank.houses), hotels: num(after.bank.hotels) }),
    ),
    !advice && isFree && deeds.length > 0 && caption(context, t("ui.estate.hint")),
    ...groups.map((group) => estateGroup(context, after, group, advice)),
    deeds.length === 0 && caption(context, t("ui.filter.emptyMine")),
    ...choicesWith(context, ({ type }) => type === "bankStart").flatMap((index) => [
      caption(context, t("ui.estate.batchHint")),
      intentButton(context, index),
    ]),
    decisions(context, [
      ...payButton(context),
      ...orderButtons.map((index) =>
        intentButton(context, index, undefined, {
          isPrimary: state.choices[index]!.type === "bankCommit",
        }),
      ),
    ]),
  ]);
}

function releaseButtons(context: PaneContext): HTMLElement[] {
  const { state, t } = context;
  if (state.phase !== "detention") return [];
  return choicesWith(context, ({ type }) => type === "jailPay" || type === "jailCard").map(
    (index) => {
      // Only a choice that carries a deck gets a label naming it; otherwise no label is passed on.
      const { deck } = state.choices[index]!;
      const name = deck && t(`ui.decks.${deck}`);
      const label = name ? t("ui.jailUsing", { name }) : undefined;
      return intentButton(context, index, label, { isPrimary: true });
    },
  );
}

/**
 * Returns an empty list when there is no debt or no legal payment yet, so callers can add the
 * result without checking.
 */
function payButton(context: PaneContext): HTMLElement[] {
  const { debt } = context.state;
  if (!debt) return [];
  const n = moneyText(context, debt.amount);
  return choicesWith(context, ({ type }) => type === "payDebt").map((index) =>
    intentButton(context, index, context.t("ui.payAmount", { n }), { isPrimary: true }),
  );
}

/**
 * Needs a seat and at least one staged line. `estatePane` ensures both, because its staged list is
 * empty without a seat.
 */
function stagedOrder(context: PaneContext, after: PropertyState): HTMLElement[] {
  const { state, mySeat, t, num, counted } = context;
  const { ops } = state.bankOrder!;
  const last = ops.at(-1)!;
  // Tells from the previewed level which piece the last line is about: a deed that ends at hotel
  // level points to the hotel stock, any other to the houses.
  const piece = after.buildings[last.position] === HOTEL_LEVEL ? "hotels" : "houses";
  // The other note appears when the last staged build takes the final piece. With one house in the
  // bank, staging it leaves 0 and counts as contested; with two, 1 remains and the normal preview
  // shows.
  const isContested = last.type === "build" && after.bank[piece] === 0;
  const n = num(after.cash[mySeat!]!);
  const lines = ops.map(({ type, position }) => {
    const words = { action: t(`ui.action.${type}`), name: spaceName(context, position) };
    return box(context, "li", "", [t("ui.staged", words)]);
  });
  return [
    note(context, t(isContested ? "ui.estate.contested" : "ui.estate.preview", { n })),
    disclosure(context, "bank-order", counted("ui.estate.order", ops.length), [
      box(context, "ol", "monopoly-paper", lines),
    ]),
  ];
}

/**
 * Expects a non-empty list of deeds from one group, because the first deed supplies the group
 * size, heading and color.
 */
function estateGroup(
  context: PaneContext,
  after: PropertyState,
  deeds: readonly number[],
  advice: TableAdvice | null,
): HTMLElement {
  const { t, num, join } = context;
  const group = spaceGroup(deeds[0]!);
  // Two deeds of a group of three show as a count, and all three show as a full group.
  const share =
    deeds.length === group.length
      ? t("ui.estate.full")
      : t("ui.groupCount", { n: num(deeds.length), total: num(group.length) });
  const rows = deeds.map((position) => {
    const rent = after.mortgages[position]
      ? t("ui.mortgaged")
      : t("ui.quotedRent", { amount: rentText(context, after, position) });
    const small = join(buildingsText(context, after, position), rent);
    return box(context, "div", "monopoly-estate-row", [
      inspectButton(context, position, small),
      lineButtons(context, position, advice),
    ]);
  });
  const section = box(context, "section", "monopoly-estate", [
    box(context, "h4", "monopoly-heading", [join(groupHeading(context, deeds[0]!), share)]),
    ...rows,
  ]);
  return inDistrictColor(section, deeds[0]!);
}

function lineButtons(
  context: PaneContext,
  position: number,
  advice: TableAdvice | null,
): HTMLElement | null {
  const buttons = LINE_TYPES.flatMap((type) =>
    choicesWith(context, (choice) => choice.type === type && choice.position === position).map(
      (index) => {
        // Both the deed and the action must match, so advice to build doesn't mark the sell button
        // of the same deed.
        const isSuggested = advice?.position === position && advice.action === type;
        return orderLineButton(context, index, isSuggested);
      },
    ),
  );
  // An empty group would still announce the deed's name to screen readers. `estateActions` filters
  // this null out.
  if (buttons.length === 0) return null;
  // Names the deed for screen readers, because the buttons only say "Mortgage 30".
  const attrs = { role: "group", "aria-label": spaceName(context, position) };
  return box(context, "div", "monopoly-choices", buttons, { attrs });
}

function orderLineButton(
  context: PaneContext,
  index: number,
  isSuggested: boolean,
): HTMLButtonElement {
  const { state, t, armed } = context;
  const { type, position } = state.choices[index]!;
  // The cast and the position assertion hold because `lineButtons` passes only choices whose type
  // is in LINE_TYPES and whose position equals a real deed.
  const line = { type: type as BankLineType, position: position! };
  const label = t("ui.estate.cost", {
    action: t(`ui.action.${type}`),
    amount: moneyText(context, bankLinePrice(state, line)),
  });
  const button = intentButton(context, index, label, {
    isPrimary: type === "build",
    className: "monopoly-line-button",
    attrs: { "data-kind": type },
  });
  // The identity is read from the finished button, so the button has to be built before its armed
  // state is known.
  const isArmed = needsSecondTap(type) && armed === button.dataset.identity;
  if (isSuggested && !isArmed) {
    button.append(" ", box(context, "small", "monopoly-pick-hint", [t("ui.advice.suggested")]));
  }
  if (isArmed) {
    button.dataset.armed = "";
    // Replaces only the text of the first child element, so that element must hold the label. The
    // suggestion hint is left out while the button is armed.
    button.firstElementChild!.textContent = t("ui.estate.confirm", { action: label });
  }
  return button;
}
