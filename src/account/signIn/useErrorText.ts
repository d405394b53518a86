import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { CODE_LENGTH } from "./oneTimeCode";
import type { SignInError } from "./signInError";

/** Returns a function that gives the error text for a part of the form. */
export function useErrorText(error: SignInError | null) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return (where: SignInError["where"]): string | undefined => {
    if (error?.where !== where) return undefined;
    return error.verbatim ? error.key : t(error.key, { length: format(CODE_LENGTH) });
  };
}
