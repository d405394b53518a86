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

/** Phones have no mouse. */
const mouse = lateModule(() => import("./pullSideways"));

/** What a phone shows at once, and some way beyond it. */
const FIRST_TILES = 8;

/**
 * Games side by side; fingers, wheels and a mouse move them along. Arrow keys lead from one to the
 * next, and Tab leaves the row: what stands below is not 40 games away.
 */
export function GameRail({ games, waiting, onOpen }: GameRailProps) {
  const { dir } = useTranslation();
  const rail = useRef<HTMLUListElement>(null);
  const impressionOf = useCardImpressions("home");
  const [isWhole, setWhole] = useState(false);
  useEffect(() => whenEndNears(rail.current!, () => startTransition(() => setWhole(true))), []);
  /** The tile that had the focus last. */
  const [current, setCurrent] = useState(0);

  function focusOn(slot: number, tile: HTMLElement): void {
    setCurrent(slot);
    // What a finger presses must not move away from under it.
    if (!tile.matches(":focus-visible")) return;
    tile.scrollIntoView({ block: "nearest", inline: "nearest" });
    setWhole(true);
  }

  function moveFocus(event: KeyboardEvent): void {
    const step = sidewaysStep(event.key, dir);
    // With Alt they are the browser's own way back.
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

/** Tells once that the last tile is at most one page away. Answers how to stop waiting. */
function whenEndNears(rail: HTMLElement, tell: () => void): () => void {
  const look = (entries: readonly IntersectionObserverEntry[]) => {
    if (!entries.some(({ isIntersecting }) => isIntersecting)) return;
    observer.disconnect();
    tell();
  };
  const observer = new IntersectionObserver(look, { root: rail, rootMargin: "0px 100%" });
  if (rail.lastElementChild) observer.observe(rail.lastElementChild);
  return () => observer.disconnect();
}

const PLACEHOLDERS = [1, 2, 3, 4, 5, 6];

/** Keeps the rail's place while its games are chosen. */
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
