/*
 * Lists a player's games with their records and ranks, in an order that the viewer can choose. The
 * records and ladders come from the profile, the titles and artwork from the game cards, and
 * orderRecords joins them into one entry per row. Before that, the component settles the cases
 * without a list: no games, cards still loading, cards failed, and no entry left after joining.
 */
import { useState } from "react";
import { useGameCards } from "@/catalog/online/useGames";
import { joinForLocale } from "@/core/joinForLocale";
import type { Ladder } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { RankProgress } from "@/ui/ladder/RankProgress";
import { TierBadge } from "@/ui/ladder/TierBadge";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { type GameEntry, orderRecords, RECORD_ORDERS, type RecordOrder } from "./gameRecords";
import type { GameRecord } from "./playerProfile";

const MAX_PLACEHOLDERS = 3;
/**
 * Object.entries types its keys as plain strings; the cast restores the order names that setOrder
 * accepts.
 */
const ORDERS = Object.entries(RECORD_ORDERS) as [RecordOrder, { label: string }][];

interface ProfileGameRecordsProps {
  games: readonly GameRecord[];
  /** Keyed by game. */
  ranks?: Readonly<Record<string, Ladder>>;
  /** Opens the list of games; only on the player's own profile. */
  onChooseGame?: () => void;
}

export function ProfileGameRecords({ games, ranks = {}, onChooseGame }: ProfileGameRecordsProps) {
  const { t } = useTranslation();
  const { cards, loading, failed, reload } = useGameCards();
  const [order, setOrder] = useState<RecordOrder>("rank");

  // A game can have a record, a rank or both, so the ids are merged without duplicates: records
  // for a and b with ranks for b and c give 3.
  const count = new Set([...games.map(({ gameId }) => gameId), ...Object.keys(ranks)]).size;
  if (count === 0) {
    // The callback is passed only for the player's own profile, so its absence selects the text
    // about another player, without a button.
    if (!onChooseGame) return <EmptyState icon="board" title={t("profile.playerNoGames")} />;
    return (
      <EmptyState
        icon="board"
        title={t("profile.noGames")}
        action={<Button onClick={onChooseGame}>{t("activity.findGame")}</Button>}
      >
        {t("profile.noGamesHint")}
      </EmptyState>
    );
  }
  // Five games give three placeholder rows, two games give two.
  if (loading) return <ListSkeleton rows={Math.min(count, MAX_PLACEHOLDERS)} />;
  // If cards are present despite the failure, the list is still built from them.
  if (failed && cards.length === 0) {
    return <RetryState message={t("gamesPage.loadFailed")} onRetry={reload} />;
  }
  const entries = orderRecords(games, ranks, cards, order);
  // The count was above zero, so the player has games, but none can be shown. That needs another
  // text than "no games".
  if (entries.length === 0) {
    return <EmptyState icon="board" title={t("profile.unavailableGames")} />;
  }
  // The order control needs at least two entries and one record; with ranks alone it isn't
  // offered.
  return (
    <>
      {entries.length > 1 && entries.some(({ record }) => record) && (
        <SegmentedControl
          size="sm"
          label={t("profile.orderBy")}
          value={order}
          options={ORDERS.map(([value, { label }]) => ({ value, label: t(label) }))}
          onChange={setOrder}
        />
      )}
      <ul className="flex flex-col gap-2" data-testid="game-records">
        {entries.map((entry) => (
          <GameRecordRow key={entry.card.id} {...entry} />
        ))}
      </ul>
    </>
  );
}

function GameRecordRow({ card, record, ladder }: GameEntry) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const place = ladder?.season?.place;
  // A row may lack a record or a place; those entries are then falsy values in this list. With 12
  // wins in 20 games and a winRate of 60, the second fact is 60 / 100 = 0.6, shown as 60%.
  const facts = [
    record && t("profile.record", { wins: format(record.wins), games: format(record.games) }),
    record && percent.format(record.winRate / 100),
    place != null && t("rank.monthPlace", { n: format(place) }),
  ];
  return (
    <li className="ds-card flex items-center gap-3 p-ds-row">
      <GameIcon src={card.iconArtwork} className="size-12" />
      <span className="flex min-w-0 flex-1 flex-col gap-1">
        <span className="flex items-center justify-between gap-2">
          <span className="truncate font-extrabold">{card.title}</span>
          {ladder && <TierBadge tier={ladder.tier} />}
        </span>
        <span className="text-ds-muted text-ds-xs">{joinForLocale(language, facts)}</span>
        {ladder && <RankProgress ladder={ladder} />}
      </span>
    </li>
  );
}
