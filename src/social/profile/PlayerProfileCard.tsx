/*
 * Loads a player's profile and lays it out as a short version, a record-only version or the full
 * page. The outer component only sets a key; the inner one fetches, converts the raw answer and
 * picks a retry message, a placeholder or the content. The sections below the head take their data
 * from the converted profile and render nothing when their part of it is missing, so the layout
 * doesn't have to check for them.
 */
import "./profile.css";
import { type ReactNode, useCallback, useMemo } from "react";
import { GAME_IDS } from "@/catalog/games";
import { useGameCards } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useResource } from "@/core/requests/useResource";
import { useSessionToken } from "@/core/session/useSession";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { ProfileSeason } from "@/season/ProfileSeason";
import { bestRankedGame } from "@/season/ranks";
import { Button } from "@/ui/buttons/Button";
import { RankShowcase } from "@/ui/ladder/RankShowcase";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageSection } from "@/ui/surfaces/PageSection";
import { ProfileSkeleton } from "@/ui/surfaces/ProfileSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { StatTile } from "@/ui/surfaces/StatTile";
import { ProfileGameRecords } from "./ProfileGameRecords";
import { ProfileHead, type ProfileHeadProps } from "./ProfileHead";
import { fetchPlayerProfile, type PlayerProfile, readPlayerProfile } from "./playerProfile";

interface PlayerProfileCardProps extends Omit<ProfileHeadProps, "profile"> {
  publicId: string;
  /** Shows only the game records, for the player's own profile. */
  recordOnly?: boolean;
}

/** A player's profile with all details and actions. */
export function PlayerProfileCard(props: PlayerProfileCardProps) {
  // Remounts for another player or session, so that no old data is shown.
  return <ProfileOf key={`${props.publicId} ${useSessionToken()}`} {...props} />;
}

function ProfileOf(props: PlayerProfileCardProps) {
  const { publicId, compact = false, recordOnly = false } = props;
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // The function stays the same between renders until publicId changes, so useResource isn't
  // handed a new reader each time.
  const read = useCallback(() => fetchPlayerProfile(publicId), [publicId]);
  const { data, failed, reload } = useResource(read);
  const profile = useMemo(() => (data === null ? null : readPlayerProfile(data)), [data]);

  // Checked before the profile, so a failure replaces the whole card, even if data is present.
  if (failed) return <RetryState message={t("profile.notFound")} onRetry={reload} />;
  // The placeholder follows the requested layout, because whether the profile is the player's own
  // is known only after loading.
  if (!profile) {
    if (compact) return <ListSkeleton rows={2} />;
    return recordOnly ? <ListSkeleton rows={4} /> : <ProfileSkeleton />;
  }
  const own = profile.friendship === "self";
  // False only for the player's own profile with recordOnly; on another player's profile
  // recordOnly has no effect on the loaded content. The full layout also tests this value to leave
  // out the season part along with the head.
  const head = !(own && recordOnly) && <ProfileHead {...props} profile={profile} />;
  // The compact version ends here: no best rank, season or game list, but a button that leads to
  // the full page.
  if (compact) {
    return (
      <div className="flex flex-col gap-ds-row">
        {head}
        <RankedRecord profile={profile} />
        <Button variant="ghost" block onClick={() => navigate(paths.playerProfile(publicId))}>
          {t("profile.fullProfile")}
        </Button>
      </div>
    );
  }
  return (
    <>
      {head}
      <RankedRecord profile={profile} />
      <BestRank profile={profile} />
      {head && profile.standing && <ProfileSeason standing={profile.standing} own={own} />}
      <PageSection title={t(own ? "profile.myGames" : "profile.playerGames")}>
        <ProfileGameRecords
          games={profile.games}
          ranks={profile.standing?.ranks}
          onChooseGame={own ? () => navigate(paths.games) : undefined}
        />
      </PageSection>
    </>
  );
}

function BestRank({ profile: { standing } }: { profile: PlayerProfile }): ReactNode {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { cards } = useGameCards();
  // Only games that have a card are accepted as candidates, since the showcase needs the card's
  // title and artwork. While no cards are there, nothing is shown.
  const best = bestRankedGame(standing, (id) => cards.some((card) => card.id === id));
  const game = best && cards.find(({ id }) => id === best.gameId);
  // A ladder without a tier has nothing to showcase. For a game outside GAME_IDS the showcase
  // still appears, but without the link to its leaderboard.
  if (!game || !best.ladder.tier) return null;
  return (
    <RankShowcase
      tier={best.ladder.tier}
      game={game}
      points={best.ladder.points}
      place={best.ladder.season?.place}
      openLabel={t("profile.openBoard", { game: game.title })}
      onOpen={GAME_IDS.includes(game.id) ? () => navigate(paths.leaderboards(game.id)) : undefined}
    />
  );
}

function RankedRecord({ profile: { stats } }: { profile: PlayerProfile }): ReactNode {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // The percent style multiplies by 100, while winRate is already on a scale of 0 to 100, so it's
  // divided first: 57 becomes 0.57 and is shown as 57%.
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  // Covers both missing stats and zero games, so a new player doesn't see a row of zeros.
  if (!stats?.games) return null;
  return (
    <PageSection title={t("profile.rankedStats")}>
      <div className="profile-stats">
        <StatTile icon="games" value={format(stats.games)} label={t("profile.games")} />
        <StatTile
          icon="trophy"
          tone="reward"
          value={format(stats.wins)}
          label={t("profile.wins")}
        />
        <StatTile
          icon="medal"
          tone="success"
          value={percent.format(stats.winRate / 100)}
          label={t("profile.winRate")}
        />
      </div>
    </PageSection>
  );
}
