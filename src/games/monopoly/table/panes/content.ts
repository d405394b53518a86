/*
 * Maps the open pane, as the desk stores it, to its content, title, picture and subject key. The
 * desk asks for all four whenever it draws, so they depend only on the context and the `OpenPane`
 * passed in. Most panes are built by their own modules, while the short ones for insolvency and
 * tools are built here.
 */
import type { PaneId, ToolPicture } from "../controls";
import { tableTools } from "../controls";
import type { PaneContext } from "../paneContext";
import { toolPicture } from "../pictures";
import { spaceName } from "../words";
import { auctionPane } from "./auction";
import { type BookFilter, deedPane, propertyBook } from "./deed";
import { draftPane } from "./draft";
import { estatePane } from "./estate";
import { type DatedLine, journalPane } from "./journal";
import { box, choicesWith, decisions, disclosure, intentButton, note, paneButton } from "./kit";
import { tradePane } from "./trade";

export interface OpenPane {
  id: PaneId;
  /**
   * Matters only for a deed. The desk sets 0 for other panes.
   */
  position: number;
  /** The pane was opened from the list of the player's own deeds. */
  fromBank: boolean;
  /**
   * Read by the book alone. The desk keeps the filter while a deed is open, so that going back
   * shows the same list.
   */
  filter: BookFilter;
}

export function paneContent(
  context: PaneContext,
  { id, position, fromBank, filter }: OpenPane,
  lines: readonly DatedLine[],
): HTMLElement {
  switch (id) {
    case "deed":
      return deedPane(context, position, fromBank);
    case "book":
      return propertyBook(context, filter);
    case "bank":
      return estatePane(context);
    case "auction":
      return auctionPane(context);
    case "bargain":
      return tradePane(context);
    case "draft":
      return draftPane(context);
    case "activity":
      return journalPane(context, lines);
    case "insolvency":
      return insolvencyPane(context);
    case "tools":
      return toolsPane(context, lines.length > 0);
  }
}

/** `isHeld`: the player waits for an answer before they can use the pane's buttons. */
export function paneTitle(
  context: PaneContext,
  { id, position }: OpenPane,
  isHeld: boolean,
): string {
  const { t, join } = context;
  const wait = isHeld && t("ui.confirming");
  // A deed keeps its name in front of the waiting text, other titles give way to it. `wait` is
  // false when nothing is held, and `join` omits it.
  return id === "deed" ? join(spaceName(context, position), wait) : wait || t(`ui.pane.${id}`);
}

/**
 * Deeds share the picture of the draft. Undefined means a title without a picture.
 */
export function panePicture({ id }: OpenPane): ToolPicture | undefined {
  if (id === "tools" || id === "insolvency") return undefined;
  return id === "deed" ? "draft" : id;
}

/** While this key stays the same, a redrawn pane keeps its focus and its scroll position. */
export function paneSubject({ state, mySeat }: PaneContext, pane: OpenPane): string {
  // The id must stay in front, because the desk recognizes its pane by the start of the sheet's
  // subject. Null and undefined become empty parts: a spectator's deed at 5 gives `deed//5`, and
  // the book of a seat gives a key ending in a slash. A new seat therefore always counts as a new
  // subject.
  const { id, position } = pane;
  const { trade, auction, turn, phase } = state;
  const subject = {
    deed: position,
    bargain: `${trade?.id}/${phase}/${turn}`,
    auction: auction?.position,
    draft: turn === mySeat,
  }[id as string];
  return [id, mySeat, subject].join("/");
}

function insolvencyPane(context: PaneContext): HTMLElement {
  const buttons = choicesWith(context, ({ type }) => type === "bankrupt").map((index) =>
    intentButton(context, index, undefined, { className: "monopoly-danger" }),
  );
  return box(context, "div", "monopoly-group", [
    note(context, context.t("ui.insolvencyWarning")),
    decisions(context, buttons),
  ]);
}

/** Phases for which the tools pane shows a help text. */
const HELPED = ["draft", "pre", "buy", "auction", "detention", "debt", "tradeReply", "post"];

function toolsPane(context: PaneContext, hasJournal: boolean): HTMLElement {
  const { state, t, enabled } = context;
  const buttons = tableTools(context, hasJournal).map((tool) => {
    const small = t(`ui.toolHint.${tool}`);
    const button = paneButton(context, tool, t(`ui.pane.${tool}`), {
      className: "monopoly-tool",
      small,
    });
    button.prepend(toolPicture(context.doc, tool));
    return button;
  });
  const { phase, extraRoll, auction } = state;
  // The tip can be narrower than the phase: an auction of a building has the tip `building`.
  // Whether there is help at all is still decided by the phase, so `HELPED` doesn't list
  // `building` or `doubles`.
  const tip =
    phase === "post" && extraRoll
      ? "doubles"
      : phase === "auction" && auction?.kind === "building"
        ? "building"
        : phase;
  const help =
    enabled && HELPED.includes(phase)
      ? disclosure(context, `turn-hint-${tip}`, t("ui.turnHelp"), [t(`ui.tips.${tip}`)])
      : null;
  return box(context, "div", "monopoly-group", [
    box(context, "div", "monopoly-tools", buttons),
    help,
  ]);
}
