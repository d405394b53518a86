/*
 * Shows a dialog with the installation steps for one device and ties it to the browser's history.
 * Opening it adds an entry; its buttons merely go back, and the `popstate` that follows calls
 * `onClose`. Closing therefore takes the same path from a button as from Back, and the parent must
 * answer `onClose` by passing a null `device`.
 */
import { useEffect, useEffectEvent } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { listenTo } from "@/core/events";
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import type { Device } from "./installing";

const TITLES = {
  android: "website.guide.androidTitle",
  ios: "website.guide.title",
  web: "website.guide.webTitle",
};

const ENTRY = "tarnivo.guide";

interface InstallGuideProps {
  /** Null while closed. */
  device: Device | null;
  onClose: () => void;
}

/** Explains how to install the page manually. */
export function InstallGuide({ device, onClose }: InstallGuideProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const open = device !== null;
  // The listener reaches the latest `onClose` through this, so a new function from the parent
  // doesn't rerun the effect.
  const closed = useEffectEvent(onClose);
  // An entry in the browser's history, so that Back closes the guide instead of leaving the site.
  useEffect(() => {
    if (!open) return;
    // The entry may already be current, for example after a reload or when the effect runs twice
    // in Strict Mode. A second one would make Back need two presses.
    if (history.state !== ENTRY) history.pushState(ENTRY, "");
    return listenTo(window, "popstate", closed);
  }, [open]);
  const close = () => history.back();
  return (
    <ConfirmModal
      open={open}
      title={device && t(TITLES[device])}
      tone="primary"
      showCancel={false}
      confirmLabel={t("website.guide.done")}
      onConfirm={close}
      onClose={close}
    >
      <div className="landing-guide">
        {device === "ios" ? (
          <>
            <p>{t("website.guide.intro")}</p>
            <ol>
              {["safari", "share", "add"].map((step) => (
                <li key={step}>{t(`website.guide.${step}`)}</li>
              ))}
            </ol>
          </>
        ) : (
          device && <p>{t(`website.guide.${device}Steps`)}</p>
        )}
        <p>{t("website.guide.after")}</p>
        {offline && <p>{t("website.guide.offline")}</p>}
      </div>
    </ConfirmModal>
  );
}
