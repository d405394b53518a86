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
  const isDrill = (value: unknown): value is Drill => drills.includes(value as Drill);

  function read(raw: unknown): { record: DrillRecord<Drill>; attempt: number | null } | null {
    if (typeof raw !== "object" || raw === null || Object.keys(raw).length !== 3) return null;
    const saved = raw as Record<string, unknown>;
    const record = readDrillRecord(saved, isDrill);
    const attempt = saved[savedAs];
    if (!record) return null;
    if (attempt === null) return { record, attempt };
    const number = Number.isInteger(attempt) ? (attempt as number) : -1;
    return number >= 0 && isAttempt(record.drill, number) ? { record, attempt: number } : null;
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

/** What a stored value remembers of drills; null when they are none of this game. */
export function readDrillRecord<Drill extends string>(
  { drill, mastered }: Record<string, unknown>,
  isDrill: (value: unknown) => value is Drill,
): DrillRecord<Drill> | null {
  const isKnown =
    isDrill(drill) &&
    Array.isArray(mastered) &&
    mastered.every(isDrill) &&
    new Set(mastered).size === mastered.length;
  return isKnown ? { drill, mastered: [...mastered] } : null;
}
