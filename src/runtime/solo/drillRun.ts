import { allDiffer, exactly, isAnything, listOf, oneOf, where } from "@/core/checks";
import { isRecord } from "@/core/isRecord";
import { isCount } from "@/core/numbers";
import type { GameMove } from "../rules/state";
import type { SoloGame, SoloSession } from "./soloGame";

/** What every run of drills remembers. */
export interface DrillRecord<Drill extends string> {
  drill: Drill;
  /** Drills that were done once, in that order. */
  mastered: Drill[];
}

/** What a game tells of its drills, which take one attempt each. */
interface DrillRules<Drill extends string> {
  drills: readonly Drill[];
  /** An attempt is saved as a number, under this name. */
  savedAs: string;
  /** The number of an attempt; null when the intent is none. */
  numberOf(drill: Drill, intent: GameMove): number | null;
  /** Whether a saved whole number is one of this drill's. */
  isAttempt(drill: Drill, number: number): boolean;
  /** `attempt` is null before it. */
  stateOf(
    record: DrillRecord<Drill>,
    attempt: number | null,
    seq: number,
  ): DrillRecord<Drill> & { feedback: string };
}

/** Runs of drills; one that claims a success which it does not list is refused. */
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
    /** The same drill once more. */
    restartSession(raw) {
      const saved = read(raw);
      return saved && open(saved.record, null);
    },
  };
}

/** The saved fields of a `DrillRecord`. */
export function drillFields<Drill extends string>(drills: readonly Drill[]) {
  const isDrill = oneOf(...drills);
  return { drill: isDrill, mastered: where(listOf(isDrill), allDiffer) };
}
