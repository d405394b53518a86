/*
 * Chooses the sentences for a hokm table, each looked up by key through the table's own text
 * methods. The status and hand texts first ask `commandMode` what the viewer can do, then refine
 * the answer with the trick and the selected card. While a finished trick is held on screen, the
 * status hands over to a line about who took it. Nothing here changes the table or the state, so a
 * text can be built again at any time.
 */
import { cardName, suitLabel, suitName } from "../../cards/cardName";
import { type CardCode, suitOf } from "../../cards/identity";
import type { HokmState, ResolvedTrick } from "../rules";
import { followCards, teamOfSeat, winningPlay } from "../tricks";
import {
  commandMode,
  type HokmTable,
  mayPlayCard,
  openCards,
  ownTeam,
  resolvedTrick,
  shownTrump,
} from "./view";

export function playLine(
  table: HokmTable,
  state: HokmState,
  { seat, card }: { seat: number; card: CardCode },
  takes: boolean,
): string {
  const player = state.players[seat]!;
  const key = takes ? "ui.trickWinningCard" : "ui.trickCard";
  return table.text(key, { ...table.about(player), card: cardName(table, card) });
}

/** Explains why this card won the trick. */
export function trickReason(table: HokmTable, state: HokmState, trick: ResolvedTrick): string {
  // `shownTrump` falls back to the previous hand only while its trick counts as on display. The
  // second fallback names that trump afterwards too, before a new one is chosen.
  const trump = shownTrump(table, state) ?? state.lastHand?.trump ?? null;
  const led = suitLabel(table, trick.ledSuit);
  const best = winningPlay(trick.plays, trump);
  // A trump that wins a trick led in trump is simply the highest card of the led suit. With spades
  // as trump, a spade that takes a heart lead gets the trump text, but a spade that takes a spade
  // lead gets the lead text.
  const isTrumped = best && trump && suitOf(best.card) === trump && trick.ledSuit !== trump;
  return isTrumped
    ? table.text("ui.trickReason.trump", { trump: suitLabel(table, trump), led })
    : table.text("ui.trickReason.lead", { led });
}

export function holdLine(table: HokmTable, state: HokmState): string {
  const own = ownTeam(table, state);
  const trick = resolvedTrick(table, state);
  // `own` is null for spectators, and team 0 is falsy, so the check must compare with null.
  // Spectators get the neutral line below.
  if (trick && own !== null) {
    return table.text(teamOfSeat(trick.winnerSeat) === own ? "ui.trickUs" : "ui.trickThem");
  }
  return table.text(state.phase === "trump" && !trick ? "ui.dealing" : "ui.settlingTrick");
}

export function statusLine(table: HokmTable, state: HokmState): string {
  const mode = commandMode(table, state);
  const { plays } = state.trick;
  // Must come before the phase check: the state may already be in the trump phase of the next hand
  // while the old trick is still shown.
  if (mode === "resolving") return holdLine(table, state);
  if (mode === "syncing") return table.text("ui.syncing");
  if (mode === "pending") return table.text("ui.cardSubmitted");
  if (state.phase === "trump") {
    if (mode === "choose-trump") return table.text("ui.chooseTrump");
    return table.text("ui.waitingTrump", { name: table.isolatedName(state.turn!) });
  }
  // Only "choose-card" and "confirm" pass, so waiting for another player and a finished game both
  // give an empty line.
  if (!mayPlayCard(table, state)) return "";
  if (table.selected) {
    return table.text("ui.confirmCard", { card: cardName(table, table.selected) });
  }
  if (plays.length === 0) return table.text("ui.yourLead");
  const led = suitOf(plays[0]!.card);
  const key = holdsLedSuit(table, state) ? "ui.followSuitShort" : "ui.freePlay";
  return table.text(key, { suit: suitName(table, led) });
}

/**
 * False before anyone leads. Unlike `mustFollow`, it is also true when the whole hand is of the
 * led suit.
 */
export function holdsLedSuit({ hand }: HokmTable, { trick }: HokmState): boolean {
  const [lead] = trick.plays;
  return !!lead && hand.cards.some((card) => suitOf(card) === suitOf(lead.card));
}

/** True if the led suit restricts which cards can be played. */
export function mustFollow(table: HokmTable, state: HokmState): boolean {
  // `followCards` returns the whole hand if it has no card of the led suit, so equal lengths mean
  // a free choice. With hearts led, two hearts among five cards give 2 < 5, so true; five hearts
  // give false.
  return followCards(table.hand.cards, state.trick.plays).length < table.hand.cards.length;
}

export function handRule(table: HokmTable, state: HokmState): string {
  const mode = commandMode(table, state);
  if (mode === "resolving") return table.text("ui.handLocked");
  if (state.phase === "trump") {
    return table.text(mode === "choose-trump" ? "ui.openingFive" : "ui.handWaiting");
  }
  const best = winningPlay(state.trick.plays, state.trump);
  if (best) {
    const isAhead = teamOfSeat(best.seat) === ownTeam(table, state);
    const card = cardName(table, best.card);
    return table.text(isAhead ? "ui.aheadUs" : "ui.aheadThem", { card });
  }
  if (!mayPlayCard(table, state)) return table.text("ui.handWaiting");
  // `best` is null only for an empty trick, so the viewer leads here and the count covers the
  // whole hand.
  return table.counted("ui.playableCount", openCards(table, state).length);
}
