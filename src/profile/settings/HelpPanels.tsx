/*
 * Shows links to the rules and the support centre, followed by the version. The support sheet has
 * no open state of its own: it follows the `panel` query parameter, so a link can open it
 * directly. Opening and closing it both replace the history entry, so the Back button doesn't step
 * through the sheet's earlier states.
 */
import "./settings.css";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { isNativePlatform } from "@/core/native/nativeShell";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { SupportSheet } from "@/social/support/SupportSheet";
import { Icon } from "@/ui/icons/Icon";
import { NavRow } from "@/ui/navigation/NavRow";
import { CardList } from "@/ui/surfaces/CardList";
import { PageSection } from "@/ui/surfaces/PageSection";
import { SectionTitle } from "./SectionTitle";
import { VersionRows } from "./VersionRows";

/**
 * Decided once, when the module loads. In a browser the value is `false`, so the late part isn't
 * created and the ordinary version rows appear. In the native app, the component and its
 * `appUpdate` texts load on demand.
 */
const AndroidVersionRows =
  isNativePlatform() &&
  latePart(
    withTexts(() => import("./native/AndroidVersionRows"), "appUpdate"),
    "AndroidVersionRows",
  );

/** Help and version. With `?panel=support`, opens the support centre. */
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
        {AndroidVersionRows ? <AndroidVersionRows /> : <VersionRows />}
      </CardList>
      <SupportSheet
        open={new URLSearchParams(search).get("panel") === "support"}
        onClose={() => navigate(paths.settingsSection("help"), { replace: true })}
      />
    </PageSection>
  );
}
