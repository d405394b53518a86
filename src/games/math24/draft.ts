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

/** Combines card `b` into card `a`. */
export type DraftStep = { a: number; b: number; op: Operator };

/** A player's work on the current hand. */
export interface Draft {
  hand: Hand;
  steps: readonly DraftStep[];
  /** The cards left after `steps`. */
  tiles: readonly DraftPiece[];
  /** Up to two card ids, in the order chosen. */
  selected: readonly number[];
}

/** Combining four cards into one takes three steps. */
const MAX_STEPS = 3;

export function startDraft(hand: Hand, steps: readonly DraftStep[] = []): Draft {
  return { hand, steps, tiles: replay(hand, steps) ?? initialPieces(hand), selected: [] };
}

/** Toggles a card. Choosing a third card starts a new selection. */
export function pickCard(draft: Draft, id: number): Draft {
  const { selected } = draft;
  if (selected.includes(id))
    return { ...draft, selected: selected.filter((other) => other !== id) };
  return { ...draft, selected: selected.length < 2 ? [...selected, id] : [id] };
}

/** Combines the two selected cards. Returns null if that isn't possible. */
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

/** Converts a submitted answer back to draft steps. */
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

const areSteps = listOf(fields({ a: isCount, b: isCount, op: isOperator }), 0, MAX_STEPS);

/** Validates saved or received steps. Returns null unless all of them can be replayed. */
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
