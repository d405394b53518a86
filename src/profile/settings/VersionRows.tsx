/*
 * Shows the installed version and the state of the check for newer content. `VersionRows` combines
 * the two rows for the plain case; the rows and the number are exported separately because the
 * Android page arranges them with its own texts and its own check. What a click does is left to
 * the caller through `onCheck`, while the displayed state comes from the shared update
 * information.
 */
import type { ReactNode } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { RELEASE } from "@/core/native/androidRelease";
import { useAppUpdateInfo } from "@/core/update/appUpdateInfo";
import { pageBuild } from "@/core/update/updateMarker";
import { applyWaitingUpdate } from "@/core/update/updateState";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { SettingRow } from "@/ui/navigation/SettingRow";

/** The installed version, and whether there is a newer one. */
export function VersionRows() {
  const { t } = useTranslation();
  return (
    <>
      <ContentRow label={t("settings.about.version")} version={RELEASE} />
      <ContentCheckRow onCheck={() => void applyWaitingUpdate()} />
    </>
  );
}

interface ContentRowProps {
  label: string;
  /**
   * Null when the version isn't known; a dash is shown then.
   */
  version: string | null;
  /** Additional information. */
  children?: ReactNode;
}

export function ContentRow({ label, version, children }: ContentRowProps) {
  const { t } = useTranslation();
  // The build belongs to the page that is running, whatever version the caller passes. Without a
  // build and without children the row gets no description at all.
  const build = pageBuild();
  return (
    <SettingRow
      icon={<Icon name="info" />}
      label={label}
      description={
        (build || children) && (
          <>
            {build && t("settings.about.build")} <bdi className="font-mono">{build}</bdi>
            {children}
          </>
        )
      }
      control={<VersionNumber version={version} />}
    />
  );
}

export function VersionNumber({ version }: { version: string | null }) {
  // Set left to right on its own, so that the digits and dots keep their order in a right-to-left
  // language.
  return <bdi dir="ltr">{version ?? "—"}</bdi>;
}

interface ContentCheckRowProps {
  /** Another check is running that uses the same button. */
  busy?: boolean;
  onCheck: () => void;
}

export function ContentCheckRow({ busy = false, onCheck }: ContentCheckRowProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const { contentCheck } = useAppUpdateInfo();
  // Being offline outranks the last result, which can't be renewed without a connection.
  const check = offline ? "unavailable" : contentCheck;
  // Another check that shares the button also blocks it. With `busy` set and the content check
  // finished, the button reads as checking and is disabled, while the description still gives the
  // content check's own result.
  const checking = busy || check === "checking";
  return (
    <SettingRow
      className="settings-wide-row"
      icon={<Icon name="refresh" />}
      label={t("settings.about.updateStatus")}
      description={<span role="status">{t(`settings.about.check.${check}`)}</span>}
      control={
        <Button variant="ghost" size="sm" disabled={offline || checking} onClick={onCheck}>
          {t(checking ? "settings.about.check.checking" : "settings.about.checkNow")}
        </Button>
      }
    />
  );
}
