/*
 * Turns the table and game state into translated lines of text: side names, scores, the end of a
 * round, the last move and a prompt for the next action. Wording depends on who is looking: a
 * viewer with a seat reads "us" and "them", others get player names or numbered teams. `sideName`
 * makes that choice for `sideScores`, which fills the score part of `roundLine` and `statusLine`.
 */
import type { PlayerId } from "@/runtime/rules/state";
import { cardName } from "../../cards/cardName";
import { JACK, rankOf } from "../../cards/identity";
import { otherSide, type Side, sideOfSeat, TARGET } from "../actions";
import { cardValue } from "../captures";
import type { ChaharBargState, RoundRecord } from "../rules";
import {
  type CardTable,
  claimOutcome,
  openActions,
  projectedTotals,
  selectedPlay,
} from "./selection";

type Table = CardTable;

/** Null on a shared device and for spectators. */
function ownSide({ host }: Table, { players }: ChaharBargState): Side | null {
  // NaN equals nothing, so `indexOf` returns -1 when there is no host, and the result is null.
  const seat = players.indexOf(host?.match.myPlayerId ?? Number.NaN);
  return seat < 0 || host?.match.spectating ? null : sideOfSeat(seat);
}

function sideName(table: Table, state: ChaharBargState, side: Side): string {
  const own = ownSide(table, state);
  if (own !== null) return table.text(side === own ? "ui.us" : "ui.them");
  // With two players each side is one seat, so the side also serves as the index into `players`.
  if (state.players.length === 2) return table.isolatedName(state.players[side]!);
  return table.text("ui.team", { n: table.fmt()(side + 1) });
}

/** The viewer's side comes first. */
export function sideScores(table: Table, state: ChaharBargState, pair: readonly number[]): string {
  const number = table.fmt();
  // Without an own side, side 0 leads; its score must come from the same index as its name.
  const first = ownSide(table, state) ?? 0;
  const second = otherSide(first);
  return table.text("ui.sideScores", {
    first: sideName(table, state, first),
    a: number(pair[first] ?? 0),
    second: sideName(table, state, second),
    b: number(pair[second] ?? 0),
  });
}

/**
 * Goes by `table.owner`, not by the host's player as `sideName` does, and falls back to a team
 * number even with two players.
 */
export function teamName(table: Table, state: ChaharBargState, side: Side): string {
  const seat = state.players.indexOf(table.owner ?? Number.NaN);
  if (seat < 0) return table.text("ui.team", { n: table.fmt()(side + 1) });
  return table.text(sideOfSeat(seat) === side ? "ui.us" : "ui.them");
}

export function roundLine(
  table: Table,
  state: ChaharBargState,
  { claimed, number, scores, points }: RoundRecord,
  claimer: PlayerId | null,
): string {
  // Equal scores below TARGET don't count as level; both sides must have reached it.
  const isLevel = scores[0] === scores[1] && scores[0]! >= TARGET;
  const level = isLevel && table.text("ui.levelAtTarget");
  // Without a claimer the line shows the points of the round record; with one it shows `scores`.
  if (!claimed || claimer === null) {
    const tally = { round: table.fmt()(number), scores: sideScores(table, state, points) };
    return table.joined(table.text("ui.roundEnded", tally), level);
  }
  const facts = { ...table.about(claimer), scores: sideScores(table, state, scores) };
  return table.joined(table.text("ui.claimed", facts), level);
}

export function surLine(table: Table, { lastMove }: ChaharBargState): string | null {
  if (!lastMove || lastMove.sur === "none") return null;
  const key = lastMove.sur === "earned" ? "ui.surEarned" : "ui.surCancelled";
  return table.text(key, table.about(lastMove.player));
}

export function lastMoveLine(table: Table, { lastMove }: ChaharBargState): string | null {
  if (!lastMove) return null;
  const facts = { ...table.about(lastMove.player), card: cardName(table, lastMove.card) };
  if (lastMove.capture.length === 0) return table.text("ui.played", facts);
  const cards = table.joined(...lastMove.capture.map((taken) => cardName(table, taken)));
  return table.text("ui.playedTaking", { ...facts, cards });
}

/** Shows how the selected cards add up, for example "7 + 4 = 11". */
function equation(table: Table, selected: string): string {
  const { taking } = table;
  // An incomplete choice has no selected play, so it passes this check and its running sum is
  // shown below.
  if (selectedPlay(table)?.capture.length === 0) return table.text("ui.noCapture");
  const rank = rankOf(selected);
  if (rank === JACK) return table.text("ui.jackCapture");
  if (cardValue(selected) > JACK) return table.text("ui.faceCapture");
  const number = table.fmt();
  const values = [selected, ...taking].map(cardValue);
  const sum = values.reduce((total, value) => total + value, 0);
  // The two escapes are Unicode isolates that keep the sum in left-to-right order inside
  // right-to-left text.
  return `\u2066${values.map(number).join(" + ")} = ${number(sum)}\u2069`;
}

/**
 * The order of the checks matters: a finished game has no turn, and hints about cards make sense
 * only once the owner is on turn with a complete, visible hand.
 */
export function statusLine(table: Table, state: ChaharBargState): string {
  const { turn } = state;
  if (turn === null) return table.endText("ui.finished");
  if (table.pending) return table.text("ui.pending");
  if (table.owner !== turn) return table.text("ui.waiting", { name: table.isolatedName(turn) });
  if (table.hand.hidden) return "";
  if (!table.hand.complete) return table.text("ui.syncing");
  if (table.selected) {
    const next = selectedPlay(table) ? "ui.confirmHint" : "ui.chooseCapture";
    return table.joined(table.text(next), equation(table, table.selected));
  }
  // With no card selected, a possible claim comes before the prompt to choose a card.
  const claim = claimOutcome(table);
  if (claim) {
    const key = { wins: "ui.claimNow", ties: "ui.claimTies", loses: "ui.claimLoses" }[claim];
    return table.text(key, { scores: sideScores(table, state, projectedTotals(state)) });
  }
  const canTake = openActions(table).some(
    (action) => action.type === "play" && action.capture.length,
  );
  return table.text(canTake ? "ui.chooseCardTakes" : "ui.chooseCard");
}
