import { useTranslation } from "@/i18n/useTranslation";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { ReconnectButton } from "./ReconnectButton";

/** An account that was not finished cannot be opened without a connection. */
export function OfflineAccount() {
  const { t } = useTranslation();
  return (
    <LayerGate
      icon="lock"
      title={t("auth.offline.title")}
      description={t("auth.offline.body")}
      action={<ReconnectButton />}
    />
  );
}
