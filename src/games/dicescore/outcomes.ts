/** Faces that some dice may show together, in rising order, and how likely that is. */
export interface Outcome {
  faces: readonly number[];
  chance: number;
}

/** The same for dice in any order, and different for any others; up to five of them. */
export function diceKey(dice: readonly number[]): number {
  return dice.reduce((key, face) => key + 6 ** (face - 1), 0);
}

const outcomes = new Map<number, readonly Outcome[]>();

/** Everything that so many dice may show, each once whatever the order. */
export function outcomesOf(count: number): readonly Outcome[] {
  const known = outcomes.get(count);
  if (known) return known;
  const found = listOutcomes(count);
  outcomes.set(count, found);
  return found;
}

function listOutcomes(count: number): Outcome[] {
  const found: Outcome[] = [];
  const extend = (faces: readonly number[], ways: number) => {
    if (faces.length === count) {
      found.push({ faces, chance: ways / 6 ** count });
      return;
    }
    for (let face = faces.at(-1) ?? 1; face <= 6; face++) {
      // So many places are left for one more die of this face among those already laid.
      const equal = faces.filter((die) => die === face).length + 1;
      extend([...faces, face], (ways * (faces.length + 1)) / equal);
    }
  };
  extend([], 1);
  return found;
}
