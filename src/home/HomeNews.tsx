import { LibraryLine } from "@/catalog/library/LibraryLine";
import { CatalogNotice } from "@/catalog/online/CatalogNotice";
import { useConnectivity } from "@/core/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { RetryState } from "@/ui/surfaces/RetryState";
import { InviterPrompt } from "./invite/InviterPrompt";
import { HomeNotice } from "./news/HomeNotice";
import { PartyNotice } from "./PartyNotice";
import type { Home } from "./useHome";

/** What the player should know before looking for a game; most often nothing. */
export function HomeNews({ home }: { home: Home }) {
  const { t } = useTranslation();
  const { probing, retry } = useConnectivity();
  const { offline, signedIn, games, history } = home;
  return (
    <>
      {offline && (
        <LibraryLine
          role="status"
          action={t(probing ? "offline.checking" : "offline.retry")}
          onAction={retry}
          busy={probing}
        >
          {t("gamesPage.offlineNotice")}
        </LibraryLine>
      )}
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
