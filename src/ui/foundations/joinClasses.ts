import { extendTailwindMerge } from "tailwind-merge";

/** Texts, lists and records (`{ "is-open": open }`); whatever is falsy counts as absent. */
export type ClassValue =
  | string
  | number
  | bigint
  | boolean
  | null
  | undefined
  | readonly ClassValue[]
  | { readonly [className: string]: unknown };

/** One class string in which later utilities win over earlier ones that style the same thing. */
export function joinClasses(...values: ClassValue[]): string {
  return mergeClasses(flatten(values).join(" "));
}

/** The kit's own steps, so that `text-ds-lg` is known as a size and `text-ds-muted` as a colour. */
const mergeClasses = extendTailwindMerge({
  extend: {
    theme: {
      text: ["ds-2xs", "ds-xs", "ds-sm", "ds-md", "ds-lg", "ds-xl", "ds-2xl", "ds-3xl"],
      radius: ["ds-badge", "ds-chip", "ds-card", "ds-control", "ds-panel", "ds-sheet", "ds-pill"],
      spacing: ["ds-gutter", "ds-panel", "ds-row", "ds-stack"],
      ease: ["ds-out", "ds-spring", "ds-settle"],
    },
  },
});

function flatten(value: ClassValue): string[] {
  if (!value || value === true) return [];
  if (typeof value !== "object") return [String(value)];
  if (isList(value)) return value.flatMap(flatten);
  return Object.keys(value).filter((name) => value[name]);
}

function isList(value: object): value is readonly ClassValue[] {
  return Array.isArray(value);
}
