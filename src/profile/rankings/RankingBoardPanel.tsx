/*
 * Shows the ranking of the mountain or of one game, with the player's own rank beside it. The
 * panel first needs at least one ranked game from the catalogue; until then a single message,
 * skeleton or empty view replaces both boards. After that it mounts either the mountain's board or
 * a picker with the chosen game's board. Each board reads its own resource and passes it to a
 * shared hook, which adds the player's standing, one retry for both reads and a notice when just
 * the standing failed.
 */
import { useLayoutEffect, useRef } from "react";
import { useMe } from "@/account/useMe";
import type { GameCard } from "@/catalog/gameCard";
import { useGameCards } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSessionToken } from "@/core/session/useSession";
import type { Ladder } from "@/domain/standing";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { GameLadderBoard } from "@/season/GameLadderBoard";
import { useAscentBoard, useCurrentSeason, useSeasonLadder } from "@/season/seasonReads";
import type { SeasonResourceState } from "@/season/useSeasonResource";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import { chipVariants } from "@/ui/controls/chipVariants";
import { RadioGroup } from "@/ui/controls/RadioGroup";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { RetryLine } from "@/ui/surfaces/RetryLine";
import { RetryState } from "@/ui/surfaces/RetryState";
import { DamavandBoard } from "./DamavandBoard";

interface RankingBoardPanelProps {
  mode: "damavand" | "games";
  /** The requested game, which may have no ranking. */
  gameId: string | null;
  /**
   * The panel keeps no selection itself: the picked id has to come back through `gameId` before
   * another board appears.
   */
  onPickGame: (gameId: string) => void;
}

/** The board of the mountain or of a game, with the player's own rank. */
export function RankingBoardPanel({ mode, gameId, onPickGame }: RankingBoardPanelProps) {
  const { t } = useTranslation();
  const { cards, loading, failed, reload } = useGameCards();
  const offline = useOffline();
  // `filter` returns a new array, so the in-place `sort` leaves the order of the shared `cards`
  // untouched.
  const ranked = cards
    .filter((card) => card.ranked)
    .sort((one, other) => one.catalogOrder - other.catalogOrder);
  // This applies to the mountain too, although it shows no game. Offline comes first, since a
  // retry button would be of little use then, and a failure comes before loading. Once there are
  // ranked cards, a later failed or offline state no longer hides the board.
  if (ranked.length === 0) {
    if (offline) return <p role="status">{t("seasons.offlineCurrent")}</p>;
    if (failed) return <RetryState message={t("gamesPage.loadFailed")} onRetry={reload} />;
    if (loading) return <RankSkeleton rows={5} />;
    return <EmptyState icon="games" title={t("gamesPage.emptyCatalog")} />;
  }
  if (mode === "damavand") return <Mountain />;
  // A null, unknown or unranked id falls back to the first game in catalogue order. With games at
  // order 10 and 20 and `gameId` null, the one at 10 is chosen. The list can't be empty here,
  // because that case returned above.
  const chosen = ranked.find(({ id }) => id === gameId) ?? ranked[0]!;
  return (
    <div className="rank-board">
      <GamePicker games={ranked} chosen={chosen.id} onPick={onPickGame} />
      <Game gameId={chosen.id} />
    </div>
  );
}

function Mountain() {
  const board = useAscentBoard();
  const { viewer, current, retry, notice } = useStandingBeside(board);
  // The session is checked as well as the data, so a standing that is still held isn't shown as
  // the player's own when signed out.
  const standing = current.data && viewer.signedIn ? current.data.standing : undefined;
  return (
    <>
      {notice}
      <DamavandBoard
        board={board}
        onRetry={retry}
        mine={standing?.ascent}
        viewerId={viewer.id}
        openProfile={useOpenPlayerProfile()}
      />
    </>
  );
}

function Game({ gameId }: { gameId: string }) {
  const navigate = useAppNavigate();
  const ladder = useSeasonLadder(gameId);
  const { viewer, current, retry, notice } = useStandingBeside(ladder);
  const ranks = viewer.signedIn ? current.data?.standing?.ranks : undefined;
  // Undefined means that the ranks aren't known, because the player is signed out or they haven't
  // loaded. Null means that they are known and have no entry for this game. Keep the two apart, as
  // the board receives both.
  const mine: Ladder | null | undefined = ranks && (ranks[gameId] ?? null);
  return (
    <>
      {notice}
      <GameLadderBoard
        ladder={ladder}
        onRetry={retry}
        mine={mine}
        viewerId={viewer.id}
        openProfile={useOpenPlayerProfile()}
        onPlayRanked={() => navigate(paths.game.hub(gameId))}
        headingLevel={2}
        showcase
      />
    </>
  );
}

/** The player's own rank, which loads separately and can fail separately. */
function useStandingBeside(board: Pick<SeasonResourceState<unknown>, "failed" | "reload">) {
  const { t } = useTranslation();
  const signedIn = useSessionToken() !== null;
  const current = useCurrentSeason();
  // A signed-out player has no rank to miss, and being offline doesn't count as a failure here.
  const isMissing = signedIn && !current.offline && current.failed;
  return {
    viewer: { signedIn, id: useMe().me?.publicId ?? null },
    current,
    // Reloads the board in any case, and the standing only if it is missing. `Promise.all` accepts
    // the plain `false` otherwise. The board's retry covers both reads, so the separate notice is
    // left out while the board itself has failed.
    retry: () => Promise.all([board.reload(), isMissing && current.reload()]),
    notice: isMissing && !board.failed && (
      <RetryLine message={t("leaderboard.error")} onRetry={current.reload} />
    ),
  };
}

interface GamePickerProps {
  games: readonly GameCard[];
  chosen: string;
  onPick: (gameId: string) => void;
}

/** All games with a ranking, in one row that scrolls horizontally. */
function GamePicker({ games, chosen, onPick }: GamePickerProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const row = useRef<HTMLDivElement>(null);
  const option = useRef<HTMLButtonElement>(null);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls again when another game is selected or the list changes, also to another language.
  useLayoutEffect(() => {
    // Both centres are measured at each call, so repeated calls are harmless. If the row spans 0
    // to 300 and the option 400 to 480, the centres are 150 and 440 and the row scrolls by 290.
    // The browser stops at the ends of the row.
    const show = () => {
      // The fonts can finish loading after the picker has gone, when both refs are null.
      if (!row.current || !option.current) return;
      // `scrollIntoView` would also scroll the page, which must stay where the player left it.
      row.current.scrollBy({ left: centreOf(option.current) - centreOf(row.current) });
    };
    show();
    // The options before the selected one have other widths once the font has loaded.
    void document.fonts.ready.then(show);
  }, [chosen, games.length, language]);
  return (
    <RadioGroup
      ref={row}
      label={t("leaderboard.pickGame")}
      value={chosen}
      onChange={onPick}
      checkedRef={option}
      options={games.map(({ id, title }) => ({ value: id, content: title }))}
      className="ds-tone-primary game-picker"
      optionClassName={chipVariants({ className: "shrink-0 px-3" })}
    />
  );
}

function centreOf(element: Element): number {
  const { left, right } = element.getBoundingClientRect();
  return (left + right) / 2;
}
