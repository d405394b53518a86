/*
 * Fills a lock layer with texts and the two offline buttons, of which the second leads to the solo
 * games instead of home.
 */
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { OfflineActions } from "./OfflineActions";

/** Shown if sign-up wasn't finished, which requires a connection. */
export function OfflineAccount() {
  const { t } = useTranslation();
  return (
    <LayerGate
      icon="lock"
      title={t("auth.offline.title")}
      description={t("auth.offline.body")}
      action={<OfflineActions games={paths.solo} />}
    />
  );
}
