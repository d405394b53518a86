/*
 * Renders the card in which a player adds a phone number, an e-mail address or Google as a sign-in
 * method. While state.target is null, ContactStep asks for the contact or explains the Google
 * step; otherwise CodeStep takes a code. With a challenge in adding, that code went to a contact
 * the account already has; without one, it went to the new contact. Once adding.proof exists, the
 * Google way needs no further code and opens the popup through onLink.
 */
import "./signIn.css";
import { useEffect, useRef } from "react";
import type { useGoogleSignIn } from "@/account/sessions/useGoogleSignIn";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Card } from "@/ui/surfaces/Card";
import type { AddingState, AddSignInWay } from "./addSignInWay";
import { CodeStep } from "./CodeStep";
import { ContactField } from "./ContactField";
import { StepButton, StepForm } from "./StepForm";
import type { SignInFields } from "./signInForm";
import { useErrorText } from "./useErrorText";

interface AddSignInWayFormProps {
  flow: AddSignInWay;
  state: SignInFields;
  adding: AddingState;
  google: ReturnType<typeof useGoogleSignIn>;
  /** Opens the Google popup after the player has proved who they are. */
  onLink: () => void;
}

/** The current step of adding a sign-in method. */
export function AddSignInWayForm({ flow, state, adding, google, onLink }: AddSignInWayFormProps) {
  const { t } = useTranslation();
  const errorText = useErrorText(state.error);
  const { way, challenge } = adding;
  // The flow's own form error wins over one from the Google popup, so a single message is on
  // display at a time. Errors that belong to a field are shown by that field instead.
  const problem = errorText("form") ?? (google.error && t(google.error));
  const byGoogle = way === "google";
  const alert = useRef<HTMLParagraphElement>(null);
  // Depends on the text of the message, so renders with the same problem don't scroll again. With
  // "nearest", the page stays where it is if the message is already in view.
  useEffect(() => {
    // The pressed button can be far below the message.
    if (problem) alert.current?.scrollIntoView({ block: "nearest" });
  }, [problem]);
  return (
    <Card pad="lg" className="auth-flow">
      {problem && (
        <p ref={alert} role="alert" className="auth-flow__error">
          {problem}
        </p>
      )}
      {state.target === null ? (
        <ContactStep {...{ flow, state, adding, google, onLink }} />
      ) : (
        <>
          <p className="text-ds-muted text-ds-sm">
            {t(
              byGoogle
                ? "auth.google.existingStep"
                : challenge
                  ? "auth.proof.existingStep"
                  : "auth.proof.newStep",
            )}
          </p>
          <CodeStep
            flow={flow}
            state={state}
            sentTo={challenge?.destination}
            hint={t("auth.code.hint")}
            waitsForAnswer
            changeLabel={byGoogle ? t("common.cancel") : undefined}
            confirmLabel={t(
              byGoogle
                ? "auth.google.confirmProof"
                : challenge
                  ? "auth.proof.confirm"
                  : "settings.credentials.confirm",
            )}
          />
          <p className="text-center text-ds-muted text-ds-sm">
            {t(
              (challenge?.channel ?? state.method) === "phone"
                ? "auth.code.smsHelp"
                : "auth.code.emailHelp",
            )}
          </p>
        </>
      )}
      <Button variant="ghost" block disabled={state.busy} onClick={flow.close}>
        {t("common.cancel")}
      </Button>
    </Card>
  );
}

/** Asks for the new number or address. For Google, there is no input. */
function ContactStep({ flow, state, adding, google, onLink }: AddSignInWayFormProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const field = useRef<HTMLInputElement>(null);
  const explanation = useRef<HTMLParagraphElement>(null);
  const { busy, resendIn, refocus, method, email } = state;
  const byGoogle = adding.way === "google";
  // True when the next press opens the Google popup. Before there is a proof, the Google way also
  // goes through sendCode, just like a phone number or address.
  const links = byGoogle && adding.proof !== null;
  const submit = links ? onLink : flow.sendCode;
  // For example, adding an e-mail address shows "auth.proof.begin" while proof is null and
  // "settings.credentials.send" afterwards.
  const label = !adding.proof
    ? "auth.proof.begin"
    : byGoogle
      ? "auth.google.link"
      : "settings.credentials.send";
  // StepForm focuses whatever field points to. The Google way has no input, so its paragraph takes
  // the focus, which tabIndex -1 makes possible. The resend delay blocks the button just when it
  // would send a code, not when it links Google.
  return (
    <StepForm onSubmit={submit} field={byGoogle ? explanation : field} refocus={refocus}>
      {byGoogle ? (
        <p ref={explanation} tabIndex={-1} className="text-ds-sm outline-none">
          {t(links ? "auth.google.chooseHint" : "auth.google.proofHint", { email })}
        </p>
      ) : (
        <ContactField
          flow={flow}
          state={state}
          inputRef={field}
          hint={t(method === "phone" ? "auth.phone.hint" : "auth.email.hint")}
        />
      )}
      <StepButton busy={busy || google.busy} disabled={!links && resendIn > 0} onClick={submit}>
        {busy
          ? t("auth.sending")
          : resendIn > 0 && !links
            ? t("auth.resendIn", { seconds: format(resendIn) })
            : t(label)}
      </StepButton>
    </StepForm>
  );
}
