import { useConnectivity } from "@/core/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";

/** Looks at once whether the server can be reached again. */
export function ReconnectButton() {
  const { t } = useTranslation();
  const { probing, retry } = useConnectivity();
  return (
    <Button size="lg" busy={probing} onClick={retry}>
      {t(probing ? "offline.checking" : "offline.retry")}
    </Button>
  );
}
