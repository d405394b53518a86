import {
  type CSSProperties,
  type FocusEvent,
  startTransition,
  useEffect,
  useRef,
  useState,
} from "react";
import type { GameCard } from "@/catalog/gameCard";
import type { WaitingCounts } from "@/catalog/online/waitingCounts";
import { useCardImpressions } from "@/catalog/useCardImpressions";
import { Skeleton } from "@/ui/surfaces/Skeleton";
import { GameTile } from "./GameTile";
import { useDragScroll } from "./useDragScroll";

interface GameRailProps {
  games: readonly GameCard[];
  waiting: WaitingCounts;
  onOpen: (game: GameCard, slot: number) => void;
}

/** What a phone shows at once, and some way beyond it. */
const FIRST_TILES = 8;

/** Games side by side; fingers, wheels and a mouse move them along. */
export function GameRail({ games, waiting, onOpen }: GameRailProps) {
  const rail = useRef<HTMLUListElement>(null);
  const impressionOf = useCardImpressions("home");
  useDragScroll(rail);
  const [isWhole, setWhole] = useState(false);
  useEffect(() => whenEndNears(rail.current!, () => startTransition(() => setWhole(true))), []);

  function followKeys({ target }: FocusEvent<HTMLElement>): void {
    // What a finger presses must not move away from under it.
    if (!target.matches(":focus-visible")) return;
    target.scrollIntoView({ block: "nearest", inline: "nearest" });
    setWhole(true);
  }

  return (
    <ul ref={rail} className="ds-rail ds-game-rail" onFocus={followKeys}>
      {(isWhole ? games : games.slice(0, FIRST_TILES)).map((game, slot) => (
        <li
          key={game.id}
          ref={impressionOf(game.id, slot)}
          aria-setsize={games.length}
          aria-posinset={slot + 1}
          style={{ "--ds-rail-index": Math.min(slot, FIRST_TILES) } as CSSProperties}
        >
          <GameTile game={game} waiting={waiting[game.id]} onOpen={() => onOpen(game, slot)} />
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
