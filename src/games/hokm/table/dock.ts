import { writeText } from "@/runtime/markup";
import { cardName, suitName } from "../../cards/cardName";
import { isRedSuit, SUIT_SYMBOLS, SUITS, suitOf } from "../../cards/identity";
import type { HokmState } from "../rules";
import { otherTeam } from "../tricks";
import {
  commandMode,
  type HokmTable,
  isHoldingLastHand,
  onlyCard,
  ownTeam,
  resolvedTrick,
} from "./view";
import { holdLine, playLine } from "./words";

export function buildDock(table: HokmTable): void {
  const { commandDeck: dock } = table.els;
  if (!dock) return;
  const part = (name: string, children: (Node | string)[] = [], attrs = {}) =>
    table.el("div", { className: `hokm-${name}`, attrs: { "data-el": name, ...attrs }, children });
  const label = (name: string, attrs = {}) =>
    table.el("span", { className: `hokm-${name}`, attrs: { "data-el": name, ...attrs } });
  const button = (action: string, look: string, text: string) =>
    table.el("button", {
      className: `qeb-btn qeb-btn--${look}`,
      attrs: { type: "button", "data-action": action, "data-el": action },
      text,
    });
  const clear = button("clear-card", "ghost", "×");
  clear.setAttribute("aria-label", table.text("ui.clearSelection"));
  const selection = table.el("span", {
    className: "hokm-selection",
    children: [
      label("selectionMark", { "aria-hidden": "true" }),
      table.el("small", { text: table.text("ui.selectedCard") }),
      label("selectionName"),
    ],
  });
  const suits = SUITS.map((suit) =>
    table.el("button", {
      className: "hokm-trump-btn",
      attrs: { type: "button", "data-action": "choose-trump", "data-suit": suit },
      children: [
        table.el("span", { className: "qeb-spoken", attrs: { "data-el": `spoken${suit}` } }),
        table.el("span", {
          className: "hokm-trump-glyph",
          attrs: { "aria-hidden": "true", "data-red": isRedSuit(suit) },
          text: SUIT_SYMBOLS[suit],
        }),
        table.el("span", { attrs: { "aria-hidden": "true" }, text: suitName(table, suit) }),
        table.el("span", {
          className: "hokm-trump-count",
          attrs: { "aria-hidden": "true", "data-el": `trump${suit}` },
        }),
      ],
    }),
  );
  dock.setAttribute("aria-label", table.text("ui.a11y.commandDeck"));
  dock.append(
    part("summary", [label("handMeta"), label("scoreMeta")]),
    part("commandLine", [
      label("commandState"),
      button("play-only-card", "primary", ""),
      button("last-trick", "ghost", table.text("ui.lastTrick")),
    ]),
    part("commitRow", [
      selection,
      clear,
      button("confirm-card", "primary", table.text("ui.confirmPlay")),
    ]),
    part("trumpPicker", suits, { role: "group", "aria-label": table.text("ui.a11y.trumpPicker") }),
  );
  table.refreshEls();
}

export function updateDock(table: HokmTable, state: HokmState): void {
  const { els } = table;
  const {
    commandDeck: dock,
    handMeta,
    scoreMeta,
    commandState,
    commandLine,
    commitRow,
    trumpPicker,
  } = els;
  if (!dock || !handMeta || !scoreMeta || !commandState) return;
  const mode = commandMode(table, state);
  const number = table.fmt();
  dock.dataset.mode = mode;
  const held = isHoldingLastHand(table, state);
  const hand = held ? state.lastHand!.handNumber : state.handNumber;
  writeText(handMeta, table.text("ui.handShort", { n: number(hand) }));
  writeText(scoreMeta, scoreLine(table, state));

  const only = onlyCard(table, state);
  show(commandLine, mode !== "confirm" && mode !== "choose-trump");
  show(commitRow, mode === "confirm");
  show(trumpPicker, mode === "choose-trump");
  show(els["play-only-card"], only !== null);
  show(commandState, only === null && !table.isRevealing);
  show(els["last-trick"], state.lastTrick !== null && !resolvedTrick(table, state));
  writeText(commandState, commandLineText(table, state) || "\u00a0");
  if (only && els["play-only-card"]) {
    writeText(els["play-only-card"], table.text("ui.playOnly", { card: cardName(table, only) }));
  }
  if (mode === "confirm") updateSelection(table);
  if (mode === "choose-trump") updateTrumpCounts(table);
}

function updateSelection(table: HokmTable): void {
  const { selectionMark, selectionName, "confirm-card": confirm } = table.els;
  const { selected } = table;
  if (!selected || !selectionMark || !selectionName || !confirm) return;
  const suit = suitOf(selected);
  const name = cardName(table, selected);
  writeText(selectionMark, SUIT_SYMBOLS[suit]);
  selectionMark.dataset.red = `${isRedSuit(suit)}`;
  writeText(selectionName, name);
  confirm.setAttribute("aria-label", table.joined(table.text("ui.confirmPlay"), name));
}

function updateTrumpCounts(table: HokmTable): void {
  for (const suit of SUITS) {
    const { [`trump${suit}`]: badge, [`spoken${suit}`]: spoken } = table.els;
    const count = table.hand.cards.filter((card) => suitOf(card) === suit).length;
    if (!badge || !spoken) continue;
    writeText(badge, count > 0 ? table.fmt()(count) : "");
    writeText(spoken, table.counted("ui.trumpChoice", count, { suit: suitName(table, suit) }));
  }
}

function scoreLine(table: HokmTable, state: HokmState): string {
  const number = table.fmt();
  const { scores, targetScore } = state;
  const own = ownTeam(table, state);
  const score =
    own === null
      ? table.text("ui.scoreTable", { a: number(scores[0]!), b: number(scores[1]!) })
      : table.text("ui.scoreShort", {
          us: number(scores[own]!),
          them: number(scores[otherTeam(own)]!),
        });
  return table.joined(score, table.text("ui.targetShort", { n: number(targetScore) }));
}

function commandLineText(table: HokmTable, state: HokmState): string {
  const mode = commandMode(table, state);
  if (mode === "finished") return table.text("ui.finishedState");
  if (mode === "resolving") {
    const trick = resolvedTrick(table, state);
    const best = trick?.plays.find(({ seat }) => seat === trick.winnerSeat);
    return best ? playLine(table, state, best, true) : holdLine(table, state);
  }
  if (mode === "syncing") return table.text("ui.syncing");
  if (mode === "pending") return table.text("ui.cardSubmitted");
  return mode === "choose-card" ? table.text("ui.selectCardState") : "";
}

function show(element: HTMLElement | undefined, visible: boolean): void {
  if (element) element.hidden = !visible;
}
