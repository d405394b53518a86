/*
 * Renders the button that starts signing in with Google, its error, and a way to cancel while the
 * popup is pending. The state comes from the google object of the caller, who also decides what a
 * press does.
 */
import type { useGoogleSignIn } from "@/account/sessions/useGoogleSignIn";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import googleMark from "./google-signin.svg";

interface GoogleButtonProps {
  google: ReturnType<typeof useGoogleSignIn>;
  onStart: () => void;
}

/** Renders nothing if the server doesn't offer Google. */
export function GoogleButton({ google, onStart }: GoogleButtonProps) {
  const { t } = useTranslation();
  const { provider, busy, error, cancel } = google;
  // A failed provider keeps the button, so the player can still press it. While busy, the button
  // stays whatever the provider's state is, because Cancel would otherwise vanish with it.
  if (provider !== "available" && provider !== "failed" && !busy) return null;
  return (
    <div className="auth-flow__google">
      {error && (
        <p role="alert" className="auth-flow__error">
          {t(error)}
        </p>
      )}
      <Button
        variant="neutral"
        block
        busy={busy}
        icon={<img src={googleMark} width={28} height={28} alt="" />}
        onClick={onStart}
      >
        {t(busy ? "auth.google.waiting" : "auth.google.continue")}
      </Button>
      {busy && (
        <Button variant="ghost" block onClick={cancel}>
          {t("auth.google.cancel")}
        </Button>
      )}
    </div>
  );
}
