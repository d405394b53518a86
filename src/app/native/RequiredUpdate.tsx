import { StoreUpdateActions } from "@/account/storeUpdate/StoreUpdateActions";
import type { NativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";

export interface RequiredUpdateProps {
  offer: Extract<NativeStoreOffer, { kind: "required" }>;
  onPlayOffline: () => void;
}

/** Shown if the version is too old for new online games. */
export function RequiredUpdate({ offer, onPlayOffline }: RequiredUpdateProps) {
  const { t } = useTranslation();
  const { channel, latestNative } = offer;
  return (
    <div className="flex w-full flex-col gap-ds-row">
      <StoreUpdateActions
        channel={channel}
        latestNative={latestNative}
        report={latestNative === null ? null : `${latestNative}.0.0`}
      />
      <Button variant="ghost" block icon={<Icon name="games" />} onClick={onPlayOffline}>
        {t("appUpdate.online.offline")}
      </Button>
    </div>
  );
}
