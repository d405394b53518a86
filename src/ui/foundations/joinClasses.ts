import { mergeClasses } from "./mergeClasses";

/** Strings, arrays and records (`{ "is-open": open }`). Falsy values are ignored. */
export type ClassValue =
  | string
  | number
  | bigint
  | boolean
  | null
  | undefined
  | readonly ClassValue[]
  | { readonly [className: string]: unknown };

/** Joins class names. Later utilities override earlier ones that set the same properties. */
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
