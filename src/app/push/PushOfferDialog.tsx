/*
 * Offers push messages on this device, the account's reminder setting, or both. The props and the
 * reminder setting together choose the texts and buttons, through titleKey and descriptionKey.
 * Accepting first goes through push and only then saves the setting, while an offer with nothing
 * left to ask dismisses itself and renders nothing.
 */
import { useEffect, useState } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { sessionToken } from "@/core/session/sessionToken";
import { useTranslation } from "@/i18n/useTranslation";
import { push } from "@/push/push";
import { Button } from "@/ui/buttons/Button";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { useToast } from "@/ui/toasts/useToast";

interface PushOfferDialogProps {
  bearer: string;
  /** This device already gets messages, so only reminders are offered. */
  deviceReady: boolean;
  savedGame: boolean;
}

/** Offers push messages and game reminders. */
export function PushOfferDialog({ bearer, deviceReady, savedGame }: PushOfferDialogProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const { serverValues, update } = useSettings();
  const [busy, setBusy] = useState(false);
  const reminders = serverValues?.notifications?.reminders;
  // Only an explicit false counts as off. While the setting is undefined, the dialog doesn't offer
  // to turn reminders on.
  const remindersOff = reminders === false;
  // Without busy, the dialog would vanish during accept as soon as the device is ready and
  // reminders are no longer off.
  const isPointless = deviceReady && !remindersOff && !busy;
  // Dismissing is a side effect, so it can't happen during rendering. The hook stands above the
  // early return because React needs the same hooks on every render.
  useEffect(() => {
    if (isPointless) push.dismissOffer(false);
  }, [isPointless]);
  if (isPointless) return null;

  async function accept(withReminders: boolean): Promise<void> {
    setBusy(true);
    const isAccepted = await push.acceptOffer();
    // The player may sign out or switch accounts during the wait. Comparing the token with bearer
    // keeps the reminder setting from being written to a different account.
    if (!isAccepted || !withReminders || sessionToken.get() !== bearer) return;
    const isSaved = await update({ notifications: { reminders: true } });
    // Checked again after the second wait, so that another session doesn't see a failure message
    // about this one.
    if (isSaved || sessionToken.get() !== bearer) return;
    pushToast({
      icon: "bell",
      messageKey: "settings.devicePush.reminderSaveFailed",
      tone: "danger",
    });
  }

  const text = (key: string) => t(`settings.devicePush.${key}`);
  return (
    <ConfirmModal
      open
      tone="primary"
      title={text(titleKey({ deviceReady, savedGame, reminders }))}
      description={text(descriptionKey({ deviceReady, reminders }))}
      confirmLabel={text(
        deviceReady ? "reminderOfferAccept" : remindersOff ? "offerAcceptBoth" : "offerAccept",
      )}
      cancelLabel={text("offerLater")}
      onConfirm={() => void accept(remindersOff)}
      onClose={() => push.dismissOffer()}
    >
      {!deviceReady && remindersOff && (
        <Button variant="neutral" block onClick={() => void accept(false)}>
          {text("offerDeviceOnly")}
        </Button>
      )}
    </ConfirmModal>
  );
}

interface Facts {
  deviceReady: boolean;
  savedGame: boolean;
  /** Undefined while unknown. */
  reminders: unknown;
}

/**
 * With savedGame true and deviceReady false, reminders false gives reminderOfferTitle, while true
 * or undefined gives offerThisDeviceTitle.
 */
function titleKey({ deviceReady, savedGame, reminders }: Facts): string {
  if (deviceReady || (savedGame && reminders === false)) return "reminderOfferTitle";
  return savedGame || reminders === true ? "offerThisDeviceTitle" : "offerTitle";
}

function descriptionKey({ deviceReady, reminders }: Omit<Facts, "savedGame">): string {
  if (deviceReady) return "reminderOfferDescription";
  if (reminders === false) return "offerBothDescription";
  return reminders === true ? "offerThisDeviceDescription" : "offerDescription";
}
