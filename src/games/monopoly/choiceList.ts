/*
 * Turns a flat list of choices into a domain that can be counted, indexed and searched by kind.
 * Without amounts, it returns a plain list of copies. Otherwise `at` and `indexOf` are inverses of
 * each other over the same `kinds`, and a range is computed instead of stored.
 */
import type { ActionDomain } from "@/runtime/rules/legalActions";
import type { GameMove } from "@/runtime/rules/state";
import type { PropertyAction } from "./state";

/**
 * Converts the list of choices for rules and bots. If it contains both ends of a range of amounts,
 * every amount between them is legal, and the whole range counts as one kind.
 */
export function compactLegalList(choices: readonly PropertyAction[]): ActionDomain {
  const ranged = choices.filter(({ amount }) => amount !== undefined);
  // The first choice with an amount gives the low end and the last one the high end, so callers
  // must list them in ascending order, with one type and otherwise equal fields.
  const [pattern] = ranged;
  if (!pattern) return choices.map((choice) => ({ ...choice }));
  const low = pattern.amount!;
  const high = ranged.at(-1)!.amount!;
  const byType = new Map<string, PropertyAction[]>();
  for (const choice of choices) {
    if (choice.type === pattern.type) continue;
    byType.set(choice.type, [...(byType.get(choice.type) ?? []), choice]);
  }
  const listed = [...byType].map(([type, { length }]) => [type, length] as const);
  const kinds: Record<string, number> = Object.fromEntries(listed);
  // Both ends count: bids from 75 to 200 give 126 choices, and a single amount gives 1.
  kinds[pattern.type] = high - low + 1;

  return {
    kinds,
    at(type: string, index: number) {
      // `hasOwn` keeps inherited names such as `toString` from counting as kinds.
      const count = Object.hasOwn(kinds, type) ? kinds[type]! : 0;
      if (!Number.isSafeInteger(index) || index < 0 || index >= count) {
        throw new RangeError("Illegal choice index");
      }
      if (type === pattern.type) return { ...pattern, amount: low + index };
      return { ...byType.get(type)![index]! };
    },
    indexOf(action: GameMove) {
      if (action.type === pattern.type) {
        const amount = action.amount as number;
        const isInRange = Number.isSafeInteger(amount) && amount >= low && amount <= high;
        return isInRange && sameRecord({ ...pattern, amount }, action) ? amount - low : null;
      }
      const index = byType.get(action.type)?.findIndex((choice) => sameRecord(choice, action));
      return index === undefined || index < 0 ? null : index;
    },
  };
}

/**
 * Compares one level deep with `===`, in any key order. An additional field on either side makes
 * the records differ.
 */
export function sameRecord(one: GameMove, other: GameMove): boolean {
  const keys = Object.keys(other);
  return (
    Object.keys(one).length === keys.length &&
    keys.every((key) => Object.hasOwn(one, key) && one[key] === other[key])
  );
}
