/*
 * Stacks the short notices between the main suggestion and the row of games, each with its own
 * condition. Being offline replaces the notices about failed loading, parties and inviters with a
 * single line, because retrying those requests would be pointless without a connection.
 */
import { CatalogNotice } from "@/catalog/online/CatalogNotice";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { latePart } from "@/core/defer/latePart";
import { sessionToken } from "@/core/session/sessionToken";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { RetryState } from "@/ui/surfaces/RetryState";
import { InviterPrompt } from "./invite/InviterPrompt";
import { HomeNotice } from "./news/HomeNotice";
import { PartyNotice } from "./PartyNotice";
import type { Home } from "./useHome";
import { useScrollToWaitingMatch } from "./useScrollToWaitingMatch";

/**
 * The condition holds after a logout that left an outcome, or if the session's persistence is
 * anything but "stored".
 */
const SessionStorageNotice = latePart(
  withTexts(() => import("@/account/sessions/SessionStorageNotice"), "auth"),
  "SessionStorageNotice",
  () => sessionToken.logoutOutcome() !== null || sessionToken.persistence() !== "stored",
);

/** Notices above the games; usually none. */
export function HomeNews({ home }: { home: Home }) {
  const { t } = useTranslation();
  const { offline, signedIn, games, history, hero } = home;
  // Only an unfinished online match counts here; a game saved on this device passes false.
  useScrollToWaitingMatch(hero.kind === "table");
  return (
    <>
      <SessionStorageNotice />
      {offline && <OfflineLine hasGames={home.hero.kind !== "none"} />}
      <HomeNotice />
      {!offline && games.failed && <CatalogNotice {...games} />}
      {!offline && history.failed && !history.matches && (
        <RetryState message={t("landing.matchesFailed")} onRetry={history.reload} />
      )}
      {!offline && signedIn && <PartyNotice />}
      {!offline && <InviterPrompt />}
    </>
  );
}

/**
 * hasGames is false only if the hero is of kind "none", and then the text speaks of being offline
 * in general. The button is disabled during a check, so a second press can't start another one.
 */
function OfflineLine({ hasGames }: { hasGames: boolean }) {
  const { t } = useTranslation();
  const { probing, retry } = useConnectivity();
  return (
    <div className="ds-home-offline" role="status">
      <Icon name="offline" />
      <p>{t(hasGames ? "gamesPage.offlineNotice" : "offline.title")}</p>
      <IconButton
        icon="refresh"
        label={t(probing ? "offline.checking" : "offline.retry")}
        disabled={probing}
        onClick={retry}
      />
    </div>
  );
}
