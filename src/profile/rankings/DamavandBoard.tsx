/*
 * Draws the season's player leaderboard: the mountain scene, a notice for the last days, and the
 * standings. The board state supplies entries, friends, neighbours and the viewer's own entry,
 * while the viewer's progress arrives separately in a prop, so the own box can appear before the
 * board has loaded. Without a mountain or season that box stands alone. StandingsViews is keyed by
 * the season, so a new season remounts it with fresh state, and its compare flag decides whether a
 * row shows the gap to the viewer or the friend mark.
 */
import type { PlayerCard } from "@/domain/people";
import type { Ascent } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { BoardStates } from "@/season/BoardStates";
import { SeasonLine } from "@/season/SeasonLine";
import { StandingsViews } from "@/season/StandingsViews";
import type { AscentBoard } from "@/season/seasonRecords";
import type { ExpandableState } from "@/season/useSeasonResource";
import { Avatar } from "@/ui/avatars/Avatar";
import { Icon } from "@/ui/icons/Icon";
import { toMetres } from "@/ui/ladder/altitude";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { AscentRow } from "./AscentRow";
import { OwnClimb, RivalLine } from "./OwnClimb";
import { RankScene } from "./RankScene";

/**
 * With the two caps and the own entry, the map holds at most 5 + 3 + 1 = 9 markers, and fewer when
 * players overlap.
 */
const LEADERS_ON_MAP = 5;
const FRIENDS_ON_MAP = 3;
/**
 * Inclusive: the notice shows with 3 days left but not with 4, and only while the season is live.
 */
const FINAL_DAYS = 3;

interface DamavandBoardProps {
  board: ExpandableState<AscentBoard>;
  onRetry: () => unknown;
  /** The player's own progress. Null: none yet. Undefined: unknown, as for guests. */
  mine?: Ascent | null;
  viewerId: string | null;
  openProfile: (publicId: string) => void;
}

/** The season's leaderboard, shown on a mountain. */
export function DamavandBoard(props: DamavandBoardProps) {
  const { board, onRetry, mine, viewerId, openProfile } = props;
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const { data, offline } = board;
  if (offline) return <p role="status">{t("seasons.offlineCurrent")}</p>;

  // The own entry counts only if it belongs to the current viewer, so a board loaded for someone
  // else does not supply a rank or face here. For a guest the id is null, which matches no entry.
  const own = data?.own?.player.publicId === viewerId ? (data?.own ?? null) : null;
  // The loose comparison excludes both null and undefined. Progress without a counted result is
  // treated as not having started.
  const climbs = mine != null && mine.results > 0;
  // The board's rank is preferred, with the place in the progress record as fallback. The value is
  // false before the first result; the scene then shows the prompt to climb, and without a scene
  // nothing is drawn.
  const box = climbs && <OwnClimb ascent={mine} place={own?.rank ?? mine.place} />;
  const season = data?.season;
  // While the data is missing, the Set is built from undefined and is simply empty.
  const friendIds = new Set(data?.friends.map(({ player }) => player.publicId));
  return (
    <div className="rank-board">
      {data?.mountain && season ? (
        <RankScene
          heading={<SeasonLine season={season} />}
          mountain={data.mountain}
          markers={markersOf(data, viewerId)}
          label={t("damavand.mountainLabel", {
            summit: format(toMetres(data.mountain.summitCm)),
            camps: format(data.mountain.campsCm.length),
          })}
          trail={{
            altitudeCm: climbs ? mine.altitudeCm : null,
            figure: own && <Face player={own.player} />,
          }}
        >
          {box || <p className="text-ds-muted text-ds-sm">{t("leaderboard.climb")}</p>}
          {climbs && <RivalLine board={data} />}
        </RankScene>
      ) : (
        box
      )}
      {season?.recognitionState === "live" && season.daysLeft <= FINAL_DAYS && (
        <p role="status" className="rank-notice">
          <Icon name="timer" size="sm" />
          {t("damavand.finalDays")}
        </p>
      )}
      <BoardStates
        board={board}
        onRetry={onRetry}
        count={data?.entries.length ?? 0}
        empty={
          <EmptyState icon="flag" tone="primary" title={t("damavand.empty")}>
            {t("damavand.emptyHint")}
          </EmptyState>
        }
      >
        <StandingsViews
          key={season?.key}
          board={board}
          rows={data?.entries ?? []}
          hasMore={data?.hasMore ?? false}
          friends={data?.friends}
          neighbours={data?.neighbours}
          viewerId={viewerId}
          renderRow={(entry, compare) => (
            <AscentRow
              entry={entry}
              compareTo={compare ? own : null}
              friend={!compare && friendIds.has(entry.player.publicId)}
              current={entry.player.publicId === viewerId}
              onOpen={openProfile}
            />
          )}
        />
      </BoardStates>
    </div>
  );
}

/** One marker per player, at the latest altitude. */
function markersOf({ entries, friends, own }: AscentBoard, viewerId: string | null) {
  // The order matters: the own entry comes last so that its values win below. Unlike leaders and
  // friends it is not capped, and it is added even without a rank.
  const shown = [
    ...entries.slice(0, LEADERS_ON_MAP),
    ...friends.slice(0, FRIENDS_ON_MAP),
    ...(own ? [own] : []),
  ];
  // A player who is second among the leaders and also the own entry keeps the second position but
  // takes the altitude of the own entry.
  const byPlayer = new Map(shown.map((entry) => [entry.player.publicId, entry]));
  return [...byPlayer].map(([key, { player, altitudeCm }]) => ({
    key,
    altitudeCm,
    figure: <Face player={player} />,
    current: key === viewerId,
  }));
}

function Face({ player: { avatarUrl, avatar, appearance } }: { player: PlayerCard }) {
  return <Avatar url={avatarUrl} avatar={avatar} appearance={appearance} className="size-full" />;
}
