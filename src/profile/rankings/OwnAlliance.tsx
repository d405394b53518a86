/*
 * Shows the alliance box above the ranking: rank and altitude for members, a link to find an
 * alliance for players without one, or a retry line. It merges two sources, the board entry and
 * the membership, either of which can arrive first. A guest without a session token gets nothing.
 */
import { paths } from "@/catalog/paths";
import { joinForLocale } from "@/core/joinForLocale";
import { useSessionToken } from "@/core/session/useSession";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { AllianceEntry } from "@/season/seasonRecords";
import type { MyAllianceView } from "@/social/alliance/useMyAlliance";
import { AllianceEmblem } from "@/ui/alliances/AllianceEmblem";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { RetryLine } from "@/ui/surfaces/RetryLine";

interface OwnAllianceProps {
  mine: MyAllianceView;
  /** Its entry on the board. */
  entry: AllianceEntry | null;
}

/** The rank of the player's alliance, or a link to find one. */
export function OwnAlliance({ mine, entry }: OwnAllianceProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const navigate = useAppNavigate();
  // The hook runs on each render, since no return comes before it; moving it below one would break
  // React's hook order.
  if (useSessionToken() === null) return null;
  // An alliance known from either source is enough, so a failed membership load goes unnoticed
  // when the board has the entry.
  const alliance = entry?.alliance ?? mine.alliance;
  if (!alliance) {
    if (mine.failed) {
      const retry = () => void mine.refresh();
      return <RetryLine message={t("alliance.loadFailed")} onRetry={retry} />;
    }
    // Until membership has loaded, having no alliance proves nothing. Returning null avoids
    // inviting a member to join one. Failure is checked first so that it leads to a retry and not
    // to an empty space.
    if (!mine.loaded) return null;
    return (
      <div className="own-standing">
        <strong>{t("alliance.none.title")}</strong>
        <p>{t("leaderboard.alliances.joinHint")}</p>
        <Button
          size="sm"
          icon={<Icon name="search" size="sm" />}
          onClick={() => navigate(paths.alliance)}
        >
          {t("alliance.landing.find")}
        </Button>
      </div>
    );
  }
  // A missing entry and an entry without a rank both read as unranked, and the altitude is then
  // left out as well.
  const place =
    entry?.rank != null
      ? joinForLocale(language, [
          t("leaderboard.place", { n: format(entry.rank) }),
          t("damavand.altitude", { n: format(toMetres(entry.altitudeCm)) }),
        ])
      : t("damavand.alliances.unranked");
  return (
    <div className="own-standing">
      <div className="own-alliance">
        <AllianceEmblem alliance={alliance} className="size-12" />
        <div>
          <p>{t("alliance.landing.yourAlliance")}</p>
          <bdi className="wrap-anywhere font-extrabold">{alliance.name}</bdi>
          <p>{place}</p>
        </div>
      </div>
      <Button variant="neutral" size="sm" onClick={() => navigate(paths.allianceDetails)}>
        {t("alliance.landing.enter")}
      </Button>
    </div>
  );
}
