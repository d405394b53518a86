import "./updateLock.css";
import { useEffect, useLayoutEffect } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import { useNativeStoreOffer } from "@/core/update/nativeStoreOffer";
import { useTranslation } from "@/i18n/useTranslation";
import { useOnlineTableSeated } from "@/match/online/tableLock";
import { useBackQuestion } from "@/navigation/backQuestion";
import { Button } from "@/ui/buttons/Button";
import { FullScreenGate } from "@/ui/overlays/FullScreenGate";
import { StateEmblem } from "@/ui/surfaces/StateEmblem";
import { LateScreen } from "../boot/LateScreen";
import { RouteLoader } from "../routes/RouteLoader";
import { DeviceLibrary } from "../routes/SoloLibrary";
import { ActiveTableResume } from "./ActiveTableResume";
import { RequiredUpdate, type RequiredUpdateProps } from "./RequiredUpdate";
import { setUpdateLockMode, useUpdateLockMode } from "./updateLockMode";

/**
 * Covers the online screens if this version is too old for them. Offers the update, or the games
 * that still work. Doesn't interrupt an online match.
 */
export function UpdateLock({ onChange }: { onChange: (locked: boolean) => void }) {
  const { t } = useTranslation();
  const offer = useNativeStoreOffer();
  const isSeated = useOnlineTableSeated();
  const offline = useOffline();
  const mode = useUpdateLockMode();
  const isRequired = offer.kind === "required";
  const locked = isRequired && !isSeated && !offline;

  useLayoutEffect(() => {
    onChange(locked);
  }, [locked, onChange]);
  useEffect(() => {
    if (!isRequired) setUpdateLockMode("prompt");
  }, [isRequired]);

  if (!locked) return null;
  return mode === "library" ? (
    <FullScreenGate key={mode} label={t("appUpdate.online.offline")}>
      <OfflineGames />
    </FullScreenGate>
  ) : (
    <FullScreenGate key={mode} label={t("appUpdate.online.title")}>
      <OnlineUpdateOffer offer={offer} />
    </FullScreenGate>
  );
}

function OnlineUpdateOffer({ offer }: Pick<RequiredUpdateProps, "offer">) {
  const { t } = useTranslation();
  const token = useSessionToken();
  return (
    <div className="update-lock">
      <div className="ds-layer-gate__content">
        <StateEmblem icon="download" tone="info" size="lg" />
        <h1 className="text-ds-2xl font-extrabold">{t("appUpdate.online.title")}</h1>
        <p className="text-ds-muted">{t("appUpdate.online.body")}</p>
        {token && <ActiveTableResume key={token} token={token} />}
        <RequiredUpdate offer={offer} onPlayOffline={() => setUpdateLockMode("library")} />
      </div>
    </div>
  );
}

function OfflineGames() {
  const back = () => setUpdateLockMode("prompt");
  useBackQuestion(() => {
    back();
    return true;
  });
  return (
    <>
      <LibraryUpdateBanner onUpdate={back} />
      <LateScreen screen={DeviceLibrary} loader={<RouteLoader />}>
        <DeviceLibrary onBack={back} />
      </LateScreen>
    </>
  );
}

function LibraryUpdateBanner({ onUpdate }: { onUpdate: () => void }) {
  const { t } = useTranslation();
  return (
    <div className="update-lock__banner">
      <span role="status" className="flex-1">
        {t("appUpdate.online.libraryNotice")}
      </span>
      <Button variant="ghost" size="sm" onClick={onUpdate}>
        {t("appUpdate.online.libraryUpdate")}
      </Button>
    </div>
  );
}
