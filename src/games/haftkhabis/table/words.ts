import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import { cardName, rankName, suitLabel } from "../../cards/cardName";
import { ACE, JACK, rankOf } from "../../cards/identity";
import { EIGHT, nextSeat, SEVEN, SEVEN_PENALTY, TEN, TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import { type HaftKhabisTable, openActions, playableCards, selectedPlay } from "./view";

type Table = HaftKhabisTable;

function about(table: Table, key: string, player: PlayerId, options = {}): string {
  return table.text(key, { ...table.about(player), ...options });
}

/** The effect of the last action; empty if it had none. */
export function effectLine(table: Table, state: HaftKhabisState): string {
  const { lastMove, phase, turn } = state;
  if (!lastMove || phase === FINISHED_PHASE) return "";
  const { player } = lastMove;
  if (lastMove.type === "pass") return about(table, "ui.effect.passed", player);
  if (lastMove.type === "draw") {
    const { count } = lastMove;
    if (count === 0) return about(table, "ui.effect.drewNone", player);
    if (count > 1) return about(table, "ui.effect.paid", player, { n: table.fmt()(count) });
    const fits = phase === "drawn" && turn === player;
    return about(table, fits ? "ui.effect.drewFits" : "ui.effect.drew", player);
  }
  return lastMove.type === "play" ? cardEffect(table, state, lastMove) : "";
}

function cardEffect(
  table: Table,
  state: HaftKhabisState,
  { player, card, target }: { player: PlayerId; card: string; target?: PlayerId },
): string {
  const isForTwo = state.players.length === 2;
  const next = nextSeat(state, player);
  switch (rankOf(card)) {
    case ACE:
      return isForTwo
        ? about(table, "ui.effect.aceAgain", player)
        : about(table, "ui.effect.ace", next);
    case TEN:
      return isForTwo ? table.text("ui.effect.tenTwo") : about(table, "ui.effect.ten", next);
    case EIGHT:
      return about(table, "ui.effect.eight", player);
    case JACK:
      return table.text("ui.effect.jack", { suit: suitLabel(table, state.suit) });
    case TWO:
      return target === undefined ? "" : about(table, "ui.effect.two", target);
    case SEVEN:
      return table.text("ui.effect.seven", { n: table.fmt()(SEVEN_PENALTY) });
    default:
      return "";
  }
}

/** Explains the effect of the selected card; empty without one, or while a choice is missing. */
function explainSelected(table: Table, state: HaftKhabisState): string {
  const { selection, owner } = table;
  if (!selection || owner === null) return "";
  const { suit, target } = selection;
  const card = cardName(table, selection.card);
  const isForTwo = state.players.length === 2;
  const name = table.isolatedName(nextSeat(state, owner));
  switch (rankOf(selection.card)) {
    case ACE:
      return table.text(isForTwo ? "ui.explain.aceTwo" : "ui.explain.ace", { card, name });
    case TEN:
      return table.text(isForTwo ? "ui.explain.tenTwo" : "ui.explain.ten", { card });
    case EIGHT:
      return table.text("ui.explain.eight", { card });
    case SEVEN: {
      const n = table.fmt()(state.pendingDraw + SEVEN_PENALTY);
      return table.text("ui.explain.seven", { card, name, n });
    }
    case JACK:
      return suit ? table.text("ui.explain.jack", { card, suit: suitLabel(table, suit) }) : "";
    case TWO:
      if (target === null) return "";
      return table.text("ui.explain.two", { card, name: table.isolatedName(target) });
    default:
      return "";
  }
}

export function statusLine(table: Table, state: HaftKhabisState): string {
  const { turn, pendingDraw, lastMove } = state;
  const { selection, owner, hand } = table;
  const n = table.fmt()(pendingDraw);
  if (turn === null) return table.endText("ui.finished");
  if (table.pending) return table.text("ui.pending");
  if (turn !== owner) {
    const key = pendingDraw > 0 ? "ui.waitingPenalty" : "ui.waiting";
    return table.text(key, { name: table.isolatedName(turn), n });
  }
  if (hand.hidden) return "";
  if (!hand.complete) return table.text("ui.syncing");
  if (selection) return selectionLine(table, state);
  if (openActions(table).some(({ type }) => type === "catch_last_card")) {
    return table.text("ui.missedLastCard", { name: table.isolatedName(lastMove!.player) });
  }
  const playable = playableCards(table).size > 0;
  if (pendingDraw > 0) return table.text(playable ? "ui.answerSeven" : "ui.mustDraw", { n });
  if (state.phase === "drawn") return table.text("ui.playDrawn");
  return playable ? matchLine(table, state) : table.text("ui.noMatch");
}

function selectionLine(table: Table, state: HaftKhabisState): string {
  const { card, suit, target } = table.selection!;
  if (rankOf(card) === JACK && !suit) return table.text("ui.chooseSuit");
  if (rankOf(card) === TWO && target === null) return table.text("ui.chooseTarget");
  const explained = explainSelected(table, state);
  if (explained) return explained;
  const line = table.text("ui.selected", { card: cardName(table, card) });
  return selectedPlay(table) ? table.text("ui.tapAgain", { line }) : line;
}

function matchLine(table: Table, { suit, topCard }: HaftKhabisState): string {
  const key = rankOf(topCard) === JACK ? "ui.matchJack" : "ui.chooseCard";
  return table.text(key, { suit: suitLabel(table, suit), rank: rankName(table, topCard) });
}

export function lastMoveLine(table: Table, state: HaftKhabisState): string | null {
  const { lastMove, phase, endReason } = state;
  // The game ended without a play, so `lastMove` has already been announced.
  const endsWithoutCard = phase === FINISHED_PHASE && endReason !== "empty_hand";
  if (!lastMove || endsWithoutCard) return null;
  const name = table.isolatedName(lastMove.player);
  const effect = effectLine(table, state);
  if (lastMove.type === "catch_last_card") return caughtLine(table, lastMove);
  if (lastMove.type !== "play") return effect || null;
  const played = table.text("ui.played", { name, card: cardName(table, lastMove.card) });
  return table.joined(played, effect);
}

export function caughtLine(
  table: Table,
  { target, count }: { target: PlayerId; count: number },
): string {
  return about(table, "ui.caughtLastCard", target, { n: table.fmt()(count) });
}
