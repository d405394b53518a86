/*
 * Shows a sheet in which the player ticks further games to search in besides the current one. The
 * outer component turns the queue's maximum into a limit for extra games, and the inner one keeps
 * the ticks as a local draft. Nothing reaches the queue until the button hands the whole draft to
 * `onApply`. The rows come from the catalog, filtered and ranked once when the list mounts.
 */
import { useState } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useGames } from "@/catalog/online/useGames";
import { useWaitingCounts, type WaitingCounts } from "@/catalog/online/waitingCounts";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { Checkbox } from "@/ui/controls/Checkbox";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { Sheet } from "@/ui/overlays/Sheet";
import { CardList } from "@/ui/surfaces/CardList";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import type { QueueView } from "./queueSearch";

interface QueueGamesSheetProps {
  open: boolean;
  /** The game of the current search, which always stays selected. */
  gameId: string;
  queue: QueueView;
  busy: boolean;
  onApply: (gameIds: string[]) => void;
  onClose: () => void;
}

/** Lets the player search in other games at the same time. */
export function QueueGamesSheet(props: QueueGamesSheetProps) {
  const { open, queue, onClose } = props;
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // `maxGames` includes the current game, so 3 leaves room for 2 others. The lower bound keeps a
  // maximum of 0 from giving -1.
  const limit = Math.max(0, queue.maxGames - 1);
  return (
    <Sheet
      open={open}
      title={t("queue.games.title")}
      description={t("queue.games.description", { count: limit, max: format(limit) })}
      onClose={onClose}
    >
      <GameChoice {...props} limit={limit} />
    </Sheet>
  );
}

function GameChoice({
  gameId,
  queue,
  busy,
  limit,
  onApply,
}: QueueGamesSheetProps & { limit: number }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const language = useLanguage();
  const { profiles } = useGames();
  const counts = useWaitingCounts();
  const searched = queue.also.map((also) => also.gameId);
  // The queue's games are only the starting value. If `queue.also` changes later, `searched`
  // follows it but the ticks stay as the player left them.
  const [chosen, setChosen] = useState<readonly string[]>(searched);
  /** Sorted only once, so that rows don't move while the player is tapping. */
  const [games] = useState(() => candidates(profiles, gameId, searched, counts, language));
  // Not a plain equality, because the limit comes from the queue and can fall below the number of
  // ticks already made.
  const isFull = chosen.length >= limit;
  // Compares the two as sets, so ticking the same games in another order is no change. With equal
  // lengths and no duplicates, checking one direction is enough.
  const changed = chosen.length !== searched.length || chosen.some((id) => !searched.includes(id));

  if (games.length === 0) return <EmptyState icon="games" title={t("queue.games.none")} />;

  // The "searching" text needs both the queue and the tick, so it disappears as soon as the player
  // unticks the game. With nobody waiting the result is `false`, and no count is given.
  const factOf = (id: string) => {
    if (searched.includes(id) && chosen.includes(id)) return t("queue.games.searchingHere");
    const waiting = counts[id] ?? 0;
    return waiting > 0 && t("gamesPage.waiting", { count: waiting, n: format(waiting) });
  };
  return (
    <div className="flex flex-col gap-ds-row">
      <CardList>
        {games.map(({ id, names, presentation }) => {
          // A ticked row stays enabled when the limit is reached. Otherwise the player could not
          // swap one game for another.
          const isChosen = chosen.includes(id);
          const game = names[language];
          return (
            <SettingRow
              key={id}
              icon={<GameIcon src={gameArtwork(presentation.artwork, "icon")} className="size-9" />}
              label={game}
              description={factOf(id)}
              control={
                <Checkbox
                  checked={isChosen}
                  label={t("queue.games.select", { game })}
                  disabled={busy || (isFull && !isChosen)}
                  onChange={(on) =>
                    setChosen(on ? [...chosen, id] : chosen.filter((other) => other !== id))
                  }
                />
              }
            />
          );
        })}
      </CardList>
      {isFull && (
        <p className="text-ds-muted text-ds-sm">
          {t("queue.games.limit", { count: limit, max: format(limit) })}
        </p>
      )}
      <Button size="lg" block disabled={busy || !changed} onClick={() => onApply([...chosen])}>
        {t(busy ? "queue.games.applying" : "queue.games.apply")}
      </Button>
    </div>
  );
}

/**
 * Games that can be searched now: selected ones first, then those with the most waiting players.
 */
function candidates(
  profiles: readonly GameProfile[],
  gameId: string,
  searched: readonly string[],
  counts: WaitingCounts,
  language: "fa" | "en",
): GameProfile[] {
  // Sort keys in order of weight, smaller first. The waiting count is negated so that 5 players
  // (-5) come before 2 (-2). Games without a popularity get a huge finite number: two of them
  // differ by 0 and go on to the name, whereas Infinity minus Infinity would be NaN and stop
  // there.
  const order = ({ id, popularity }: GameProfile) => [
    searched.includes(id) ? 0 : 1,
    -(counts[id] ?? 0),
    popularity ?? Number.MAX_SAFE_INTEGER,
  ];
  // `filter` returns a new array, so the sort does not reorder the catalog's own list.
  return profiles
    .filter((profile) => profile.id !== gameId && isQueueable(profile))
    .sort((one, other) => {
      const others = order(other);
      const difference = order(one).map((value, index) => value - others[index]!);
      return (
        difference.find((value) => value !== 0) ??
        one.names[language].localeCompare(other.names[language], language)
      );
    });
}

const isQueueable = ({ online, availability }: GameProfile) =>
  online && availability.available && availability.matchmaking;
