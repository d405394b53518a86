/*
 * Drops overridden utilities by walking a class string from its end, so that the last one of a
 * group wins. Results are cached by the exact input string.
 */
import { utilityGroup, WIDER_GROUPS } from "./utilityGroups";

const MAX_KEPT = 500;
const known = new Map<string, string>();

/** Removes utilities that a later one with the same modifiers (`hover:`, `sm:`) overrides. */
export function mergeClasses(classes: string): string {
  let merged = known.get(classes);
  if (merged === undefined) {
    merged = mergeAnew(classes);
    // Bounds the memory: the full cache is emptied before the next entry.
    if (known.size === MAX_KEPT) known.clear();
    known.set(classes, merged);
  }
  return merged;
}

function mergeAnew(classes: string): string {
  const settled = new Set<string>();
  const survivors = classes.split(/\s+/).filter(Boolean).reverse().filter(isWanted);
  return survivors.reverse().join(" ");

  function isWanted(name: string): boolean {
    const [, modifiers, utility] = CLASS.exec(name)!;
    const important = /^!|!$/.test(utility!);
    const group = utilityGroup(utility!.replace("!", ""));
    if (!group) return true;
    const place = `${modifiers}${important ? "!" : ""}`;
    // In `px-2 p-4`, `p-4` is met first and settles `px` too, so `px-2` goes. `p-4 px-2` keeps
    // both, because `px` doesn't settle `p`.
    if (settled.has(place + group)) return false;
    for (const each of [group, ...(WIDER_GROUPS[group]?.split(" ") ?? [])])
      settled.add(place + each);
    return true;
  }
}

/** Modifiers end at the last colon outside of brackets. */
const CLASS = /^((?:(?:[^:[(]|\[[^\]]*\]|\([^)]*\))*:)*)(.*)$/;
