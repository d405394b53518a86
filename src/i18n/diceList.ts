import { listFormat, numberFormat } from "@/core/format";

const MOST_DICE = 32;

/** A roll of dice inside a text, `{{roll.dice, diceList}}`; a dash for anything that is no roll. */
export function diceList(value: unknown, language = "fa"): string {
  if (!Array.isArray(value) || value.length === 0 || value.length > MOST_DICE) return "—";
  if (!value.every((pips) => Number.isSafeInteger(pips) && pips > 0)) return "—";
  const number = numberFormat(language);
  return listFormat(language, { style: "short", type: "conjunction" }).format(
    value.map((pips) => number.format(pips)),
  );
}
