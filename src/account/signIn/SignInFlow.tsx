/*
 * Puts the whole sign-in together: heading, messages, the current step, the Google button, the
 * guest button and the footer. useSignIn supplies the flow and its state, and signInStepOf derives
 * from that state whether the player enters a contact, a code or a name. The step components call
 * the flow's functions, and the changed state selects the next step. No step number is stored
 * here.
 */
import type { ReactNode } from "react";
import { SessionStorageNotice } from "@/account/sessions/SessionStorageNotice";
import { useSessionToken } from "@/core/session/useSession";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { AuthFooter } from "./AuthFooter";
import { CodeStep } from "./CodeStep";
import { GoogleButton } from "./GoogleButton";
import { NameStep } from "./NameStep";
import "./signIn.css";
import type { SignInEvents } from "./signIn";
import { type SignInFields, signInStepOf } from "./signInForm";
import { TargetStep } from "./TargetStep";
import { useErrorText } from "./useErrorText";
import { useSignIn } from "./useSignIn";

export interface SignInFlowProps extends SignInEvents {
  /** Shows a button to continue without an account. */
  onContinueAsGuest?: () => void;
  /** Shown above the title. */
  headerContent?: ReactNode;
  presentation?: "page" | "sheet";
}

/** Sign-in and sign-up, with a code by SMS or e-mail, or with Google. */
export function SignInFlow({
  onContinueAsGuest,
  headerContent,
  presentation = "page",
  ...events
}: SignInFlowProps) {
  const { t } = useTranslation();
  // Hides the Google and guest buttons as soon as a session token exists, whatever the step.
  const signedIn = useSessionToken() !== null;
  // The props for display were taken out above, so events holds just the callbacks of
  // SignInEvents.
  const { flow, state, google } = useSignIn(events, presentation);
  const errorText = useErrorText(state.error);
  const step = signInStepOf(state);
  // Errors about the form as a whole appear above the step. Those about a phone number, address,
  // code or name are shown by the fields.
  const formError = errorText("form");

  // The status paragraph is rendered even when empty, because screen readers announce changes
  // reliably in a live region that already exists. While the Google popup is pending, the contact
  // and code steps are hidden, which leaves GoogleButton with its Cancel button as the thing to
  // act on.
  return (
    <div className="auth-flow" data-step={step}>
      {headerContent}
      <StepHeading step={step} presentation={presentation} />
      <SessionStorageNotice />
      <p role="status" className="sr-only">
        {google.busy ? t("auth.google.waiting") : progressText(state, t)}
      </p>
      {formError && (
        <p role="alert" className="auth-flow__error">
          {formError}
        </p>
      )}
      {step === "target" && !google.busy && (
        <TargetStep flow={flow} state={state} presentation={presentation} />
      )}
      {step === "code" && !google.busy && <CodeStep flow={flow} state={state} />}
      {step === "name" && <NameStep flow={flow} state={state} />}
      {!signedIn && (
        <GoogleButton google={google} onStart={() => flow.signInWithGoogle(google.start)} />
      )}
      {onContinueAsGuest && !signedIn && (
        <Button
          variant="ghost"
          block
          onClick={() => {
            // The same function as the link for changing the number or address in the code step.
            // It runs before the callback, since the parent may remove this form in response.
            flow.changeTarget();
            onContinueAsGuest();
          }}
        >
          {t("auth.guest.back")}
        </Button>
      )}
      {step === "target" && <AuthFooter presentation={presentation} />}
      {step === "code" && <AuthFooter presentation={presentation} helpOnly />}
    </div>
  );
}

/**
 * The keys are the step names that signInStepOf returns. A null subtitle leaves out the paragraph.
 */
const TITLES = {
  target: { title: "auth.title", subtitle: "auth.subtitle" },
  code: { title: "auth.form.codeTitle", subtitle: null },
  name: { title: "auth.identity.title", subtitle: "auth.identity.subtitle" },
};

interface StepHeadingProps {
  step: keyof typeof TITLES;
  presentation: "page" | "sheet";
}

function StepHeading({ step, presentation }: StepHeadingProps) {
  const { t } = useTranslation();
  const { title, subtitle } = TITLES[step];
  const inSheet = presentation === "sheet";
  // The page's title is its main heading; inside a sheet, the title ranks one level lower.
  const Heading = inSheet ? "h2" : "h1";
  // A sheet has its own title, and little space above the keyboard.
  const isSaid = inSheet && step === "target";
  // The contact step in a sheet keeps its heading for screen readers but hides it from view. The
  // other steps show theirs in a sheet as well.
  return (
    <header className={isSaid ? "sr-only" : "auth-flow__heading"}>
      {step === "name" && (
        <p className="auth-flow__eyebrow">
          <Icon name="success" size="sm" />
          {t("auth.username.eyebrow")}
        </p>
      )}
      <Heading className="auth-flow__title">{t(title)}</Heading>
      {subtitle && <p className="text-ds-sm text-ds-muted">{t(subtitle)}</p>}
    </header>
  );
}

/** Progress as text for screen readers. */
function progressText(state: SignInFields, t: (key: string) => string): string | null {
  // Has to come before the text for the step: switching accounts happens in the name step, which
  // would otherwise be announced as saving the name.
  if (state.switchingAccount) return t("auth.identity.switchingAccount");
  if (!state.busy) return null;
  const keys = {
    target: "auth.sending",
    code: "auth.verifying",
    name: "auth.identity.saving",
  };
  return t(keys[signInStepOf(state)]);
}
