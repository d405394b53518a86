/*
 * Renders the first step of signing in, where the player chooses between phone and e-mail and asks
 * for a code. The flow holds the method and the typed contact, and ContactField shows the input
 * for them. A page and a sheet differ in how the method is changed and in their hints and labels.
 */
import { useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { ContactField } from "./ContactField";
import { StepButton, StepForm } from "./StepForm";
import type { SignIn } from "./signIn";
import type { SignInFields } from "./signInForm";

interface TargetStepProps {
  flow: SignIn;
  state: SignInFields;
  presentation: "page" | "sheet";
}

/** Asks for the phone number or e-mail address. */
export function TargetStep({ flow, state, presentation }: TargetStepProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const field = useRef<HTMLInputElement>(null);
  const { method, busy, resuming, resendIn, googleProof, refocus } = state;
  const inSheet = presentation === "sheet";
  const byPhone = method === "phone";
  // The label on a page names the chosen method; a sheet uses one label for both.
  const sendKey = inSheet
    ? "auth.sendCode"
    : byPhone
      ? "auth.method.sendPhone"
      : "auth.method.sendEmail";

  // Pages offer both methods side by side, while a sheet has a single link that switches to the
  // other one. Pressing that link doesn't take the focus from the input, so the on-screen keyboard
  // stays open. While resuming, the button looks busy but doesn't claim to be sending. With
  // resendIn at 42 it is disabled and counts down from 42, also for a newly typed contact.
  return (
    <StepForm onSubmit={flow.sendCode} field={field} refocus={refocus}>
      {googleProof && <p className="text-ds-sm text-ds-muted">{t("auth.google.emailProof")}</p>}
      {!inSheet && (
        <SegmentedControl
          tone="special"
          label={t("auth.method.label")}
          value={method}
          options={[
            { value: "phone", label: t("auth.method.phone") },
            { value: "email", label: t("auth.email.label") },
          ]}
          onChange={flow.chooseMethod}
        />
      )}
      <ContactField
        flow={flow}
        state={state}
        inputRef={field}
        hint={inSheet ? t(byPhone ? "auth.privacyShort" : "auth.email.hint") : undefined}
      />
      <StepButton busy={busy || resuming} disabled={resendIn > 0} onClick={flow.sendCode}>
        {busy
          ? t("auth.sending")
          : resendIn > 0
            ? t("auth.resendIn", { seconds: format(resendIn) })
            : t(sendKey)}
      </StepButton>
      {inSheet && (
        <button
          type="button"
          className="auth-flow__link"
          onMouseDown={(event) => event.preventDefault()}
          onClick={() => flow.chooseMethod(byPhone ? "email" : "phone")}
        >
          {t(byPhone ? "auth.method.selectEmail" : "auth.method.selectPhone")}
        </button>
      )}
    </StepForm>
  );
}
