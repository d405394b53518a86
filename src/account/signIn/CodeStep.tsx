/*
 * Renders the step in which the player types a one-time code, both for signing in and for adding a
 * sign-in method. The code's state decides the main action: a valid code is verified, while an
 * expired one is replaced by sending another. The typed code, the delay and the errors live in the
 * flow's state, and this component just calls the flow's functions.
 */
import { useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { CodeField } from "@/ui/controls/CodeField";
import { CODE_LENGTH } from "./oneTimeCode";
import { groupPhone } from "./phoneNumber";
import { StepButton, StepForm } from "./StepForm";
import type { SignIn } from "./signIn";
import type { SignInFields } from "./signInForm";
import { useErrorText } from "./useErrorText";

interface CodeStepProps {
  /**
   * Limited to these four functions so that the sign-in flow and the flow for adding a method both
   * fit.
   */
  flow: Pick<SignIn, "sendCode" | "verifyCode" | "typeCode" | "changeTarget">;
  state: SignInFields;
  /** Where the code was sent, if it isn't the typed number or address. */
  sentTo?: string;
  confirmLabel?: string;
  /** Label of the back button, if there is no other number or address to enter. */
  changeLabel?: string;
  hint?: string;
  /** Disables Back until the answer arrives, because it can change the account. */
  waitsForAnswer?: boolean;
}

export function CodeStep({
  flow,
  state,
  sentTo,
  confirmLabel,
  changeLabel,
  hint,
  waitsForAnswer = false,
}: CodeStepProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const field = useRef<HTMLInputElement>(null);
  const errorText = useErrorText(state.error);
  const { method, target, devCode, code, busy, expired, resendIn, refocus } = state;
  const byPhone = method === "phone";
  // With resendIn at 30, this is the countdown text with a formatted 30; at 0, it is the plain
  // label. Both the expired and the normal layout use it.
  const resendText =
    resendIn > 0 ? t("auth.resendIn", { seconds: format(resendIn) }) : t("auth.resend");

  // Enter has to do the same as the main button, so both switch from verifyCode to sendCode when
  // the code expires. The destination is set left to right, because a phone number would otherwise
  // be reordered inside Persian text. If sentTo is given, it is shown as it is; a typed phone
  // number is grouped first. A second button for resending appears only while the code is valid,
  // since the main button does that job afterwards.
  return (
    <StepForm onSubmit={expired ? flow.sendCode : flow.verifyCode} field={field} refocus={refocus}>
      <div className="auth-flow__sent-to">
        <p className="text-ds-sm text-ds-muted">
          {t("auth.code.sentTo")}{" "}
          <bdi dir="ltr" className="font-bold text-ds-text">
            {sentTo ?? (byPhone ? groupPhone(target ?? "") : target)}
          </bdi>
        </p>
        <button
          type="button"
          className="auth-flow__link"
          disabled={waitsForAnswer && busy}
          onClick={flow.changeTarget}
        >
          {changeLabel ?? t(byPhone ? "auth.changeNumber" : "auth.changeEmail")}
        </button>
      </div>
      {devCode && (
        <p className="auth-flow__dev-code">
          {t("auth.devCode")}: <code>{devCode}</code>
        </p>
      )}
      <CodeField
        length={CODE_LENGTH}
        inputRef={field}
        label={t("auth.code.label")}
        hint={hint}
        value={code}
        onChange={flow.typeCode}
        error={errorText("code") ?? (expired && t("auth.code.expired"))}
      />
      {expired ? (
        <StepButton busy={busy} disabled={resendIn > 0} onClick={flow.sendCode}>
          {resendIn > 0 ? resendText : t("auth.code.sendNew")}
        </StepButton>
      ) : (
        <>
          <StepButton busy={busy} onClick={flow.verifyCode}>
            {busy ? t("auth.verifying") : (confirmLabel ?? t("auth.verify"))}
          </StepButton>
          <Button
            variant="ghost"
            block
            disabled={busy || resendIn > 0}
            onMouseDown={(event) => event.preventDefault()}
            onClick={flow.sendCode}
          >
            {resendText}
          </Button>
        </>
      )}
    </StepForm>
  );
}
