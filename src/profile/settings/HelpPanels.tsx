import "./settings.css";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { RELEASE } from "@/core/native/androidRelease";
import { useAppUpdateInfo } from "@/core/update/appUpdateInfo";
import { pageBuild } from "@/core/update/updateMarker";
import { applyWaitingUpdate } from "@/core/update/updateState";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { SupportSheet } from "@/social/support/SupportSheet";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { CardList } from "@/ui/surfaces/CardList";
import { PageSection } from "@/ui/surfaces/PageSection";
import { SectionTitle } from "./SectionTitle";

/** Where help is, which version this is, and with `?panel=support` the support centre over it. */
export function HelpPanels() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { search } = useAppLocation();
  return (
    <PageSection
      title={
        <SectionTitle picture={<Icon name="info" />}>{t("settings.about.title")}</SectionTitle>
      }
    >
      <CardList>
        <NavRow
          icon={<Icon name="bulb" />}
          label={t("settings.about.rules")}
          description={t("settings.about.rulesHint")}
          onClick={() => navigate(paths.games)}
        />
        <NavRow
          icon={<Icon name="mailQuestion" />}
          label={t("support.center.title")}
          onClick={() => navigate(paths.supportCenter, { replace: true })}
        />
        <VersionRows />
      </CardList>
      <SupportSheet
        open={new URLSearchParams(search).get("panel") === "support"}
        onClose={() => navigate(paths.settingsSection("help"), { replace: true })}
      />
    </PageSection>
  );
}

function VersionRows() {
  const { t } = useTranslation();
  const offline = useOffline();
  const { contentCheck } = useAppUpdateInfo();
  const check = offline ? "unavailable" : contentCheck;
  const checking = check === "checking";
  const build = pageBuild();
  return (
    <>
      <SettingRow
        icon={<Icon name="info" />}
        label={t("settings.about.version")}
        description={
          build && (
            <>
              {t("settings.about.build")} <bdi className="font-mono">{build}</bdi>
            </>
          )
        }
        control={<bdi dir="ltr">{RELEASE}</bdi>}
      />
      <SettingRow
        className="settings-wide-row"
        icon={<Icon name="refresh" />}
        label={t("settings.about.updateStatus")}
        description={<span role="status">{t(`settings.about.check.${check}`)}</span>}
        control={
          <Button
            variant="ghost"
            size="sm"
            disabled={offline || checking}
            onClick={() => void applyWaitingUpdate()}
          >
            {t(checking ? "settings.about.check.checking" : "settings.about.checkNow")}
          </Button>
        }
      />
    </>
  );
}
