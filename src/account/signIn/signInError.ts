import { isText } from "@/core/checks";
import { fieldsOf } from "@/core/reading";
import type { ApiResult } from "@/core/requests/request";
import { safeLocaleKey } from "@/i18n/texts";

export type SignInField = "phone" | "email" | "code" | "name";

export interface SignInError {
  /** The field it belongs to, or the form as a whole. */
  where: SignInField | "form";
  /** A text key, or the server's own words. */
  key: string;
  verbatim?: boolean;
}

/** What was asked of the server, and the field that is on the screen. */
interface Asked {
  verifying: boolean;
  field: "phone" | "email" | "code" | "form";
  /** What was typed to get the code; null: nothing. */
  typed: "phone" | "email" | null;
}

/** Keys that speak about one field. */
const PLACES: Record<string, SignInField> = {
  "auth.phone.invalid": "phone",
  "auth.email.invalid": "email",
  "auth.otp.invalid": "code",
};

/** The text key of why no code was sent, or why a code was not taken. */
export function refusalKeyOf({ status, data }: ApiResult, asked: Asked): string {
  if (status === 0) return "auth.network";
  const { error, message } = fieldsOf(data);
  return safeLocaleKey(error, safeLocaleKey(message, fallbackKey(status, asked)));
}

/** The same as it is shown: in the server's own words where it has some. */
export function signInErrorOf(result: ApiResult, asked: Asked): SignInError {
  const { data } = result;
  const { field, typed, verifying } = asked;
  const words = fieldError(data, field) ?? (verifying ? null : fieldError(data, typed ?? "google"));
  if (words) return { where: field, key: words, verbatim: true };
  const key = refusalKeyOf(result, asked);
  // A field that is not on the screen could not show it.
  const isHere = key === "auth.otp.throttled" || PLACES[key] === field;
  return { where: isHere ? field : "form", key };
}

/** Why a name was not taken. */
export function nameErrorOf({ status, data }: ApiResult): SignInError {
  // A server in trouble has nothing to say against the name.
  if (status === 0 || status >= 500) return { where: "form", key: "auth.network" };
  const words = fieldError(data, "name");
  if (words) return { where: "name", key: words, verbatim: true };
  const { message, error } = fieldsOf(data);
  return { where: "name", key: safeLocaleKey(message ?? error, "auth.identity.nameInvalid") };
}

/** The server's own words about a field, or null. */
function fieldError(data: unknown, field: string): string | null {
  const errors = fieldsOf(fieldsOf(data).errors);
  const [first] = [errors[field]].flat();
  return isText(first) && first ? first : null;
}

function fallbackKey(status: number, { verifying, typed }: Asked): string {
  if (status === 429) return "auth.otp.throttled";
  if (status === 422 && verifying) return "auth.otp.invalid";
  if (status === 422 && typed) return `auth.${typed}.invalid`;
  return verifying ? "auth.code.unavailable" : "auth.otp.unavailable";
}
