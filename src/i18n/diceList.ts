import { integer, listOf } from "@/core/checks";
import { listFormat, numberFormat } from "@/core/format";

const MAX_DICE = 32;
const isRoll = listOf(integer(1), 1, MAX_DICE);

/**
 * Formats a roll of dice for the placeholder `{{roll.dice, diceList}}`. Returns a dash for an
 * invalid roll.
 */
export function diceList(value: unknown, language = "fa"): string {
  if (!isRoll(value)) return "—";
  const number = numberFormat(language);
  return listFormat(language, { style: "short", type: "conjunction" }).format(
    value.map((pips) => number.format(pips)),
  );
}
