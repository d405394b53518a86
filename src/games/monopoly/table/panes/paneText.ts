import type { TableLocale, TextTree } from "@/runtime/contract";
import en from "./paneTexts.en";
import fa from "./paneTexts.fa";

const TEXTS: Record<TableLocale, TextTree> = { fa, en };

/** Looks up a text that is loaded with the panes. Undefined if there is none. */
export function paneText(locale: TableLocale = "fa", key: string): string | undefined {
  let found: string | TextTree | undefined = TEXTS[locale];
  for (const part of key.split(".")) found = typeof found === "object" ? found[part] : undefined;
  return typeof found === "string" ? found : undefined;
}
