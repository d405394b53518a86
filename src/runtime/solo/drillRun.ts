import { allDiffer, exactly, isAnything, listOf, oneOf, where } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import type { GameMove } from "../rules/state";
import type { SoloGame, SoloSession } from "./soloGame";

export interface DrillRecord<Drill extends string> {
  drill: Drill;
  /** Drills that have succeeded at least once, in the order of their first success. */
  mastered: Drill[];
}

/** What differs between the drills of different games. A drill takes one attempt. */
interface DrillRules<Drill extends string> {
  drills: readonly Drill[];
  /** The saved field that contains the attempt, encoded as an integer. */
  savedAs: string;
  /** Encodes an attempt; null if the intent isn't one. */
  numberOf(drill: Drill, intent: GameMove): number | null;
  /** Validates a saved attempt. */
  isAttempt(drill: Drill, number: number): boolean;
  /** `attempt` is null before the player has tried. */
  stateOf(
    record: DrillRecord<Drill>,
    attempt: number | null,
    seq: number,
  ): DrillRecord<Drill> & { feedback: string };
}

/** Refuses a saved run whose successful drill is missing in `mastered`. */
export function drillSessions<Drill extends string>({
  drills,
  savedAs,
  numberOf,
  isAttempt,
  stateOf,
}: DrillRules<Drill>): Required<Pick<SoloGame, "createSession" | "restartSession">> {
  const isDrill = oneOf(...drills);
  const isSaved = exactly({ ...drillFields(drills), [savedAs]: isAnything });

  function read(raw: unknown): { record: DrillRecord<Drill>; attempt: number | null } | null {
    if (!isRecord(raw)) return null;
    const attempt = raw[savedAs];
    if (!isSaved(raw)) return null;
    const { drill, mastered } = raw;
    if (attempt !== null && !(isCount(attempt) && isAttempt(drill, attempt))) return null;
    return { record: { drill, mastered: [...mastered] }, attempt };
  }

  function open(first: DrillRecord<Drill>, tried: number | null): SoloSession | null {
    let attempt = tried;
    let state = stateOf(first, attempt, 0);
    let seq = 0;
    if (state.feedback === "success" && !first.mastered.includes(first.drill)) return null;

    function go(drill: Drill, next: number | null): void {
      seq += 1;
      attempt = next;
      const { mastered } = state;
      state = stateOf({ drill, mastered }, attempt, seq);
      const isNew = state.feedback === "success" && !mastered.includes(drill);
      if (isNew) state = { ...state, mastered: [...mastered, drill] };
    }

    return {
      state: () => state,
      score: () => state.mastered.length,
      canResume: () => true,
      snapshot: () => ({ drill: state.drill, mastered: [...state.mastered], [savedAs]: attempt }),
      dispatch(intent) {
        if (intent.type === "practice") {
          const isChoice = Object.keys(intent).length === 2 && isDrill(intent.drill);
          if (isChoice) go(intent.drill as Drill, null);
        } else if (state.feedback === "ready") {
          const number = numberOf(state.drill, intent);
          if (number !== null) go(state.drill, number);
        }
      },
    };
  }

  return {
    createSession(raw) {
      if (raw === undefined) return open({ drill: drills[0]!, mastered: [] }, null);
      const saved = read(raw);
      return saved && open(saved.record, saved.attempt);
    },
    /** Starts the same drill again. */
    restartSession(raw) {
      const saved = read(raw);
      return saved && open(saved.record, null);
    },
  };
}

/** Checks for the fields of a saved `DrillRecord`. */
export function drillFields<Drill extends string>(drills: readonly Drill[]) {
  const isDrill = oneOf(...drills);
  return { drill: isDrill, mastered: where(listOf(isDrill), allDiffer) };
}
