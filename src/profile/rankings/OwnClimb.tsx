/*
 * Renders the player's own climb in two pieces: the box with place, camp and progress, and a line
 * about the next player to overtake. The box works from the progress record alone, while the line
 * needs the loaded board.
 */
import { isolateText } from "@/core/format";
import type { Ascent } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { metresAhead, nextAboveRival } from "@/season/rival";
import type { AscentBoard } from "@/season/seasonRecords";
import { AscentProgress } from "@/ui/ladder/AscentProgress";
import { CampBadge } from "@/ui/ladder/CampBadge";

export function OwnClimb({ ascent, place }: { ascent: Ascent; place: number | null }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return (
    <div className="own-standing">
      <div className="own-standing__head">
        <strong>
          {place === null
            ? t("damavand.placePending")
            : t("leaderboard.place", { n: format(place) })}
        </strong>
        <CampBadge camp={ascent.camp} summit={ascent.summit} className="ms-auto" />
      </div>
      <AscentProgress ascent={ascent} />
    </div>
  );
}

/** The next player to overtake. */
export function RivalLine({ board }: { board: AscentBoard }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const rival = nextAboveRival(board);
  // No rival alone does not mean first place, as the player may be unranked. The leader text
  // therefore needs rank 1, and otherwise the line is dropped.
  if (!rival && board.own?.rank !== 1) return null;
  // At equal altitude a distance in metres would say nothing, so the arrow text is chosen. The
  // result is used only when there is a rival.
  const isLevel = rival?.entry.altitudeCm === board.own?.altitudeCm;
  return (
    <p className="text-ds-muted text-ds-sm">
      {rival
        ? t(isLevel ? "damavand.rivalArrow" : "damavand.rival", {
            name: isolateText(rival.entry.player.name),
            n: format(metresAhead(rival.aheadCm)),
          })
        : t("damavand.leader")}
    </p>
  );
}
