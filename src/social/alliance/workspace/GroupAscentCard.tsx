/*
 * Shows how an alliance stands this season, using the single result of useAllianceAscent. The card
 * draws the total, the rank and the counted members, then hands the same data to OwnLine, which
 * explains the viewer's own position. Altitudes stay in centimetres until they are formatted for
 * display. Without data or without a season the card gives way to a retry line or to nothing.
 */
import { useDateTimeFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { metresAhead } from "@/season/rival";
import { useAllianceAscent } from "@/season/seasonReads";
import type { AllianceAscent } from "@/season/seasonRecords";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { toMetres } from "@/ui/ladder/altitude";
import { useStageName } from "@/ui/ladder/CampBadge";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { PageSection } from "@/ui/surfaces/PageSection";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { useOpenPlayerProfile } from "../../friends/useOpenPlayerProfile";

/** The alliance's result this season, and the members that count for it. */
export function GroupAscentCard({ allianceId }: { allianceId: string }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const stageName = useStageName();
  const openProfile = useOpenPlayerProfile();
  const { data, failed, reload } = useAllianceAscent(allianceId);
  // While the first read is still running, failed is false and nothing is drawn. The retry line
  // appears only when the read failed and there is no data to show.
  if (!data) {
    return failed && <RetryLine message={t("damavand.roster.loadFailed")} onRetry={reload} />;
  }
  if (!data.season) return null;

  const { altitudeCm, rank, members, top } = data;
  const metres = (cm: number) => t("damavand.altitude", { n: format(toMetres(cm)) });
  // Places still free among the counted ones: with top 10 and 7 members this is 3. The clamp keeps
  // a list longer than top from giving a negative number. An empty list has its own text, so the
  // open places are then left out.
  const open = Math.max(0, top - members.length);
  return (
    <PageSection
      title={t("damavand.roster.title")}
      description={
        rank === null
          ? t("damavand.alliances.unranked")
          : t("damavand.roster.place", { n: format(rank) })
      }
      action={<Badge tone="info">{metres(altitudeCm)}</Badge>}
    >
      {members.length > 0 ? (
        <CardList>
          <ul className="divide-y divide-ds-line">
            {members.map(({ player, ...climb }) => (
              <PlayerRow
                key={player.publicId}
                variant="list"
                card={player}
                onOpen={openProfile}
                details={<span className="text-ds-muted text-ds-xs">{stageName(climb)}</span>}
              >
                <strong className="text-ds-sm">{metres(climb.altitudeCm)}</strong>
              </PlayerRow>
            ))}
          </ul>
        </CardList>
      ) : (
        <p>{t("damavand.roster.empty")}</p>
      )}
      {open > 0 && members.length > 0 && (
        <p className="text-ds-muted text-ds-sm">
          {t("damavand.roster.openSlots", { n: format(open) })}
        </p>
      )}
      <OwnLine ascent={data} />
      <p className="text-ds-muted text-ds-xs">{t("damavand.alliances.hint")}</p>
    </PageSection>
  );
}

/** Says whether the player's own result counts, and if not, what is missing. */
function OwnLine({ ascent: { own, members, top } }: { ascent: AllianceAscent }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const date = useDateTimeFormat({ year: "numeric", month: "short", day: "numeric" });
  if (!own) return null;
  // The order of the checks matters: a counted result needs no explanation, a waiting period
  // outranks the altitude, and a climber still at zero gets no distance to close.
  const describe = () => {
    if (own.counted) return t("damavand.roster.own.counted");
    if (own.countsFrom !== null) {
      // countsFrom is in seconds, while the formatter takes milliseconds.
      return t("damavand.roster.own.waiting", { date: date.format(own.countsFrom * 1000) });
    }
    if (own.altitudeCm <= 0) return t("damavand.roster.own.ground");
    const last = members.at(-1);
    // The last member is the mark to pass, which relies on members being sorted from highest to
    // lowest. While the list is shorter than top there is no such mark, so nothing is said.
    if (!last || members.length < top) return null;
    // With the last member at 50000 cm and the player at 42000 cm, metresAhead gets a gap of 8000
    // cm.
    const n = format(metresAhead(last.altitudeCm - own.altitudeCm));
    return t("damavand.roster.own.short", { n });
  };
  const text = describe();
  return text && <p className="text-ds-sm">{text}</p>;
}
