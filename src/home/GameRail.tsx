import { type CSSProperties, useRef } from "react";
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

/** Games side by side; fingers, wheels and a mouse move them along. */
export function GameRail({ games, waiting, onOpen }: GameRailProps) {
  const rail = useRef<HTMLUListElement>(null);
  const impressionOf = useCardImpressions("home");
  useDragScroll(rail);
  return (
    <ul ref={rail} className="ds-rail ds-game-rail">
      {games.map((game, slot) => (
        <li
          key={game.id}
          ref={impressionOf(game.id, slot)}
          style={{ "--ds-rail-index": slot } as CSSProperties}
        >
          <GameTile game={game} waiting={waiting[game.id]} onOpen={() => onOpen(game, slot)} />
        </li>
      ))}
    </ul>
  );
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
