import { fields, listOf } from "@/core/checks";
import { isCount } from "@/core/numbers";
import {
  combinePieces,
  type DraftPiece,
  decodeProgram,
  type Hand,
  initialPieces,
  isOperator,
  type Operator,
} from "./arithmetic";

/** Two cards that became one: the first took in the second. */
export type DraftStep = { a: number; b: number; op: Operator };

/** What a player has made of a hand so far. */
export interface Draft {
  hand: Hand;
  steps: readonly DraftStep[];
  /** The cards that the steps have left. */
  tiles: readonly DraftPiece[];
  /** Up to two of them, in the order in which they were chosen. */
  selected: readonly number[];
}

/** Three operations make one card of four. */
const MOST_STEPS = 3;

export function startDraft(hand: Hand, steps: readonly DraftStep[] = []): Draft {
  return { hand, steps, tiles: replay(hand, steps) ?? initialPieces(hand), selected: [] };
}

/** Chooses a card or lets it go; a third one begins a new choice. */
export function pickCard(draft: Draft, id: number): Draft {
  const { selected } = draft;
  if (selected.includes(id))
    return { ...draft, selected: selected.filter((other) => other !== id) };
  return { ...draft, selected: selected.length < 2 ? [...selected, id] : [id] };
}

/** Makes one card of the chosen two; null when that cannot be done. */
export function combineChosen({ hand, steps, tiles, selected }: Draft, op: Operator): Draft | null {
  const [a, b] = selected;
  if (a === undefined || b === undefined) return null;
  const combined = combinePieces(tiles, a, b, op);
  return combined && { hand, steps: [...steps, { a, b, op }], tiles: combined, selected: [] };
}

export const undoStep = ({ hand, steps }: Draft): Draft => startDraft(hand, steps.slice(0, -1));

export const swapChosen = (draft: Draft): Draft => ({
  ...draft,
  selected: draft.selected.toReversed(),
});

/** The steps that lead to an answer that was handed in. */
export function stepsOfAnswer(program: number): DraftStep[] {
  const steps: DraftStep[] = [];
  const cards: number[] = [];
  for (const token of decodeProgram(program)) {
    if (typeof token === "number") {
      cards.push(token);
      continue;
    }
    const b = cards.pop()!;
    steps.push({ a: cards.at(-1)!, b, op: token });
  }
  return steps;
}

const areSteps = listOf(fields({ a: isCount, b: isCount, op: isOperator }), 0, MOST_STEPS);

/** Reads saved or received steps; null unless each of them can be done. */
export function readDraftSteps(value: unknown, hand: Hand): DraftStep[] | null {
  if (!areSteps(value) || !replay(hand, value)) return null;
  return value.map(({ a, b, op }) => ({ a, b, op }));
}

function replay(hand: Hand, steps: readonly DraftStep[]): DraftPiece[] | null {
  return steps.reduce<DraftPiece[] | null>(
    (pieces, { a, b, op }) => pieces && combinePieces(pieces, a, b, op),
    initialPieces(hand),
  );
}
