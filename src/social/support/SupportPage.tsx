/*
 * Puts the FAQ on a page of its own and opens the support sheet over it according to the address.
 * The row at the top navigates to the support centre's path, which changes the query string and
 * thereby opens the sheet; closing navigates back to the plain help path.
 */
import { paths } from "@/catalog/paths";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavRow } from "@/ui/navigation/NavRow";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { SupportFaq } from "./SupportFaq";
import { SupportSheet } from "./SupportSheet";
import { SupportTopicArt } from "./SupportTopicArt";

/** `/settings/help`: answers, and with `?panel=support` the support centre over them. */
export default function SupportPage() {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  // The address is the single source for the open state, so a link or a reload can bring up the
  // sheet directly.
  const { search } = useAppLocation();
  // Target when the sheet closes. Both navigations replace the history entry, so going back
  // doesn't step through earlier openings of the sheet.
  const help = paths.settingsSection("help");
  return (
    <PlayerPage pattern="messages">
      <PageHeading
        title={t("support.title")}
        actions={<IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />}
      />
      <NavRow
        icon={<SupportTopicArt size="fill" subject="other" />}
        label={t("support.center.title")}
        description={t("support.center.contactHint")}
        className="ds-card"
        onClick={() => navigate(paths.supportCenter, { replace: true })}
      />
      <PageSection title={t("support.center.faq")}>
        <SupportFaq />
      </PageSection>
      <SupportSheet
        open={new URLSearchParams(search).get("panel") === "support"}
        onClose={() => navigate(help, { replace: true })}
      />
    </PlayerPage>
  );
}
