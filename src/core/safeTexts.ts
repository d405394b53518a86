import { isRecord } from "./isRecord";

/**
 * Characters that change the direction of the text after them, even outside their element, and line
 * separators. Plain direction marks are kept: they affect only their neighbours, and mixed
 * sentences need them.
 */
const TURNING = /[\u202a-\u202e\u2066-\u2069]/g;
const SEPARATORS = /(?![\n\r\t])[\p{Cc}\p{Zl}\p{Zp}]/gu;

/**
 * More than four combining marks on a letter, which would cover the lines above. Invisible
 * characters between them are included.
 */
const STACKED =
  /((?:[\p{Mn}\p{Me}]\p{Default_Ignorable_Code_Point}*){4})[\p{Mn}\p{Me}\p{Default_Ignorable_Code_Point}]+/gu;

/** Makes text written by other people safe to show: it can't affect the text around it. */
export function safeText(text: string): string {
  return text.replace(TURNING, "").replace(SEPARATORS, " ").replace(STACKED, "$1");
}

/** Makes all texts of a server's response safe. Changes the data in place. */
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

/** Trims a typed name. Returns an empty text if it has no visible character. */
export function readName(typed: string): string {
  const name = safeText(typed).trim();
  return VISIBLE.test(name) ? name : "";
}
