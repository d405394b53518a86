import type { ReactNode } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { useGameCards } from "@/catalog/online/useGames";
import { DAMAVAND_BOARD, paths } from "@/catalog/paths";
import type { Ladder, PlayerStanding } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { latestRankedGame } from "@/season/ranks";
import { useCurrentSeason } from "@/season/seasonReads";
import { tierArtwork } from "@/ui/artwork/rankArtwork";
import { Icon } from "@/ui/icons/Icon";
import { AscentProgress } from "@/ui/ladder/AscentProgress";
import { mountainSrc } from "@/ui/ladder/mountainSrc";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { TIER_LOOKS } from "@/ui/ladder/tiers";
import { LobbyBand } from "@/ui/lobby/LobbyBand";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { FirstRankedBand } from "./FirstRankedBand";
import type { RankedStart } from "./useRankedStart";

interface SeasonBandProps {
  signedIn: boolean;
  start: RankedStart;
}

/** The player's progress in one row: on the mountain, in a game, or as a beginner. */
export function SeasonBand({ signedIn, start }: SeasonBandProps) {
  const { t } = useTranslation();
  const { cards } = useGameCards();
  const { data, offline, failed, reload } = useCurrentSeason();
  if (offline) {
    return signedIn && <p className="text-ds-muted text-ds-sm">{t("seasons.offlineCurrent")}</p>;
  }
  if (failed && !data) {
    return signedIn && <RetryLine message={t("landing.seasonFailed")} onRetry={reload} />;
  }
  if (!data) return <Skeleton className="h-20 rounded-ds-card" />;
  const { season, standing } = data;
  if (!season && !standing) return null;

  const latest = latestRankedGame(standing, (id) => cards.some((card) => card.id === id));
  const game = latest && cards.find(({ id }) => id === latest.gameId);
  if (signedIn && standing?.xp === 0 && !game) return <FirstRankedBand {...start} />;
  if (signedIn && standing?.ascent && standing.ascent.results > 0) {
    return (
      <Band title={t("damavand.thisSeason")} board={DAMAVAND_BOARD} sceneSrc={mountainSrc}>
        <AscentProgress ascent={standing.ascent} size="sm" />
      </Band>
    );
  }
  if (latest && game) return <RankBand game={game} ladder={latest.ladder} />;
  return <LevelBand standing={standing} />;
}

interface BandProps {
  title: string;
  /** The leaderboard that it opens. Without it, the overview. */
  board?: string;
  icon?: ReactNode;
  sceneSrc?: string;
  children: ReactNode;
}

function Band({ title, board, children, ...look }: BandProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  return (
    <LobbyBand
      {...look}
      title={title}
      name={`${t("landing.openRanking")}: ${title}`}
      onClick={() => navigate(paths.leaderboards(board))}
    >
      {children}
    </LobbyBand>
  );
}

function RankBand({ game, ladder }: { game: GameCard; ladder: Ladder }) {
  const { t } = useTranslation();
  const { tier } = ladder;
  const picture = tier ? (
    <Illustration name={tierArtwork[tier]} icon={TIER_LOOKS[tier].icon} size="sm" />
  ) : (
    <Icon name="trophy" size="lg" />
  );
  const tierName = tier ? t(`rank.tier.${tier}`) : t("rank.placing");
  return (
    <Band
      title={t("landing.rankTitle", { tier: tierName, game: game.title })}
      board={game.id}
      icon={picture}
    >
      <RankProgress ladder={ladder} />
    </Band>
  );
}

/** For players without a rank. */
function LevelBand({ standing }: { standing: PlayerStanding | null }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const icon = <Icon name="trophy" size="lg" />;
  if (!standing) {
    return (
      <Band title={t("landing.rankingTitle")} icon={icon}>
        {t("eventsPage.seasonGuest")}
      </Band>
    );
  }
  const { level, levelProgress, xp } = standing;
  const title = t("rank.level", { n: format(level) });
  return (
    <Band title={title} icon={icon}>
      {t("landing.rankUnplaced")}
      <ProgressBar
        size="sm"
        tone="info"
        value={Math.round(levelProgress * 100)}
        max={100}
        label={title}
        caption={t("rank.xp", { n: format(xp) })}
      />
    </Band>
  );
}
