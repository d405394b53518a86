import { useCallback } from "react";
import { paths } from "@/catalog/paths";
import { sessionToken } from "@/core/session/sessionToken";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";

/** Returns a function that opens a player's profile, with "report" to report them there. */
export function useOpenPlayerProfile(intent?: "report"): (publicId: string) => void {
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  return useCallback(
    (publicId) => {
      const profile = paths.playerProfile(publicId);
      if (intent !== "report") return navigate(profile);
      const report = `${profile}?action=report`;
      if (sessionToken.get() === null) signIn(report, { reason: "social" });
      else navigate(report);
    },
    [navigate, signIn, intent],
  );
}
