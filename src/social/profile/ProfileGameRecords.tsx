import { useState } from "react";
import { useGameCards } from "@/catalog/online/useGames";
import { joinForLocale } from "@/core/joinForLocale";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { type GameEntry, orderRecords, RECORD_ORDERS, type RecordOrder } from "./gameRecords";
import type { GameRecord } from "./playerProfile";

const MOST_PLACEHOLDERS = 3;
const ORDERS = Object.entries(RECORD_ORDERS) as [RecordOrder, { label: string }][];

interface ProfileGameRecordsProps {
  games: readonly GameRecord[];
  /** The way to a first game; only on the player's own profile. */
  onChooseGame?: () => void;
}

/** How a player has done in each game. */
export function ProfileGameRecords({ games, onChooseGame }: ProfileGameRecordsProps) {
  const { t } = useTranslation();
  const { cards, loading, failed, reload } = useGameCards();
  const [order, setOrder] = useState<RecordOrder>("played");

  if (games.length === 0) {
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
  if (loading) return <ListSkeleton rows={Math.min(games.length, MOST_PLACEHOLDERS)} />;
  if (failed && cards.length === 0) {
    return <RetryState message={t("gamesPage.loadFailed")} onRetry={reload} />;
  }
  const entries = orderRecords(games, cards, order);
  if (entries.length === 0) {
    return <EmptyState icon="board" title={t("profile.unavailableGames")} />;
  }
  return (
    <>
      {entries.length > 1 && (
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

function GameRecordRow({ card, record }: GameEntry) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const { games, wins, winRate } = record;
  const facts = [
    t("profile.record", { wins: format(wins), games: format(games) }),
    percent.format(winRate / 100),
  ];
  return (
    <li className="ds-card flex items-center gap-3 p-ds-row">
      <GameIcon src={card.iconArtwork} className="size-12" />
      <span className="flex min-w-0 flex-col">
        <span className="truncate font-extrabold">{card.title}</span>
        <span className="text-ds-muted text-ds-xs">{joinForLocale(language, facts)}</span>
      </span>
    </li>
  );
}
