import { useEffect, useMemo } from "react";
import { platformKind, shellPlugin } from "@/core/native/nativeShell";
import { useSessionToken } from "@/core/session/useSession";
import { useLanguage } from "@/i18n/useFormats";
import { type AuthJourney, createAuthJourney } from "./authJourney";

/** The attempt that this screen stands for; a change of language begins another. */
export function useAuthJourney(context: "page" | "sheet"): AuthJourney {
  const signedOut = useSessionToken() === null;
  const locale = useLanguage();
  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever signs out begins anew.
  const journey = useMemo(() => {
    const surface = platformKind();
    const isWeb = surface === "web" || surface === "pwa";
    const capability = isWeb || shellPlugin("Browser") ? "google" : "otp";
    return createAuthJourney({ surface, locale, context, capability });
  }, [signedOut, locale, context]);
  useEffect(() => (signedOut ? journey.attach() : undefined), [signedOut, journey]);
  return journey;
}
