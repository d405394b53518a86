/*
 * Renders a status line for a problem with storing the session or for the way it ended, and
 * nothing otherwise. Storage problems come first, so they hide a logout outcome.
 */
import { sessionToken } from "@/core/session/sessionToken";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";

/** Shown if the session can't be stored, or why it has ended. */
export function SessionStorageNotice() {
  const { t } = useTranslation();
  // Called for its subscription only: a change of the store renders the notice again, and both
  // getters below are read afresh.
  useStore(sessionToken);
  const key = noticeKeyOf(sessionToken.persistence(), sessionToken.logoutOutcome());
  return (
    key && (
      <p role="status" className="text-ds-sm text-ds-muted">
        {t(key)}
      </p>
    )
  );
}

function noticeKeyOf(
  persistence: ReturnType<typeof sessionToken.persistence>,
  outcome: ReturnType<typeof sessionToken.logoutOutcome>,
): string | null {
  if (persistence === "clear-failed") return "auth.storage.clearFailed";
  if (persistence === "memory") return "auth.storage.memory";
  if (outcome === "local") return "auth.storage.localLogout";
  return outcome === "ended" ? "auth.storage.sessionEnded" : null;
}
