import { mergeClasses } from "./mergeClasses";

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

function flatten(value: ClassValue): string[] {
  if (!value || value === true) return [];
  if (typeof value !== "object") return [String(value)];
  if (isList(value)) return value.flatMap(flatten);
  return Object.keys(value).filter((name) => value[name]);
}

function isList(value: object): value is readonly ClassValue[] {
  return Array.isArray(value);
}
