import type { GameMove } from "../rules/state";
import type { SoloSession } from "./soloGame";

/** What every run of drills remembers. */
export interface DrillRecord<Drill extends string> {
  drill: Drill;
  /** Drills that were done once, in that order. */
  mastered: Drill[];
}

/** What a game adds to a run whose drills take one attempt each. */
interface DrillRunRules<Drill extends string, Saved extends DrillRecord<Drill>> {
  isDrill(value: unknown): value is Drill;
  /** The run before the attempt at its drill. */
  fresh(record: DrillRecord<Drill>): Saved;
  /** The run after this attempt; null when the intent is none. */
  attempt(drill: Drill, intent: GameMove): Partial<Saved> | null;
  stateOf(saved: Saved, seq: number): DrillRecord<Drill> & { feedback: string };
}

/** A run of drills; null when the saved one claims a success that it does not list. */
export function openDrillRun<Drill extends string, Saved extends DrillRecord<Drill>>(
  saved: Saved,
  { isDrill, fresh, attempt, stateOf }: DrillRunRules<Drill, Saved>,
): SoloSession | null {
  let snapshot = saved;
  let seq = 0;
  let state = stateOf(snapshot, seq);
  if (state.feedback === "success" && !snapshot.mastered.includes(snapshot.drill)) return null;

  function go(next: Saved): void {
    seq += 1;
    state = stateOf(next, seq);
    const isNew = state.feedback === "success" && !next.mastered.includes(next.drill);
    const mastered = isNew ? [...next.mastered, next.drill] : next.mastered;
    snapshot = { ...next, mastered };
    state = { ...state, mastered };
  }

  return {
    state: () => state,
    score: () => snapshot.mastered.length,
    canResume: () => true,
    snapshot: () => ({ ...snapshot, mastered: [...snapshot.mastered] }),
    dispatch(intent) {
      if (intent.type === "practice") {
        const isChoice = Object.keys(intent).length === 2 && isDrill(intent.drill);
        if (isChoice) go(fresh({ drill: intent.drill as Drill, mastered: snapshot.mastered }));
      } else if (state.feedback === "ready") {
        const tried = attempt(snapshot.drill, intent);
        if (tried) go({ ...snapshot, ...tried });
      }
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
