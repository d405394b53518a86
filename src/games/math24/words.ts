import { FINISHED_PHASE, type PlayerId } from "@/runtime/rules/state";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { Draft } from "./draft";
import type { Math24State } from "./rules";

/** The table with what its player has in hand. */
export interface Math24Table extends BaseGameModule<Math24State> {
  readonly draft: Draft;
  readonly isRevealing: boolean;
  /** The next tap on the button passes. */
  readonly passArmed: boolean;
  /** The round that went by without anything from this player. */
  readonly missedRound: number | null;
  /** Whom this device may solve for now. */
  solver(state: Math24State): PlayerId | null;
}

/**
 * What the table is about for whoever looks at it: their own answer, waiting after it, the round that
 * lies open, somebody else's match, or one that is over.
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

type Lines = readonly [first: string, second: string];

/** What stands in the dock in place of the draft. */
export function feedbackLines(table: Math24Table, state: Math24State): Lines | null {
  const say = (...keys: [string, string]): Lines => [table.text(keys[0]), table.text(keys[1])];
  switch (stageOf(table, state)) {
    case "solve":
      return null;
    case "watch":
      return say("ui.watching", "ui.hiddenAnswers");
    case "reveal":
      return roundLines(table, state);
    case "over":
      return state.lastRound ? roundLines(table, state) : ["", ""];
    case "done": {
      if (isSolo(table)) {
        const outcome = state.lastRound?.firstCorrect ? "ui.solo.solved" : "ui.solo.skipped";
        return say(outcome, "ui.solo.continue");
      }
      const passed = state.secret[table.actingSeat()!] === null;
      return say(passed ? "ui.passedLocked" : "ui.locked", "ui.waitOpponent");
    }
  }
}

/** How the last round went, from the side of whoever looks. */
function roundLines(table: Math24Table, { lastRound, players }: Math24State): Lines {
  if (!lastRound) return [table.text("ui.roundComplete"), ""];
  const { points, firstCorrect, round } = lastRound;
  const own = table.actingSeat();
  if (own === null) {
    if (firstCorrect === null) return [table.text("ui.roundComplete"), table.text("ui.noneSolved")];
    const name = isolated(table.nameOf(firstCorrect));
    return [table.text("ui.firstWas", { name }), table.text("ui.revealHint")];
  }
  const number = table.fmt();
  const rival = players.find((player) => player !== own)!;
  const [mine, theirs] = [points[own] ?? 0, points[rival] ?? 0];
  const missed = table.missedRound === round ? "ui.earnedTimedOut" : "ui.earnedNone";
  const ownKey = mine === 3 ? "ui.earnedFirst" : mine > 0 ? "ui.earnedCorrect" : missed;
  const rivalKey = theirs === 3 ? "ui.rivalFirst" : theirs > 0 ? "ui.rivalCorrect" : "ui.rivalNone";
  const name = isolated(table.nameOf(rival));
  return [
    table.text(ownKey, { points: number(mine) }),
    table.text(rivalKey, { name, points: number(theirs) }),
  ];
}

/** A name in another script leaves the sentence around it in order. */
const isolated = (name: string) => `\u2068${name}\u2069`;
