/*
 * Shows the current season with its remaining time and, if the player has a standing, their level
 * and ranks. `SeasonCard` makes the season read and settles its special states first, then hands
 * parts of the result to `SeasonEnd` and `Ranks`. `Ranks` adds titles from the game cards, and
 * `LadderButton` checks whether a game is available before it leads to its leaderboard.
 */
import { GAME_IDS } from "@/catalog/games";
import { useGameCards, useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import type { Ladder, Season } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { seasonName } from "@/season/seasonName";
import { useCurrentSeason } from "@/season/seasonReads";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { LevelProgress } from "@/ui/ladder/LevelProgress";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { TierBadge } from "@/ui/ladder/TierBadge";
import { Badge } from "@/ui/surfaces/Badge";
import { Illustration } from "@/ui/surfaces/Illustration";
import { Panel } from "@/ui/surfaces/Panel";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Skeleton } from "@/ui/surfaces/Skeleton";

/** From here on, the remaining days are highlighted. */
const LAST_DAYS = 7;

/** The current season and the player's progress. */
export function SeasonCard() {
  const { t, language } = useTranslation();
  const navigate = useAppNavigate();
  const { data, loading, offline, failed, reload } = useCurrentSeason();
  // Checked before loading and failure, so that a player without a connection gets this notice and
  // not a skeleton or a retry button.
  if (offline) {
    return (
      <p role="status" className="text-ds-muted text-ds-sm">
        {t("seasons.offlineCurrent")}
      </p>
    );
  }
  if (loading) return <Skeleton className="h-48 rounded-ds-panel" />;
  if (failed) return <RetryState message={t("seasons.loadFailed")} onRetry={reload} />;
  // The read succeeded but there is no season, so the card is left out without a message.
  if (!data?.season) return null;
  // `standing` can be missing although there is a season. The name and end are shown even then,
  // with a text in place of the progress.
  const { season, standing } = data;
  return (
    <Panel className="flex flex-col gap-ds-row">
      <div className="flex items-center gap-ds-row">
        <Illustration name="homeDamavand" icon="mountain" size="md" />
        <div className="flex min-w-0 flex-1 flex-col items-start gap-1">
          <p className="font-extrabold text-ds-gold text-ds-xs">{t("eventsPage.season")}</p>
          <h2 className="font-extrabold text-ds-lg">
            {t("eventsPage.seasonName", { name: seasonName(season, language) })}
          </h2>
          <SeasonEnd season={season} />
        </div>
      </div>
      <p className="text-ds-muted text-ds-xs">{t("rank.seasonHint")}</p>
      {standing ? (
        <>
          <LevelProgress standing={standing} />
          <Ranks ranks={standing.ranks} />
        </>
      ) : (
        <p className="text-ds-sm">{t("eventsPage.seasonGuest")}</p>
      )}
      <Button variant="ghost" block onClick={() => navigate(paths.leaderboards())}>
        {t("eventsPage.seeBoards")}
      </Button>
    </Panel>
  );
}

/**
 * The colour depends on the days alone, the text on the state. In a live season, 8 days give the
 * "info" tone and 7 the "danger" tone; in other states, the state's name replaces the number of
 * days. The translation gets the days twice, as the plain number in `count` and as formatted text
 * in `n`.
 */
function SeasonEnd({ season: { daysLeft, recognitionState } }: { season: Season }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return (
    <Badge
      className="whitespace-normal"
      tone={daysLeft <= LAST_DAYS ? "danger" : "info"}
      icon={<Icon name="timer" size="sm" />}
    >
      {recognitionState === "live"
        ? t("eventsPage.daysLeft", { count: daysLeft, n: format(daysLeft) })
        : t(`seasons.state.${recognitionState}`)}
    </Badge>
  );
}

function Ranks({ ranks }: { ranks: Readonly<Record<string, Ladder>> }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { cards } = useGameCards();
  // Ladders without a match are dropped: with matches of 3 and 0 in two games, only the first is
  // listed.
  const played = Object.entries(ranks).filter(([, { matches }]) => matches > 0);
  // Also covers a player with no ladders at all, who gets a way to the games and not an empty
  // list.
  if (played.length === 0) {
    return (
      <Button variant="neutral" block onClick={() => navigate(paths.games)}>
        {t("activity.findGame")}
      </Button>
    );
  }
  return (
    <ul className="flex flex-col gap-ds-row">
      {played.map(([gameId, ladder]) => {
        // Undefined if no card has this id. The row still shows tier and progress, under a
        // substitute title, so that earned ranks don't vanish with the card. The ladder button
        // needs both a card and an entry in `GAME_IDS`.
        const card = cards.find(({ id }) => id === gameId);
        return (
          <li key={gameId} className="flex flex-col gap-2 rounded-ds-card bg-ds-sunken p-ds-row">
            <div className="flex items-center justify-between gap-2">
              <h3 className="min-w-0 truncate font-extrabold text-ds-sm">
                {card?.title ?? t("seasons.unavailableGame")}
              </h3>
              <TierBadge tier={ladder.tier} />
            </div>
            <RankProgress ladder={ladder} />
            {card && GAME_IDS.includes(gameId) && <LadderButton gameId={gameId} />}
          </li>
        );
      })}
    </ul>
  );
}

function LadderButton({ gameId }: { gameId: string }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { loading, failed, byId } = useGames();
  // An unknown id gives undefined here, which disables the button just like loading, a failure or
  // an unavailable game.
  const isOpen = !loading && !failed && byId.get(gameId)?.availability.available;
  return (
    <Button
      variant="ghost"
      size="sm"
      disabled={!isOpen}
      onClick={() => navigate(paths.game.leaderboard(gameId))}
    >
      {t("seasons.gameLadder")}
    </Button>
  );
}
