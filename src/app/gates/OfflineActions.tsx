/*
 * Offers two ways out of an offline screen: the first notes the retry in the journey and starts a
 * new connection check, the second opens the path that the caller gave. While a check runs,
 * `probing` makes the first button busy and changes its text.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppHistory } from "@/navigation/router";
import { Button } from "@/ui/buttons/Button";

/** Buttons to retry and to play offline; `games` is the path of the offline games. */
export function OfflineActions({ games }: { games: string }) {
  const { t } = useTranslation();
  const { probing, retry } = useConnectivity();
  // Used with `replace`, so that going back doesn't return to the offline location.
  const history = useAppHistory();
  const reconnect = () => {
    lateJourney.use((journey) => journey.retry("connection"));
    retry();
  };
  return (
    <div className="flex flex-wrap justify-center gap-ds-row">
      <Button size="lg" busy={probing} onClick={reconnect}>
        {t(probing ? "offline.checking" : "offline.retry")}
      </Button>
      <Button size="lg" variant="neutral" onClick={() => history.replace(games)}>
        {t("offline.playHere")}
      </Button>
    </div>
  );
}
