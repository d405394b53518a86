import { useTranslation } from "@/i18n/useTranslation";
import { PageSection } from "@/ui/surfaces/PageSection";
import type { Home } from "../useHome";
import { SeasonBand } from "./SeasonBand";
import { useRankedStart } from "./useRankedStart";

/** How far the player has come. */
export function ProgressSection({ home: { signedIn, history } }: { home: Home }) {
  const { t } = useTranslation();
  const start = useRankedStart(history);
  const band = <SeasonBand signedIn={signedIn} start={start} />;
  return signedIn ? <PageSection title={t("landing.progressTitle")}>{band}</PageSection> : band;
}
