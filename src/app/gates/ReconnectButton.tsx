/*
 * A single retry button that notes the attempt in the journey before it starts the check;
 * `probing` comes from the shared connectivity context, so it's also busy during a check that was
 * started elsewhere.
 */
import { lateJourney } from "@/analytics/lateJourney";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";

/** Looks at once whether the server can be reached again. */
export function ReconnectButton() {
  const { t } = useTranslation();
  const { probing, retry } = useConnectivity();
  const reconnect = () => {
    lateJourney.use((journey) => journey.retry("connection"));
    retry();
  };
  return (
    <Button size="lg" busy={probing} onClick={reconnect}>
      {t(probing ? "offline.checking" : "offline.retry")}
    </Button>
  );
}
