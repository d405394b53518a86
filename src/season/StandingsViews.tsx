import "./season.css";
import { type ReactNode, useEffect, useRef, useState } from "react";
import type { PlayerCard } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { chipVariants } from "@/ui/controls/chipVariants";
import { Icon, type IconName } from "@/ui/icons/Icon";
import type { ExpandableState } from "./useSeasonResource";

interface Row {
  player: PlayerCard;
}

type BoardState = Pick<
  ExpandableState<unknown>,
  "expanded" | "expanding" | "expandFailed" | "expand"
>;

interface StandingsViewsProps<Entry extends Row> {
  board: BoardState;
  rows: readonly Entry[];
  /** True if the server has more than `rows`. */
  hasMore: boolean;
  friends?: readonly Entry[];
  /** Players around the viewer, if the viewer isn't in `rows`. */
  neighbours?: readonly Entry[];
  viewerId: string | null;
  /** Replaces the first three rows. */
  podium?: ReactNode;
  /** With `compare`, the row shows the distance to the viewer. */
  renderRow: (entry: Entry, compare: boolean) => ReactNode;
  /** True if the ranking is the screen's main content. */
  showcase?: boolean;
}

type View = keyof typeof VIEW_ICONS;

const VIEW_ICONS = {
  leaders: "trophy",
  nearby: "target",
  friends: "friends",
} as const satisfies Record<string, IconName>;

const PODIUM_PLACES = 3;
/** A longer list ends with a button that scrolls back to its top. */
const SHORT_LIST = 10;

/**
 * The rows of a leaderboard, with a choice between the top players, those around the viewer, and
 * friends.
 */
export function StandingsViews<Entry extends Row>(props: StandingsViewsProps<Entry>) {
  const {
    board,
    rows,
    hasMore,
    friends = [],
    viewerId,
    podium,
    renderRow,
    showcase = true,
  } = props;
  const { t } = useTranslation();
  const container = useRef<HTMLDivElement>(null);
  const [chosen, setChosen] = useState<View>("leaders");

  const nearby = rowsNear(props);
  const views: readonly View[] = [
    "leaders",
    ...(showcase && nearby.length > 0 ? (["nearby"] as const) : []),
    ...(friends.length > 0 ? (["friends"] as const) : []),
  ];
  const view = views.includes(chosen) ? chosen : "leaders";
  const leaders = podium ? rows.slice(PODIUM_PLACES) : rows;
  const shown = { leaders, nearby, friends }[view];
  const more = useMoreRows(board, leaders.length, container);

  function pick(next: View): void {
    more.forget();
    setChosen(next);
    requestAnimationFrame(() => {
      const isAbove = (container.current?.getBoundingClientRect().top ?? 0) < 0;
      if (showcase || isAbove) container.current?.scrollIntoView({ block: "start" });
    });
  }

  return (
    <div ref={container} tabIndex={-1} className="standings">
      {views.length > 1 && (
        // biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields.
        <div role="group" aria-label={t("leaderboard.views")} className="standings__views">
          {views.map((each) => (
            <button
              key={each}
              type="button"
              aria-pressed={each === view}
              className={chipVariants({ className: "ds-tone-primary px-3" })}
              onClick={() => pick(each)}
            >
              <Icon name={VIEW_ICONS[each]} size="sm" />
              {t(`leaderboard.${each}`)}
            </button>
          ))}
        </div>
      )}
      {view === "leaders" && podium}
      <ol className="standings__rows">
        {shown.map((entry) => (
          <li
            key={entry.player.publicId}
            data-own={entry.player.publicId === viewerId || undefined}
          >
            {renderRow(entry, view !== "leaders")}
          </li>
        ))}
      </ol>
      {view === "leaders" && hasMore && !board.expanded && (
        <>
          {board.expandFailed && (
            <p role="alert" className="text-center text-ds-muted text-ds-sm">
              {t("leaderboard.moreFailed")}
            </p>
          )}
          <Button
            variant="neutral"
            block
            busy={board.expanding}
            icon={<Icon name="expand" size="sm" />}
            onClick={more.ask}
          >
            {t(board.expandFailed ? "common.retry" : "leaderboard.more")}
          </Button>
        </>
      )}
      {view === "leaders" && !(hasMore && !board.expanded) && rows.length > SHORT_LIST && (
        <Button
          variant="ghost"
          icon={<Icon name="expand" size="sm" className="rotate-180" />}
          onClick={() => {
            container.current?.focus({ preventScroll: true });
            container.current?.scrollIntoView({ block: "start" });
          }}
        >
          {t("leaderboard.toTop")}
        </Button>
      )}
    </div>
  );
}

/** Number of players shown above and below the viewer. */
const AROUND = 2;

/** Returns nothing if the result would be the whole list. */
function rowsNear<Entry extends Row>({
  rows,
  neighbours = [],
  viewerId,
}: StandingsViewsProps<Entry>): readonly Entry[] {
  const own = rows.findIndex(({ player }) => player.publicId === viewerId);
  if (own < 0) return neighbours;
  const near = rows.slice(Math.max(0, own - AROUND), own + AROUND + 1);
  return near.length < rows.length ? near : [];
}

/** Loads the long list, and then moves the focus to its first new row. */
function useMoreRows(
  { expanded, expandFailed, expand }: BoardState,
  length: number,
  container: { current: HTMLElement | null },
) {
  const seen = useRef<number | null>(null);
  useEffect(() => {
    if (expandFailed) seen.current = null;
    if (!expanded || seen.current === null) return;
    const rows = container.current?.querySelectorAll<HTMLElement>(".standings__rows > li > button");
    const first = rows?.[seen.current];
    seen.current = null;
    first?.focus({ preventScroll: true });
  }, [expanded, expandFailed, container]);
  return {
    ask() {
      seen.current = length;
      expand();
    },
    forget() {
      seen.current = null;
    },
  };
}
