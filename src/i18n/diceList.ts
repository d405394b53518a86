import { listOf, whole } from "@/core/checks";
import { listFormat, numberFormat } from "@/core/format";

const MOST_DICE = 32;
const isRoll = listOf(whole(1), 1, MOST_DICE);

/** A roll of dice inside a text, `{{roll.dice, diceList}}`; a dash for anything that is no roll. */
export function diceList(value: unknown, language = "fa"): string {
  if (!isRoll(value)) return "—";
  const number = numberFormat(language);
  return listFormat(language, { style: "short", type: "conjunction" }).format(
    value.map((pips) => number.format(pips)),
  );
}
