/*
 * Shows two versions that change independently: the installed Android application and the web
 * content inside it. The application's state comes from a store offer if there is one, otherwise
 * from the last check, and being offline overrides both. That one state then drives the status
 * text, the busy button and the store actions. The content rows are the shared ones from
 * `VersionRows`, with the store check as their button's action.
 */
import { StoreUpdateActions } from "@/account/storeUpdate/StoreUpdateActions";
import { useOffline } from "@/core/connection/connectivityContext";
import { useAppUpdateInfo } from "@/core/update/appUpdateInfo";
import { runStoreOfferCheck, useNativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { ContentCheckRow, ContentRow, VersionNumber } from "../VersionRows";

/** Versions of the Android application and of its web content. */
export function AndroidVersionRows() {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const offline = useOffline();
  const info = useAppUpdateInfo();
  const offer = useNativeStoreOffer();
  // `installed` can be missing, and both the distribution line and the store actions depend on it.
  // `contentVersion` is what runs now; `pendingContent` is shown as an extra line below it.
  const { installed, nativeVersion, contentVersion, pendingContent } = info;
  // An offer can be newer than the last check, because a refused game creates one too.
  const { state, latest } =
    offer.kind === "none"
      ? { state: info.apkCheck, latest: info.latestNative }
      : { state: offer.kind, latest: offer.latestNative };
  // Only the state is overridden, not `latest`. An offer of kind "required" with latest 12
  // therefore reads as unavailable offline, but the line with 12 stays.
  const storeState = offline ? "unavailable" : state;
  // Taken from `storeState`, so the store actions disappear while offline. They also need
  // `installed`, which supplies the channel. "available" and "required" are treated alike here;
  // only the status text tells them apart.
  const isOffered = storeState === "available" || storeState === "required";

  // Passing the store state as `busy` makes the single check button wait for the store check as
  // well as for the content check.
  return (
    <>
      <SettingRow
        icon={<Icon name="phone" />}
        label={t("settings.about.androidVersion")}
        description={
          <>
            {installed && (
              <span className="block">
                {t("settings.about.distribution", {
                  store: t(`appUpdate.store.${installed.channel}`),
                  code: format(installed.versionCode),
                })}
              </span>
            )}
            <span role="status" className="block">
              {t(`settings.about.check.${storeState}`)}
            </span>
            {latest !== null && (
              <span className="block">
                {t("settings.about.latestAndroid", { code: format(latest) })}
              </span>
            )}
          </>
        }
        control={<VersionNumber version={nativeVersion} />}
      />
      <ContentRow label={t("settings.about.contentVersion")} version={contentVersion}>
        {pendingContent && (
          <span className="block">{t("settings.about.pending", { version: pendingContent })}</span>
        )}
      </ContentRow>
      <ContentCheckRow busy={storeState === "checking"} onCheck={runStoreOfferCheck} />
      {installed && isOffered && (
        <div className="p-ds-gutter">
          <StoreUpdateActions
            channel={installed.channel}
            latestNative={latest}
            report={null}
            size="md"
          />
        </div>
      )}
    </>
  );
}
