import { useEffect, useMemo } from "react";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import { useSessionToken } from "@/core/session/useSession";
import { useLanguage } from "@/i18n/useFormats";
import { type AuthJourney, createAuthJourney } from "./authJourney";

/** Statistics for this screen; a change of language starts a new attempt. */
export function useAuthJourney(context: "page" | "sheet"): AuthJourney {
  const signedOut = useSessionToken() === null;
  const locale = useLanguage();
  // biome-ignore lint/correctness/useExhaustiveDependencies: signing out starts a new attempt.
  const journey = useMemo(() => {
    const surface = platformKind();
    const isWeb = surface === "web" || surface === "pwa";
    const capability = isWeb || shellPlugin("Browser") ? "google" : "otp";
    return createAuthJourney({ surface, locale, context, capability });
  }, [signedOut, locale, context]);
  useEffect(() => (signedOut ? journey.attach() : undefined), [signedOut, journey]);
  return journey;
}
