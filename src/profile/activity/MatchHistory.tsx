/*
 * Lists finished matches with a filter by kind, a result badge and, for some, a button that opens
 * the rewards. Filtering happens on the matches loaded so far, and more can be requested below the
 * list. A failed load draws no error here: the active matches section gets the same state and
 * offers the retry. Rows pass their match id upwards, as the rewards sheet belongs to the page.
 */
import { useState } from "react";
import type { MatchHistoryState } from "@/account/matchHistory";
import type { FinishedMatch } from "@/account/myMatches";
import type { GameCard } from "@/catalog/gameCard";
import { joinForLocale } from "@/core/joinForLocale";
import { useDateTimeFormat, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import type { Tone } from "@/ui/foundations/tones";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { PageSection } from "@/ui/surfaces/PageSection";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { matchNames } from "./matchNames";
import { NoMatches } from "./NoMatches";

type Kind = FinishedMatch["kind"];

/**
 * Also the source of the filter options, so the order of the keys is the order of the segments
 * after "all". The Record type makes a kind without a tone a compile error.
 */
const KIND_TONES: Readonly<Record<Kind, Tone>> = {
  ranked: "special",
  friendly: "primary",
  bot: "neutral",
  same_device: "info",
};

/**
 * Gives "all", "ranked", "friendly", "bot", "same_device". The cast is needed because Object.keys
 * is typed as returning plain strings.
 */
const FILTERS = ["all", ...(Object.keys(KIND_TONES) as Kind[])] as const;
type Filter = (typeof FILTERS)[number];

interface MatchHistoryProps {
  history: MatchHistoryState;
  cardOf: (gameId: string) => GameCard | undefined;
  onOpenRewards: (matchId: string) => void;
}

export function MatchHistory({ history, cardOf, onOpenRewards }: MatchHistoryProps) {
  const { t } = useTranslation();
  const [filter, setFilter] = useState<Filter>("all");
  const { matches, failed, hasMore, loadMore, loadingMore } = history;
  // Matches that haven't loaded look like an empty list here, so `content` has to check `matches`
  // itself to tell loading from having no history.
  const finished = matches?.finished ?? [];
  const shown = finished.filter(({ kind }) => filter === "all" || kind === filter);

  const content = () => {
    // On failure this yields false, which React renders as nothing, so the skeleton doesn't stay
    // up forever.
    if (!matches) return !failed && <RankSkeleton rows={3} />;
    if (finished.length === 0) {
      return (
        !failed && <NoMatches icon="timer" tone="neutral" title={t("activity.historyEmpty")} />
      );
    }
    // The filter hides all loaded matches, but later ones may still fit. With five ranked matches
    // loaded and the filter on "bot", this notice appears, and the button to load more stays if
    // `hasMore` is set.
    if (shown.length === 0) return <EmptyState icon="search" title={t("activity.filterEmpty")} />;
    return (
      <CardList>
        <ul className="divide-y divide-ds-line">
          {shown.map((match) => (
            <FinishedRow
              key={match.id}
              match={match}
              card={cardOf(match.gameId)}
              onOpenRewards={onOpenRewards}
            />
          ))}
        </ul>
      </CardList>
    );
  };

  return (
    <PageSection title={t("activity.history")}>
      {finished.length > 0 && (
        <SegmentedControl
          size="sm"
          label={t("activity.filterLabel")}
          value={filter}
          onChange={setFilter}
          options={FILTERS.map((value) => ({ value, label: t(`activity.filter.${value}`) }))}
        />
      )}
      {content()}
      {hasMore && finished.length > 0 && (
        <Button variant="ghost" block disabled={loadingMore} onClick={loadMore}>
          {t("activity.loadMore")}
        </Button>
      )}
    </PageSection>
  );
}

interface FinishedRowProps {
  match: FinishedMatch;
  card: GameCard | undefined;
  onOpenRewards: (matchId: string) => void;
}

function FinishedRow({ match, card, onOpenRewards }: FinishedRowProps) {
  const { t, language } = useTranslation();
  const date = useDateTimeFormat({ dateStyle: "medium" });
  const { id, kind, source, finishedAt } = match;
  // A missing finish time becomes an empty string, which parses to NaN. The isFinite check below
  // then passes false instead of a date, because formatting NaN would throw a RangeError.
  const at = Date.parse(finishedAt ?? "");
  // Matches from either of these two sources get no rewards button.
  const isOnDevice = source === "local" || source === "device";
  return (
    <li className="match-row">
      {card ? (
        <GameIcon src={card.iconArtwork} className="size-12 shrink-0" />
      ) : (
        <span className="size-12 shrink-0" />
      )}
      <span className="match-row__copy">
        <span className="line-clamp-2 font-extrabold leading-snug">
          {card?.title ?? t("gamesPage.unavailable")}
        </span>
        <span className="text-ds-muted text-ds-xs">
          {joinForLocale(language, [
            matchNames(match, { t, language }),
            Number.isFinite(at) && date.format(at),
          ])}
        </span>
      </span>
      <span className="match-row__end">
        <Badge size="sm" tone={KIND_TONES[kind] ?? "neutral"}>
          {t(`activity.kind.${kind}`)}
        </Badge>
        <ResultBadge match={match} />
        {!isOnDevice && (
          <Button variant="ghost" size="sm" onClick={() => onOpenRewards(id)}>
            {t("matchRewards.open")}
          </Button>
        )}
      </span>
    </li>
  );
}

/**
 * Covers the plain results. A loss with a known place is handled earlier in ResultBadge and
 * doesn't use this table.
 */
const RESULT_TONES = { win: "success", loss: "danger", draw: "neutral" } as const;

function ResultBadge({ match: { myResult, myPlace } }: { match: FinishedMatch }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // A loss with a place tells more than the word alone: place 3 of 4 is shown as those two
  // numbers, without the danger tone. A win or a draw keeps its own badge even if a place is
  // known.
  if (myResult === "loss" && myPlace) {
    const values = { place: format(myPlace.place), of: format(myPlace.of) };
    return (
      <Badge size="sm" data-testid="history-place">
        {t("activity.result.place", values)}
      </Badge>
    );
  }
  // Must come before the lookup below, as a match without a result has neither a tone nor a text.
  if (!myResult) return null;
  return (
    <Badge size="sm" tone={RESULT_TONES[myResult]}>
      {t(`activity.result.${myResult}`)}
    </Badge>
  );
}
