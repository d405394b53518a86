import { foldDigits } from "@/core/numbers";

/**
 * True if one of the texts contains the query. Ignores differences in spelling: Arabic or Persian
 * letters, vowel marks, spaces, joiners and punctuation. An empty query matches everything.
 */
export function matchesSearch(query: string, texts: readonly string[]): boolean {
  const wanted = foldForSearch(query);
  return texts.some((text) => foldForSearch(text).includes(wanted)) || wanted === "";
}

/** Variants of letters, and the letter that replaces them. */
const SAME_LETTERS: readonly [written: RegExp, meant: string][] = [
  [/[\u064a\u0649]/g, "\u06cc"],
  [/\u0643/g, "\u06a9"],
  [/[\u0622\u0623\u0625]/g, "\u0627"],
  [/\u0629/g, "\u0647"],
  // Turkish has an i without a dot, and a capital I with one.
  [/\u0131|i\u0307/g, "i"],
];

const VOWEL_MARKS = /[\u064b-\u0652\u0670]/g;
/** Spaces, invisible joiners and punctuation, as in "tic-tac-toe". */
const GAPS = /[\s\p{P}\u200b-\u200d\u2060\ufeff]/gu;

function foldForSearch(text: string): string {
  let folded = foldDigits(text).normalize("NFC").toLowerCase();
  for (const [written, meant] of SAME_LETTERS) folded = folded.replace(written, meant);
  return folded.replace(VOWEL_MARKS, "").replace(GAPS, "");
}
