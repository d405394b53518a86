/*
 * Renders the one input that fits the chosen method, and connects it to the matching value, typing
 * function and error of the flow. The steps that ask for a contact share it, and pass in the ref
 * through which StepForm focuses the input.
 */
import type { ReactNode, RefObject } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { TextField } from "@/ui/controls/TextField";
import { PhoneField } from "./PhoneField";
import type { SignIn } from "./signIn";
import type { SignInFields } from "./signInForm";
import { useErrorText } from "./useErrorText";

interface ContactFieldProps {
  flow: Pick<SignIn, "typePhone" | "typeEmail">;
  state: Pick<SignInFields, "method" | "phone" | "email" | "error">;
  /**
   * Owned by the parent step. PhoneField also reads and moves the caret through it.
   */
  inputRef: RefObject<HTMLInputElement | null>;
  hint?: ReactNode;
}

const EMAIL_MAX_LENGTH = 255;

/** Input for the phone number or e-mail address. */
export function ContactField({ flow, state, inputRef, hint }: ContactFieldProps) {
  const { t } = useTranslation();
  const errorText = useErrorText(state.error);
  // PhoneField receives bare digits and does the grouping itself, so the flow's state stays free
  // of spaces for display.
  if (state.method === "phone") {
    return (
      <PhoneField
        inputRef={inputRef}
        digits={state.phone}
        onChange={flow.typePhone}
        hint={hint}
        error={errorText("phone")}
      />
    );
  }
  return (
    <TextField
      type="email"
      inputMode="email"
      name="email"
      autoComplete="email"
      autoCapitalize="none"
      spellCheck={false}
      dir="ltr"
      inputRef={inputRef}
      label={t("auth.email.label")}
      placeholder="sara@example.com"
      maxLength={EMAIL_MAX_LENGTH}
      value={state.email}
      onChange={flow.typeEmail}
      hint={hint}
      error={errorText("email")}
    />
  );
}
