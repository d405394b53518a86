import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { PageSection } from "@/ui/surfaces/PageSection";
import type { Home } from "../useHome";
import { SeasonBand } from "./SeasonBand";
import { useRankedStart } from "./useRankedStart";

/** Only for members. */
const HomeToday = latePart(
  withTexts(() => import("./HomeToday"), "economy"),
  "HomeToday",
);

/** Today's rewards and the season's progress. */
export function ProgressSection({ home: { signedIn, history } }: { home: Home }) {
  const { t } = useTranslation();
  const start = useRankedStart(history);
  const band = <SeasonBand signedIn={signedIn} start={start} />;
  if (!signedIn) return band;
  return (
    <PageSection title={t("landing.progressTitle")}>
      <HomeToday history={history} />
      {band}
    </PageSection>
  );
}
