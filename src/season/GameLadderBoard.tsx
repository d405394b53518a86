import "./season.css";
import { isolateText } from "@/core/format";
import type { Ladder } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Podium } from "@/ui/ladder/Podium";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { RankRow } from "@/ui/ladder/RankRow";
import { TierBadge } from "@/ui/ladder/TierBadge";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { BoardStates } from "./BoardStates";
import { RankGap } from "./RankGap";
import { SeasonLine } from "./SeasonLine";
import { StandingsViews } from "./StandingsViews";
import type { LadderBoard, LadderEntry } from "./seasonRecords";
import type { ExpandableState } from "./useSeasonResource";

interface GameLadderBoardProps {
  ladder: ExpandableState<LadderBoard>;
  onRetry?: () => unknown;
  /**
   * The viewer's own rank. Null if they have none yet; undefined if it is unknown, as for guests.
   */
  mine?: Ladder | null;
  viewerId: string | null;
  openProfile: (publicId: string) => void;
  onPlayRanked?: () => void;
  headingLevel?: 2 | 3;
  /** True if the ranking is the screen's main content. */
  showcase?: boolean;
}

/** A game's leaderboard, with the viewer's own rank. */
export function GameLadderBoard({
  ladder,
  onRetry = ladder.reload,
  mine,
  viewerId,
  openProfile,
  onPlayRanked,
  headingLevel = 3,
  showcase = false,
}: GameLadderBoardProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { data, offline } = ladder;
  if (offline) return <p role="status">{t("seasons.offlineCurrent")}</p>;

  const Heading = `h${headingLevel}` as const;
  const rows = data?.entries ?? [];
  const own = data?.own?.player.publicId === viewerId ? data?.own : null;
  const podium = showcase && hasPodium(rows);
  return (
    <section className="game-ladder">
      <header>
        <Heading className={joinClasses("font-extrabold text-ds-lg", showcase && "sr-only")}>
          {t("leaderboard.ladderTitle")}
        </Heading>
        {showcase && data?.season && <SeasonLine season={data.season} />}
        <p
          className={joinClasses("text-ds-muted text-ds-sm", showcase && mine != null && "sr-only")}
        >
          {t(showcase ? "leaderboard.skill" : "leaderboard.ladderHint")}
        </p>
      </header>
      {mine && <OwnRank ladder={mine} published={own ?? null} />}
      {mine === null && <Unplaced onPlayRanked={onPlayRanked} />}
      <BoardStates
        board={ladder}
        onRetry={onRetry}
        count={rows.length}
        empty={
          <EmptyState icon="trophy" tone="primary" title={t("leaderboard.ladderEmpty")}>
            {t("leaderboard.ladderEmptyHint")}
          </EmptyState>
        }
      >
        <StandingsViews
          key={`${data?.season?.key} ${data?.gameId}`}
          board={ladder}
          rows={rows}
          hasMore={data?.hasMore ?? false}
          viewerId={viewerId}
          showcase={showcase}
          podium={podium && <TopThree rows={rows} viewerId={viewerId} openProfile={openProfile} />}
          renderRow={({ player, rank, tier, points }, compare) => (
            <RankRow
              player={player}
              rank={rank}
              record={tier && t(`rank.tier.${tier}`)}
              value={format(points)}
              unit={t("rank.points")}
              comparison={
                compare &&
                own &&
                player.publicId !== viewerId && (
                  <RankGap measure="points" difference={points - own.points} />
                )
              }
              current={player.publicId === viewerId}
              onOpen={openProfile}
            />
          )}
        />
      </BoardStates>
    </section>
  );
}

/** The podium is only shown if the first three places aren't shared. */
function hasPodium(rows: readonly LadderEntry[]): boolean {
  const [first, second, third, fourth] = rows;
  const isClear = first?.rank === 1 && second?.rank === 2 && third?.rank === 3;
  return isClear && (fourth === undefined || fourth.rank > 3);
}

function OwnRank({ ladder, published }: { ladder: Ladder; published: LadderBoard["own"] }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { season, requiredMatches, points, tier } = ladder;
  const counts = {
    played: format(season?.matches ?? 0),
    required: format(season?.requiredMatches ?? requiredMatches),
  };
  return (
    <div className="own-standing">
      <div className="own-standing__head">
        <strong>{t("leaderboard.mine")}</strong>
        {published && <span>{t("leaderboard.place", { n: format(published.rank) })}</span>}
        <TierBadge tier={tier} className="ms-auto" />
      </div>
      <RankProgress ladder={ladder} />
      {!published && <p>{t("rank.boardQualification", counts)}</p>}
      {published && published.points !== points && (
        <p>{t("rank.publishedPlace", { points: format(published.points) })}</p>
      )}
    </div>
  );
}

function Unplaced({ onPlayRanked }: Pick<GameLadderBoardProps, "onPlayRanked">) {
  const { t } = useTranslation();
  return (
    <div className="own-standing">
      <div className="own-standing__head">
        <Icon name="trophy" size="sm" />
        <strong>{t("leaderboard.unplacedTitle")}</strong>
      </div>
      <p>{t("leaderboard.unplacedHint")}</p>
      {onPlayRanked && (
        <Button size="sm" icon={<Icon name="play" size="sm" />} onClick={onPlayRanked}>
          {t("leaderboard.playRanked")}
        </Button>
      )}
    </div>
  );
}

function TopThree({
  rows,
  viewerId,
  openProfile,
}: Pick<GameLadderBoardProps, "viewerId" | "openProfile"> & { rows: readonly LadderEntry[] }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  return (
    <Podium
      label={t("leaderboard.podium.players")}
      places={rows.slice(0, 3).map(({ player, rank, tier, points }) => ({
        key: player.publicId,
        rank: rank as 1 | 2 | 3,
        figure: (
          <Avatar
            url={player.avatarUrl}
            avatar={player.avatar}
            appearance={player.appearance}
            className="size-full"
          />
        ),
        player,
        value: format(points),
        unit: t("rank.points"),
        caption: tier && t(`rank.tier.${tier}`),
        current: player.publicId === viewerId,
        openLabel: t("friends.openProfile", { name: isolateText(player.name) }),
        onOpen: () => openProfile(player.publicId),
      }))}
    />
  );
}
