import { isRecord } from "./isRecord";

/**
 * Marks that turn the order of a text and of whatever stands behind it, through any element that should
 * keep it apart, and separators that end a line where none should end. Marks that only stand for one letter
 * of a direction reach no further than other letters, and are needed in mixed sentences.
 */
const TURNING = /[\u202a-\u202e\u2066-\u2069]/g;
const SEPARATORS = /(?![\n\r\t])[\p{Cc}\p{Zl}\p{Zp}]/gu;

/** Accents stack without end, and would cover the lines above. Invisible letters between them count along. */
const STACKED =
  /((?:[\p{Mn}\p{Me}]\p{Default_Ignorable_Code_Point}*){4})[\p{Mn}\p{Me}\p{Default_Ignorable_Code_Point}]+/gu;

/** What somebody wrote, so that it cannot disturb the texts around it. */
export function safeText(text: string): string {
  return text.replace(TURNING, "").replace(SEPARATORS, " ").replace(STACKED, "$1");
}

/** Makes all texts of an answer safe, in place: whatever comes from a server passes here. */
export function withSafeTexts<Data>(data: Data): Data {
  if (typeof data === "string") return safeText(data) as Data;
  if (Array.isArray(data)) {
    for (const [index, item] of data.entries()) data[index] = withSafeTexts(item);
  } else if (isRecord(data)) {
    for (const key in data) data[key as keyof Data & string] = withSafeTexts(data[key]) as never;
  }
  return data;
}

const VISIBLE = /[^\s\u2800\ufffc\p{Cc}\p{Cf}\p{Cs}\p{M}\p{Default_Ignorable_Code_Point}]/u;

/** A name as it was typed, trimmed; empty when nothing of it can be seen. */
export function readName(typed: string): string {
  const name = safeText(typed).trim();
  return VISIBLE.test(name) ? name : "";
}
