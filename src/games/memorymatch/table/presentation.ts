/*
 * Turns a game state into the texts and seat data shown around the board and read by screen
 * readers. `present` returns callbacks that derive their answers from the state passed to them and
 * from the table. Solo play takes its own path through several of them: it shows progress instead
 * of pair counts and seat marks, and has no outcome. The helpers below choose text keys, which the
 * table turns into the final wording.
 */
import type { TablePresentation } from "@/runtime/contract";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { CARD_COUNT, type MemoryMatchState } from "../board";
import { spotOf } from "./layout";
import { SEAT_MARKS } from "./seatMarks";

type Table = BaseGameModule<MemoryMatchState>;

/**
 * A table without a host doesn't count as solo.
 */
export const isSolo = ({ host }: Table) => host?.mode === "solo";

export function present(table: Table): TablePresentation<MemoryMatchState> {
  // Read once and kept by the callbacks, so a later change of mode needs a new presentation.
  const alone = isSolo(table);
  return {
    ...table.presentationBase(),
    seats: (state) =>
      state.players.map((playerId, seat) => {
        if (alone) return { seat, playerId, detail: progressText(table, state) };
        const metric = table.seatMetric("ui.unit.pairs", state.scores[playerId] ?? 0);
        return { seat, playerId, metric, mark: SEAT_MARKS[seat] };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status(state) {
      // Checked before the turn, so that the final text doesn't depend on whose turn the state
      // names.
      if (alone && state.phase === FINISHED_PHASE) {
        return { text: table.text("ui.solo.complete"), tone: "active" };
      }
      if (!table.isOwnTurn(state)) return null;
      const text = table.isDelayed ? table.text("ui.sending") : hintText(table, state);
      return { text, tone: "active" };
    },
    lastMove: (state) => lastMoveText(table, state),
    guidance: (state) =>
      table.isOwnTurn(state) ? table.playTip(state.first === null ? "first" : "second") : null,
    outcome: (state) => (alone ? null : table.outcomeOf(state, reasonText(table, state))),
  };
}

/** Describes the board for screen readers. */
export function describeBoard(table: Table, state: MemoryMatchState): string {
  // `matched` lists single cards, so the rest is halved: with 6 of 16 cards matched, 5 pairs
  // remain.
  const remaining = table.fmt()((CARD_COUNT - state.matched.length) / 2);
  return table.text("ui.a11y.summary", { remaining, turn: table.turnTitle(state) });
}

/** Describes a card: its symbol and owner, or that it is hidden. */
export function cardText(table: Table, state: MemoryMatchState, index: number): string {
  const face = state.cards[index] ?? null;
  if (face === null) return table.text("ui.a11y.hidden");
  const symbol = table.text(`ui.symbol.${face}`);
  if (!state.matched.includes(index)) return table.text("ui.a11y.face", { symbol });
  // `matchedPairs` may be absent. A matched card is then described without its owner.
  const pair = state.matchedPairs?.find(({ cards }) => cards.includes(index));
  if (!pair) return table.text("ui.a11y.matched", { symbol });
  return table.text("ui.a11y.matchedBy", { ...table.about(pair.player), symbol });
}

/**
 * Uses `moveSeq` as the number of flips, and reads only the first player's score.
 */
function progressText(table: Table, { players, scores, moveSeq }: MemoryMatchState): string {
  return table.text("ui.solo.progress", {
    pairs: table.fmt()(scores[players[0]!] ?? 0),
    flips: table.counted("ui.solo.flipCount", moveSeq),
  });
}

function hintText(table: Table, { first, lastMove, matched }: MemoryMatchState): string {
  // An open first card takes priority over the result of the last pair. The goal is explained only
  // if neither applies and nothing is matched yet, as at the start.
  if (first !== null) return table.text("ui.secondHint");
  if (lastMove?.pair) return table.text(lastMove.matched ? "ui.pairFoundHint" : "ui.rememberHint");
  return table.text(matched.length === 0 ? "ui.goalHint" : "ui.firstHint");
}

function lastMoveText(table: Table, { lastMove, cards }: MemoryMatchState): string | null {
  // The text names a symbol, so there is none before the first move or when the card's face is
  // hidden again.
  const face = lastMove && (cards[lastMove.index] ?? null);
  if (!lastMove || face === null) return null;
  // `pair` is set once a second card is turned, and only then does `matched` decide between a pair
  // and a miss.
  const key = lastMove.pair ? (lastMove.matched ? "lastPair" : "lastMiss") : "lastFlip";
  const symbol = table.text(`ui.symbol.${face}`);
  return table.cellText(`ui.a11y.${key}`, spotOf(lastMove.index), { symbol });
}

function reasonText(table: Table, { winner, endReason }: MemoryMatchState): string {
  const reason = endReason ?? "complete";
  // Only a draw in a game played to its end counts as level; a draw for another reason keeps that
  // reason's text. A missing reason means a complete game.
  const isLevel = winner === "draw" && reason === "complete";
  return table.text(`ui.reason.${isLevel ? "level" : reason}`);
}
