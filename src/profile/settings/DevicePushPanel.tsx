/*
 * Turns push messages on or off for this device. Two things must come together: the account's
 * consent, stored in the settings, and the state of this device, held by push code that loads
 * later. The panel derives its text, hint and buttons from both, and turning push on can save the
 * consent as part of the same press.
 */
import { useEffect, useState } from "react";
import { useSettings } from "@/account/settings/useSettings";
import { useOffline } from "@/core/connection/connectivityContext";
import { isNativePlatform } from "@/core/native/nativeShell";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { latePush } from "@/push/latePush";
import type { PushState } from "@/push/pushState";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { PageSection } from "@/ui/surfaces/PageSection";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryButton } from "@/ui/surfaces/RetryButton";
import { SectionTitle } from "./SectionTitle";

/**
 * Stands in until the push code has loaded. Its checking status makes the panel busy, so the
 * button can't be pressed too early.
 */
const NOT_HERE = createStore<PushState>({
  status: "checking",
  error: null,
  offer: false,
  savedGameOffer: false,
});

/** Push messages on this device. */
export function DevicePushPanel() {
  const { t } = useTranslation();
  const offline = useOffline();
  const settings = useSettings();
  const { serverValues, update, reload } = settings;
  // Browsers only show the permission dialog during a press, so the button is disabled until the
  // code has loaded.
  const push = useStore(latePush);
  // `void` discards the result, because an effect may return nothing but a cleanup function.
  useEffect(() => void latePush.fetch(), []);
  const { status, error } = useStore(push?.state ?? NOT_HERE);
  const [isTurningOn, setTurningOn] = useState(false);

  // Null means that the settings haven't loaded, which is different from a refusal. Loaded
  // settings without a push value count as false.
  const consent = serverValues ? serverValues.notifications?.push === true : null;
  const isWeb = !isNativePlatform();
  // `isTurningOn` covers the whole request, including times when the push status itself doesn't
  // show it.
  const isBusy = isTurningOn || ["enabling", "disabling", "checking"].includes(status);
  const isSupported = !["unsupported", "notConfigured"].includes(status);
  const isOn = ["enabled", "enabling"].includes(status);
  const canEnable = push && status !== "unavailable" && !offline && consent !== null && !isBusy;

  async function enable(): Promise<void> {
    if (!push) return;
    // With consent already stored, only the device has to be turned on.
    if (consent) return push.enable();
    setTurningOn(true);
    // The consent update is handed over as a callback. Waiting for it here first could use up the
    // press that the browser needs for its permission dialog.
    await push.enable(() => update({ notifications: { push: true } }));
    setTurningOn(false);
  }

  const hint = () => {
    // The first matching reason wins, and `false` means no hint. An unsupported browser gets the
    // guide, while a service that isn't configured gets none.
    if (!isSupported) return status === "unsupported" && isWeb && "webGuide";
    if (offline) return "offline";
    if (consent === null) return "loadingConsent";
    if (status === "denied" && isWeb) return "webGuide";
    return !consent && !isOn && "consent";
  };
  const hintKey = hint();
  // Either source can fail. The retry reloads the settings if they failed, and otherwise syncs the
  // push state.
  const hasFailed = ["error", "unavailable"].includes(status) || settings.status === "error";

  return (
    <PageSection
      title={
        <SectionTitle picture={<Icon name="bell" />}>{t("settings.devicePush.title")}</SectionTitle>
      }
    >
      <Panel pad="sm" className="flex flex-col gap-ds-row">
        <p role="status" className="text-ds-sm">
          {t(
            error
              ? `settings.devicePush.errors.${error}`
              : `settings.devicePush.states.${isTurningOn ? "enabling" : status}`,
          )}
        </p>
        {hintKey && (
          <p className="text-ds-muted text-ds-xs">{t(`settings.devicePush.${hintKey}`)}</p>
        )}
        {isSupported && (
          <div className="flex flex-wrap gap-2">
            {isOn ? (
              <Button variant="neutral" onClick={() => void push?.disable(true)}>
                {t("settings.devicePush.disable")}
              </Button>
            ) : (
              <Button disabled={!canEnable} busy={isBusy && !offline} onClick={() => void enable()}>
                {t("settings.devicePush.enable")}
              </Button>
            )}
            {hasFailed && (
              <RetryButton
                disabled={offline || isBusy}
                onRetry={() => (settings.status === "error" ? reload() : push?.sync())}
              >
                {t("common.retry")}
              </RetryButton>
            )}
          </div>
        )}
      </Panel>
    </PageSection>
  );
}
