/** A combination of dice in ascending order, with its probability. */
export interface Outcome {
  faces: readonly number[];
  chance: number;
}

/** Unique for each combination of up to five dice, regardless of their order. */
export function diceKey(dice: readonly number[]): number {
  return dice.reduce((key, face) => key + 6 ** (face - 1), 0);
}

const outcomes = new Map<number, readonly Outcome[]>();

/** All combinations of `count` dice. Cached. */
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
      // Builds the multinomial coefficient die by die.
      const equal = faces.filter((die) => die === face).length + 1;
      extend([...faces, face], (ways * (faces.length + 1)) / equal);
    }
  };
  extend([], 1);
  return found;
}
