/*
 * Sends the result of the Google sign-in to the app's other windows over a broadcast channel, then
 * offers to close this window or to sign in here. The sending happens in an effect after the first
 * render, without a press by the player.
 */
import { useEffect } from "react";
import { GOOGLE_RETURN_CHANNEL, type GoogleReturn } from "@/account/sessions/googleReturn";
import { useTranslation } from "@/i18n/useTranslation";
import { ToneButton } from "@/ui/buttons/ToneButton";
import { Logo } from "@/ui/surfaces/Logo";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { PlayerPanel } from "@/ui/surfaces/PlayerPanel";
import { AuthFooter } from "./AuthFooter";
import "./signIn.css";

/** Shown in the popup after Google: passes the result to the page that opened it. */
export default function GoogleReturnPage({ proof }: { proof: GoogleReturn }) {
  const { t } = useTranslation();
  useEffect(() => {
    // Without this check, the constructor would throw in a browser that lacks BroadcastChannel.
    // The page then sends nothing, but its buttons still work.
    if (typeof BroadcastChannel !== "function") return;
    const channel = new BroadcastChannel(GOOGLE_RETURN_CHANNEL);
    channel.postMessage(proof);
    // Frees the channel when the page goes away or the proof changes. A message already posted is
    // still delivered after closing. A new proof object opens another channel and is sent too, so
    // callers should pass a stable one.
    return () => channel.close();
  }, [proof]);

  return (
    <PlayerPage pattern="profile" className="auth-page">
      <PlayerPanel className="auth-flow text-center">
        <Logo label={t("app.name")} sizes="132px" className="auth-flow__logo" />
        <h1 className="text-ds-xl font-extrabold">{t("auth.google.returnTitle")}</h1>
        <p role="status" className="text-ds-sm text-ds-muted">
          {t("auth.google.returnBody")}
        </p>
        <ToneButton block onClick={() => window.close()}>
          {t("auth.google.closeWindow")}
        </ToneButton>
        <ToneButton tone="ghost" block onClick={() => location.assign("/login")}>
          {t("auth.google.signInHere")}
        </ToneButton>
        <AuthFooter />
      </PlayerPanel>
    </PlayerPage>
  );
}
