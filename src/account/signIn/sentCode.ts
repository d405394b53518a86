import { type Checked, fields, isNumber, isText, nullOr, oneOf } from "@/core/checks";
import { readStoredJson, type TextStore } from "@/core/storage";

export const SENT_KEY = "tarnivo.sign-in-code.v1";

const isSentCode = fields({
  method: oneOf("phone", "email"),
  target: isText,
  phone: isText,
  email: isText,
  devCode: nullOr(isText),
  resendAt: isNumber,
  expiresAt: isNumber,
});

/** Returns the destination of a code that was requested in this tab and is still valid. */
export function readSentCode(tab: TextStore, now: number): Checked<typeof isSentCode> | null {
  const sent = readStoredJson<unknown>(SENT_KEY, null, tab);
  return isSentCode(sent) && sent.expiresAt > now ? sent : null;
}
