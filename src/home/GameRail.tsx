import {
  type CSSProperties,
  type KeyboardEvent,
  startTransition,
  useEffect,
  useRef,
  useState,
} from "react";
import { useCardImpressions } from "@/analytics/useCardImpressions";
import type { GameCard } from "@/catalog/gameCard";
import type { WaitingCounts } from "@/catalog/online/waitingCounts";
import { lateModule } from "@/core/defer/lateModule";
import { useTranslation } from "@/i18n/useTranslation";
import { sidewaysStep } from "@/ui/controls/radioKeys";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { GameTile } from "./GameTile";

interface GameRailProps {
  games: readonly GameCard[];
  waiting: WaitingCounts;
  onOpen: (game: GameCard, slot: number) => void;
}

/** Only for devices with a mouse. */
const mouse = lateModule(() => import("./pullSideways"));

/** Enough to fill the screen and scroll a little. */
const FIRST_TILES = 8;

/**
 * A row of games that scrolls horizontally. Arrow keys move between games; Tab leaves the row, so
 * that keyboard users don't have to pass 40 games.
 */
export function GameRail({ games, waiting, onOpen }: GameRailProps) {
  const { dir } = useTranslation();
  const rail = useRef<HTMLUListElement>(null);
  const impressionOf = useCardImpressions("home");
  const [isWhole, setWhole] = useState(false);
  useEffect(() => whenEndNears(rail.current!, () => startTransition(() => setWhole(true))), []);
  /** Index of the tile that was focused last. */
  const [current, setCurrent] = useState(0);

  function focusOn(slot: number, tile: HTMLElement): void {
    setCurrent(slot);
    // Only for keyboard focus: a pressed tile must not move.
    if (!tile.matches(":focus-visible")) return;
    tile.scrollIntoView({ block: "nearest", inline: "nearest" });
    setWhole(true);
  }

  function moveFocus(event: KeyboardEvent): void {
    const step = sidewaysStep(event.key, dir);
    // Alt with an arrow key is the browser's Back.
    if (step === 0 || event.altKey) return;
    event.preventDefault();
    rail.current!.querySelectorAll("button")[current + step]?.focus();
  }

  return (
    <ul
      ref={rail}
      className="ds-rail ds-game-rail"
      onKeyDown={moveFocus}
      onPointerDown={({ nativeEvent }) => mouse.get()?.pullSideways(rail.current!, nativeEvent)}
    >
      {(isWhole ? games : games.slice(0, FIRST_TILES)).map((game, slot) => (
        <li
          key={game.id}
          ref={impressionOf(game.id, slot)}
          aria-setsize={games.length}
          aria-posinset={slot + 1}
          style={{ "--ds-rail-index": Math.min(slot, FIRST_TILES) } as CSSProperties}
          onFocus={({ target }) => focusOn(slot, target)}
        >
          <GameTile
            game={game}
            waiting={waiting[game.id]}
            tabIndex={slot === current ? 0 : -1}
            onOpen={() => onOpen(game, slot)}
          />
        </li>
      ))}
    </ul>
  );
}

/**
 * Calls `onNear` once, when the last tile is at most one page away. Returns a function that
 * cancels.
 */
function whenEndNears(rail: HTMLElement, onNear: () => void): () => void {
  const look = (entries: readonly IntersectionObserverEntry[]) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    onNear();
  };
  const observer = new IntersectionObserver(look, { root: rail, rootMargin: "0px 100%" });
  if (rail.lastElementChild) observer.observe(rail.lastElementChild);
  return () => observer.disconnect();
}

const PLACEHOLDERS = [1, 2, 3, 4, 5, 6];

export function GameRailSkeleton() {
  return (
    <div className="ds-rail ds-game-rail" aria-hidden="true">
      {PLACEHOLDERS.map((place) => (
        <span key={place} className="ds-game-tile">
          <Skeleton className="ds-game-tile__art" />
          <span className="ds-game-tile__title"> </span>
          <span className="ds-game-tile__kind"> </span>
        </span>
      ))}
    </div>
  );
}
