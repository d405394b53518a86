import { type ReactNode, Suspense, useCallback, useEffect, useState } from "react";
import { lateJourney } from "@/analytics/lateJourney";
import { cardRouteOf, deviceRouteOf } from "@/catalog/cardRoutes";
import type { GameCard } from "@/catalog/gameCard";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { withTexts } from "@/i18n/texts";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { OfflineReadiness } from "./useOfflineReadiness";

const DevicePickerSheet = lazyWithPreload(
  withTexts(() => import("../device/DevicePickerSheet"), "play", "match", "refine", "library"),
);

interface CardSetting {
  /** Name of the list, for statistics. */
  surface: string;
  /** Pages of games aren't available, so cards open tables on this device. */
  deviceOnly: boolean;
  offline: boolean;
  readiness: OfflineReadiness;
}

interface CardOpening {
  /** Whether the card opens a table on this device instead of the game's page. */
  opensTable: (card: GameCard) => boolean;
  /** `slot` is the card's position in the list. */
  open: (card: GameCard, slot: number) => void;
  /** Must be rendered by the screen. Asks how to play if there are several ways. */
  picker: ReactNode;
}

/** Handles presses on game cards. */
export function useOpenCard(setting: CardSetting): CardOpening {
  const { surface, deviceOnly, offline, readiness } = setting;
  const navigate = useAppNavigate();
  /** The game shown in the sheet; undefined until the first press. */
  const [picked, setPicked] = useState<GameCard | null>();

  // Preloaded, in case the connection is lost later.
  useEffect(() => whenIdle(() => DevicePickerSheet.preload()), []);

  const opensTable = useCallback(
    (card: GameCard) => deviceOnly && (card.solo || card.bot),
    [deviceOnly],
  );
  const open = useCallback(
    (card: GameCard, slot: number) => {
      lateJourney.use((journey) => journey.cardOpen(surface, card.id, slot));
      if (!opensTable(card)) return navigate(cardRouteOf(card));
      const route = deviceRouteOf(card);
      if (route) navigate(route);
      else setPicked(card);
    },
    [opensTable, navigate, surface],
  );

  const picker = picked !== undefined && (
    <Suspense>
      <DevicePickerSheet
        game={picked}
        readiness={readiness}
        offline={offline}
        onClose={() => setPicked(null)}
        onStart={(route, startOver) => {
          setPicked(null);
          navigate(route, startOver && { state: { startOver } });
        }}
      />
    </Suspense>
  );
  return { opensTable, open, picker };
}
