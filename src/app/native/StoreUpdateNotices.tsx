import { useEffect, useEffectEvent, useState } from "react";
import { StoreUpdateActions } from "@/account/storeUpdate/StoreUpdateActions";
import { paths } from "@/catalog/paths";
import { listenTo, UPDATE_REQUIRED_EVENT } from "@/core/events";
import { nativeIdentity } from "@/core/native/nativeIdentity";
import { sessionStore } from "@/core/storage";
import {
  getNativeStoreOffer,
  type NativeStoreOffer,
  runStoreOfferCheck,
  setNativeStoreOffer,
  useNativeStoreOffer,
} from "@/core/update/nativeStoreOffer";
import { reportNativeUpdate } from "@/core/update/reportNativeUpdate";
import { useTranslation } from "@/i18n/useTranslation";
import { useUpdateBlockingTable } from "@/match/online/tableLock";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Sheet } from "@/ui/overlays/Sheet";
import { RequiredUpdate } from "./RequiredUpdate";
import { setUpdateLockMode } from "./updateLockMode";

/**
 * Notices about a new Android version: one on the home screen, and one if the server has refused
 * the next game because of the old version.
 */
export function StoreUpdateNotices() {
  const offer = useNativeStoreOffer();
  return (
    <>
      <RefusedDialog offer={offer} />
      {offer.kind === "available" && <AvailableNotice offer={offer} />}
    </>
  );
}

/** The server refused the next game. The result of the last one stays visible behind the dialog. */
function RefusedDialog({ offer }: { offer: NativeStoreOffer }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const isOverResult = useUpdateBlockingTable();
  const [refused, setRefused] = useState(false);
  const isRequired = offer.kind === "required";
  if (refused && !(isRequired && isOverResult)) setRefused(false);

  const refuse = useEffectEvent(() => {
    const identity = nativeIdentity();
    if (!identity) return;
    const held = getNativeStoreOffer();
    setNativeStoreOffer({
      kind: "required",
      channel: identity.channel,
      latestNative: held.kind === "none" ? null : held.latestNative,
    });
    if (isOverResult) setRefused(true);
    runStoreOfferCheck();
  });
  useEffect(() => listenTo(window, UPDATE_REQUIRED_EVENT, () => refuse()), []);

  if (!isRequired) return null;
  return (
    <Sheet
      open={refused}
      title={t("appUpdate.refused.title")}
      description={t("appUpdate.refused.body", { store: t(`appUpdate.store.${offer.channel}`) })}
      dismissLabel={t("appUpdate.refused.close")}
      onClose={() => setRefused(false)}
    >
      <RequiredUpdate
        offer={offer}
        onPlayOffline={() => {
          setRefused(false);
          setUpdateLockMode("library");
          navigate(paths.home);
        }}
      />
    </Sheet>
  );
}

/** The last closed notice. It stays closed until the application restarts. */
const CLOSED_KEY = "tarnivo.android-update.store-notice";

function AvailableNotice({ offer }: { offer: Extract<NativeStoreOffer, { kind: "available" }> }) {
  const { t } = useTranslation();
  const { pathname } = useAppLocation();
  const [closed, setClosed] = useState(() => sessionStore.get(CLOSED_KEY));
  const { channel, version, latestNative } = offer;
  const notice = `${channel}:${version}`;
  const shown = pathname === paths.home && closed !== notice;
  useEffect(() => {
    if (shown) reportNativeUpdate(channel, "store_notice", version);
  }, [shown, channel, version]);

  return (
    <Sheet
      open={shown}
      title={t("appUpdate.available.title")}
      description={t("appUpdate.available.body", { store: t(`appUpdate.store.${channel}`) })}
      dismissLabel={t("appUpdate.available.later")}
      onClose={() => {
        sessionStore.set(CLOSED_KEY, notice);
        setClosed(notice);
      }}
    >
      <StoreUpdateActions channel={channel} latestNative={latestNative} report={version} />
    </Sheet>
  );
}
