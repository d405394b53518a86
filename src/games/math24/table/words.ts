import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BoardTargets } from "@/runtime/scene/boardTargets";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { solutionText } from "../arithmetic";
import type { Draft } from "../draft";
import type { Math24Round, Math24State } from "../rules";

export interface Math24Table extends BaseGameModule<Math24State> {
  readonly draft: Draft;
  readonly targets: BoardTargets | null;
  readonly isRevealing: boolean;
  /** The next tap on the pass button passes. */
  readonly passArmed: boolean;
  /** The round in which this player's time ran out. */
  readonly missedRound: number | null;
  /** The player who can answer on this device now, or null. */
  solver(state: Math24State): PlayerId | null;
}

/**
 * What the table shows: the player's own work, the wait after submitting, the reveal of a round,
 * other players' match, or the final result.
 */
export type Stage = "solve" | "done" | "reveal" | "watch" | "over";

export function stageOf(table: Math24Table, state: Math24State): Stage {
  if (table.isRevealing) return "reveal";
  if (state.phase === FINISHED_PHASE) return "over";
  const player = table.actingSeat();
  if (player === null) return "watch";
  return state.submitted[player] ? "done" : "solve";
}

export const isSolo = (table: Math24Table) => table.host?.mode === "solo";

/** `isFormula` marks a `text` that always runs left to right. */
interface Feedback {
  title: string;
  text: string;
  isFormula?: boolean;
}

/** The text that replaces the expression in the dock; null while the player is solving. */
export function feedbackOf(table: Math24Table, state: Math24State): Feedback | null {
  const say = (title: string, text: string) => ({
    title: table.text(title),
    text: table.text(text),
  });
  switch (stageOf(table, state)) {
    case "solve":
      return null;
    case "watch":
      return say("ui.watching", "ui.hiddenAnswers");
    case "reveal":
      return roundNews(table, state);
    case "over":
      return state.endReason === "rounds" ? roundNews(table, state) : { title: "", text: "" };
    case "done": {
      if (isSolo(table)) return puzzleNews(table, state.lastRound!);
      const passed = state.secret[table.actingSeat()!] === null;
      return say(passed ? "ui.passedLocked" : "ui.locked", "ui.waitOpponent");
    }
  }
}

/** Shows the player's own answer, or an example after a skip. */
function puzzleNews(table: Math24Table, { firstCorrect, answers, solution, numbers }: Math24Round) {
  const program = firstCorrect === null ? solution : answers[firstCorrect]!;
  return {
    title: table.text(firstCorrect === null ? "ui.solo.skipped" : "ui.solo.solved"),
    text: program === null ? "" : solutionText(numbers, program, table.fmt()),
    isFormula: true,
  };
}

function roundNews(table: Math24Table, { lastRound, players }: Math24State): Feedback {
  if (!lastRound) return { title: table.text("ui.roundComplete"), text: "" };
  const { points, firstCorrect, round } = lastRound;
  const own = table.actingSeat();
  if (own === null) {
    if (firstCorrect === null) {
      return { title: table.text("ui.roundComplete"), text: table.text("ui.noneSolved") };
    }
    const name = table.isolatedName(firstCorrect);
    return { title: table.text("ui.firstWas", { name }), text: table.text("ui.revealHint") };
  }
  const number = table.fmt();
  const rival = players.find((player) => player !== own)!;
  const [mine, theirs] = [points[own] ?? 0, points[rival] ?? 0];
  const missed = table.missedRound === round ? "ui.earnedTimedOut" : "ui.earnedNone";
  const ownKey = mine === 3 ? "ui.earnedFirst" : mine > 0 ? "ui.earnedCorrect" : missed;
  const rivalKey = theirs === 3 ? "ui.rivalFirst" : theirs > 0 ? "ui.rivalCorrect" : "ui.rivalNone";
  return {
    title: table.text(ownKey, { points: number(mine) }),
    text: table.text(rivalKey, { name: table.isolatedName(rival), points: number(theirs) }),
  };
}
