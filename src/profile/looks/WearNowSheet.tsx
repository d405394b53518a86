import { useState } from "react";
import type { LookPrize } from "@/account/economy/shopRecords";
import { useLookChange } from "@/account/economy/useLookChange";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Sheet } from "@/ui/overlays/Sheet";
import { LookPreview } from "./LookPreview";
import { useEnded, useEndText } from "./useEnd";

interface WearNowSheetProps {
  /** The sheet is open while this is set. */
  prize: LookPrize | null;
  onClose: () => void;
}

/** Shows an item that was just won or bought, with a button to wear it. */
export function WearNowSheet({ prize, onClose }: WearNowSheetProps) {
  // Keeps the content during the exit animation.
  const [last, setLast] = useState(prize);
  if (prize && prize !== last) setLast(prize);
  return last && <PrizeSheet prize={last} open={prize !== null} onClose={onClose} />;
}

interface PrizeSheetProps {
  prize: LookPrize;
  open: boolean;
  onClose: () => void;
}

function PrizeSheet({ prize, open, onClose }: PrizeSheetProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const endText = useEndText();
  const { busy, change } = useLookChange({ dressed: onClose });
  const { slug, name, details, until = null } = prize;
  const ended = useEnded(until);

  const state = () => {
    if (ended) return t("economy.inventory.expired");
    return until
      ? t("economy.store.borrowed", { until: endText(until) })
      : t("economy.store.bought");
  };

  return (
    <Sheet
      open={open}
      title={name}
      onClose={onClose}
      footer={
        <>
          <Button variant="neutral" onClick={onClose}>
            {t("common.close")}
          </Button>
          <Button
            variant="reward"
            busy={busy}
            disabled={ended || offline}
            onClick={() => change(prize, false)}
          >
            {t("economy.store.wearNow")}
          </Button>
        </>
      }
    >
      <LookPreview slugs={[slug]} celebrate />
      <div className="text-center">
        {details && <p className="font-extrabold">{details}</p>}
        <p className="text-ds-muted text-ds-sm">{state()}</p>
        {offline && (
          <p role="status" className="text-ds-sm">
            {t("economy.inventory.offline")}
          </p>
        )}
      </div>
    </Sheet>
  );
}
