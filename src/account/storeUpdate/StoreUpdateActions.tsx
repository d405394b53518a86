import { useEffect, useState } from "react";
import { onBecomeVisible } from "@/core/appActivity";
import type { DistributionChannel } from "@/core/native/distributionChannel";
import { runStoreOfferCheck } from "@/core/update/nativeStoreOffer";
import { reportNativeUpdate } from "@/core/update/reportNativeUpdate";
import { useTranslation } from "@/i18n/useTranslation";
import { Button, type ButtonProps } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { openStore, STORE_WAYS } from "./openStore";

interface StoreUpdateActionsProps {
  /** The store from which the application was installed. */
  channel: DistributionChannel;
  latestNative: number | null;
  /** The version to report when the store is opened; null for no report. */
  report: string | null;
  size?: ButtonProps["size"];
}

/** Buttons that open the new version in the store, with instructions. */
export function StoreUpdateActions({
  channel,
  latestNative,
  report,
  size = "lg",
}: StoreUpdateActionsProps) {
  const { t } = useTranslation();
  const [opened, setOpened] = useState(false);
  // After returning, the new version may be installed or no longer needed.
  useEffect(() => (opened ? onBecomeVisible(runStoreOfferCheck) : undefined), [opened]);

  const { update, alternative } = STORE_WAYS[channel];
  const open = () => {
    reportNativeUpdate(channel, "store_opened", report);
    openStore(update(latestNative));
    setOpened(true);
  };
  return (
    <div className="flex w-full flex-col gap-ds-row">
      <Button block size={size} icon={<Icon name="download" />} onClick={open}>
        {t("appUpdate.action", { store: t(`appUpdate.store.${channel}`) })}
      </Button>
      {opened && (
        <>
          <p role="status" className="text-center text-ds-sm text-ds-muted">
            {t("appUpdate.afterStore")}
          </p>
          <Button variant="ghost" block onClick={() => openStore(alternative(latestNative))}>
            {t(`appUpdate.alternative.${channel}`)}
          </Button>
        </>
      )}
    </div>
  );
}
