import { isText } from "@/core/checks";
import { fieldsOf } from "@/core/reading";
import type { ApiResult } from "@/core/requests/request";
import { safeLocaleKey } from "@/i18n/texts";

export type SignInField = "phone" | "email" | "code" | "name";

export interface SignInError {
  /** The field that the error belongs to, or the whole form. */
  where: SignInField | "form";
  /** A text key, or the server's text if `verbatim` is set. */
  key: string;
  verbatim?: boolean;
}

/** The request, and the visible field. */
interface RequestContext {
  verifying: boolean;
  field: "phone" | "email" | "code" | "form";
  /** What was entered to get the code; null if nothing. */
  typed: "phone" | "email" | null;
}

/** Text keys that belong to one field. */
const PLACES: Record<string, SignInField> = {
  "auth.phone.invalid": "phone",
  "auth.email.invalid": "email",
  "auth.otp.invalid": "code",
};

/** Returns the text key for a failed request. */
export function refusalKeyOf({ status, data }: ApiResult, context: RequestContext): string {
  if (status === 0) return "auth.network";
  const { error, message } = fieldsOf(data);
  return safeLocaleKey(error, safeLocaleKey(message, fallbackKey(status, context)));
}

/** The same for display; uses the server's text if there is one. */
export function signInErrorOf(result: ApiResult, context: RequestContext): SignInError {
  const { data } = result;
  const { field, typed, verifying } = context;
  const words = fieldError(data, field) ?? (verifying ? null : fieldError(data, typed ?? "google"));
  if (words) return { where: field, key: words, verbatim: true };
  const key = refusalKeyOf(result, context);
  // Errors of a field that isn't visible are shown for the whole form.
  const isHere = key === "auth.otp.throttled" || PLACES[key] === field;
  return { where: isHere ? field : "form", key };
}

export function nameErrorOf({ status, data }: ApiResult): SignInError {
  // A server error says nothing about the name.
  if (status === 0 || status >= 500) return { where: "form", key: "auth.network" };
  const words = fieldError(data, "name");
  if (words) return { where: "name", key: words, verbatim: true };
  const { message, error } = fieldsOf(data);
  return { where: "name", key: safeLocaleKey(message ?? error, "auth.identity.nameInvalid") };
}

/** Returns the server's message for a field, or null. */
function fieldError(data: unknown, field: string): string | null {
  const errors = fieldsOf(fieldsOf(data).errors);
  const [first] = [errors[field]].flat();
  return isText(first) && first ? first : null;
}

function fallbackKey(status: number, { verifying, typed }: RequestContext): string {
  if (status === 429) return "auth.otp.throttled";
  if (status === 422 && verifying) return "auth.otp.invalid";
  if (status === 422 && typed) return `auth.${typed}.invalid`;
  return verifying ? "auth.code.unavailable" : "auth.otp.unavailable";
}
