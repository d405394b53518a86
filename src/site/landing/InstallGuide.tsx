import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import type { Device } from "./installing";

const TITLES = {
  android: "website.guide.androidTitle",
  ios: "website.guide.title",
  web: "website.guide.webTitle",
};

interface InstallGuideProps {
  /** Null while closed. */
  device: Device | null;
  onClose: () => void;
}

/** Explains how to install the page manually. */
export function InstallGuide({ device, onClose }: InstallGuideProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  return (
    <ConfirmModal
      open={device !== null}
      title={device && t(TITLES[device])}
      tone="primary"
      showCancel={false}
      confirmLabel={t("website.guide.done")}
      onConfirm={onClose}
      onClose={onClose}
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
