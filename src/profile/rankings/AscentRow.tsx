/*
 * Turns one ascent entry into a RankRow: the stage name and, on the summit, the arrow distance
 * form the record, and the altitude is the value. When an entry to compare with is given and the
 * row is not the player's own, Gap adds the difference between the two.
 */
import { joinForLocale } from "@/core/joinForLocale";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { RankGap } from "@/season/RankGap";
import type { AscentEntry } from "@/season/seasonRecords";
import { toMetres } from "@/ui/ladder/altitude";
import { useStageName } from "@/ui/ladder/CampBadge";
import { RankRow } from "@/ui/ladder/RankRow";

interface AscentRowProps {
  entry: AscentEntry;
  /** The player's own entry, if the distance to it is shown. */
  compareTo: AscentEntry | null;
  friend: boolean;
  /** This is the player's own row. */
  current: boolean;
  onOpen: (publicId: string) => void;
}

export function AscentRow({ entry, compareTo, friend, current, onOpen }: AscentRowProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const stage = useStageName()(entry);
  // Stays false below the summit, where the arrow distance is not shown.
  const arrow = entry.summit && t("damavand.arrow", { n: format(toMetres(entry.arrowCm)) });
  return (
    <RankRow
      player={entry.player}
      rank={entry.rank ?? 0}
      medal="numbered"
      record={joinForLocale(language, [stage, arrow])}
      value={format(toMetres(entry.altitudeCm))}
      unit={t("damavand.metres")}
      friend={friend}
      comparison={compareTo && !current && <Gap entry={entry} from={compareTo} />}
      current={current}
      onOpen={onOpen}
    />
  );
}

/** Everybody on the summit has the same altitude, so the arrows are compared. */
function Gap({ entry, from }: { entry: AscentEntry; from: AscentEntry }) {
  // Both must be on the summit. Arrows of 12000 and 11500 cm give 500, and a positive result means
  // this row is ahead of the player.
  if (entry.summit && from.summit) {
    return <RankGap measure="arrow" difference={entry.arrowCm - from.arrowCm} />;
  }
  // Also covers one climber on the summit and one below, where altitude already separates them.
  return <RankGap measure="altitude" difference={entry.altitudeCm - from.altitudeCm} />;
}
