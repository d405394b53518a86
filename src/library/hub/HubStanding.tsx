/*
 * Shows a member's rank as a button that leads to the ranking, and below it a meter when the next
 * match counts less than fully. Both parts come from the same season read and appear
 * independently, so nothing is rendered if neither applies.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { useCurrentSeason } from "@/season/seasonReads";
import { Pressable } from "@/ui/buttons/Pressable";
import { BreathMeter } from "@/ui/ladder/BreathMeter";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { TierBadge } from "@/ui/ladder/TierBadge";

interface HubStandingProps {
  gameId: string;
  onOpenRanking: () => void;
}

/** The player's rank in a game, and how much today's next match can count. */
export function HubStanding({ gameId, onOpenRanking }: HubStandingProps) {
  const { t } = useTranslation();
  const { data } = useCurrentSeason();
  const ladder = data?.standing?.ranks[gameId];
  // Without a season or an entry for this game the value is 1, which hides the meter. A stored 0
  // is kept, since only null and undefined are replaced.
  const breath = data?.season ? (data.breaths[gameId] ?? 1) : 1;
  return (
    <>
      {ladder && (
        <Pressable className="ds-card ds-hub__rank" onClick={onOpenRanking}>
          <span className="ds-hub__rank-head">
            <strong>{t("hub.yourRank")}</strong>
            <TierBadge tier={ladder.tier} />
          </span>
          <RankProgress ladder={ladder} />
        </Pressable>
      )}
      {breath < 1 && (
        <div>
          <BreathMeter value={breath} />
          <p className="mt-1 text-ds-muted text-ds-xs">{t("damavand.breath.hint")}</p>
        </div>
      )}
    </>
  );
}
