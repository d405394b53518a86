/*
 * Shows a game's season ladder under a header that explains what its ranking measures. The ladder
 * is read per game, while the player's own rank is picked out of the standing for the whole
 * season.
 */
import { useMe } from "@/account/useMe";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { GameLadderBoard } from "@/season/GameLadderBoard";
import { useCurrentSeason, useSeasonLadder } from "@/season/seasonReads";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";

interface HubRankingTabProps {
  profile: GameProfile;
  signedIn: boolean;
  /** Opens the ways to play. Absent if the game has no ranked matches. */
  onPlayRanked?: () => void;
}

export default function HubRankingTab({ profile, signedIn, onPlayRanked }: HubRankingTabProps) {
  const { t } = useTranslation();
  // The weight is a fraction: 0.25 is shown as 25 percent, without decimals, in the language's
  // digits.
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const { id, ranking } = profile;
  const ladder = useSeasonLadder(id);
  // Undefined while there is no data, and the board's "mine" is then undefined too, as for guests.
  // Null means something else: the standing exists but has no rank for this game.
  const standing = useCurrentSeason().data?.standing;
  return (
    <>
      <header>
        <h2 className="font-extrabold text-ds-lg">{t("hub.tabs.ranking")}</h2>
        <p className="text-ds-muted text-ds-sm">{t("leaderboard.onlineOnly")}</p>
        {ranking && ranking.signal !== "skill" && (
          <p className="text-ds-muted text-ds-sm">
            {t(`hub.signal.${ranking.signal}`, { share: percent.format(ranking.weight) })}
          </p>
        )}
      </header>
      <GameLadderBoard
        ladder={ladder}
        mine={signedIn && standing ? (standing.ranks[id] ?? null) : undefined}
        viewerId={useMe().me?.publicId ?? null}
        openProfile={useOpenPlayerProfile()}
        onPlayRanked={onPlayRanked}
      />
    </>
  );
}
