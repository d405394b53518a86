/*
 * Translates the match state into what the shared table displays: seats, status, last move, tips,
 * outcome and length of the finale. The functions work on the state they are given and keep none
 * of it. What the viewer is doing between moves comes from `handOf`, which is called anew each
 * time so that texts follow the current hold and selection. Whether the match is solo is settled
 * once, when `present` is called.
 */
import type { TablePresentation, TableStatus } from "@/runtime/contract";
import { ALL_HELD, type DiceScoreState } from "../state";
import { hintFor, isSolo, resultLine, scoredText, soloEndText, type Table } from "./words";

/** State of the table that isn't part of the match. */
export interface Hand {
  /**
   * Held dice as bits, one for each place.
   */
  keepMask: number;
  mayHold: boolean;
  /** Points that the selected category would score; null without a selection. */
  preview: number | null;
}

const BONUS_FINALE_MS = 2000;

export function present(table: Table, handOf: () => Hand): TablePresentation<DiceScoreState> {
  const number = table.fmt();
  const alone = isSolo(table);
  return {
    ...table.presentationBase(),
    seats: ({ players, scores, soloBest = 0 }) =>
      players.map((playerId, seat) => {
        const points = scores[playerId]!;
        if (!alone) {
          return { seat, playerId, metric: table.seatMetric("ui.unit.points", points) };
        }
        const best = table.text("ui.solo.bestShort", { points: number(soloBest) });
        return { seat, playerId, detail: table.joined(table.counted("ui.score", points), best) };
      }),
    activeSeats: (state) => table.seatsOnTurn(state),
    status: (state) =>
      alone && state.phase === "finished"
        ? soloEnd(table, state)
        : {
            text: hintFor(table, state, handOf().keepMask),
            tone: table.mayAct(state) ? "active" : state.turn === null ? "idle" : "waits",
          },
    lastMove: ({ lastRoll, lastScore, rolls }) => {
      if (alone) return null;
      // No rolls means that the turn has just changed, so the last move was a record; otherwise it
      // was a roll. Before the first move both are missing and the answer is null.
      if (rolls === 0) return lastScore && scoredText(table, lastScore);
      const dice = lastRoll?.dice.map(number).join(table.text("ui.listSeparator"));
      return (
        lastRoll &&
        table.text("ui.a11y.rolled", { player: table.about(lastRoll.player).name, dice })
      );
    },
    guidance: (state) => (table.isOwnTurn(state) ? table.playTip(tipFor(state, handOf())) : null),
    outcome: (state) => (alone ? null : table.outcomeOf(state, resultLine(table, state))),
    // The two empty answers differ: 0 for a match that ended before it was complete, null for a
    // complete one whose last record brought no bonus.
    finaleMs: ({ endReason, lastScore }) => {
      if (endReason !== "complete") return 0;
      return lastScore && lastScore.fiveKindBonus + lastScore.upperBonus > 0
        ? BONUS_FINALE_MS
        : null;
    },
  };
}

function soloEnd(table: Table, state: DiceScoreState): TableStatus {
  return { text: soloEndText(table, state), tone: state.soloIsBest ? "record" : "idle" };
}

function tipFor({ rolls }: DiceScoreState, { keepMask, mayHold, preview }: Hand): string {
  if (rolls === 0) return "roll";
  // A selection goes before any advice on holding. The test is against null because 0 points is a
  // real preview, with a tip of its own.
  if (preview !== null) return preview === 0 ? "zero" : "confirm";
  if (!mayHold) return "score";
  return keepMask === ALL_HELD ? "release" : "hold";
}
