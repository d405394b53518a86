/*
 * Asks for another bot level in a sheet, passing on the level stored for the game and keeping the
 * number of seats fixed: `seats` is the only count on offer, and the change handler does nothing.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Sheet } from "@/ui/overlays/Sheet";
import { BotLevelChoice, type BotLevelStart } from "../setup/BotLevelChoice";
import { storedBotLevel } from "../setup/botLevel";

interface BotLevelSheetProps {
  open: boolean;
  gameId: string;
  seats: number;
  onClose: () => void;
  onStart: (start: BotLevelStart) => void;
}

export function BotLevelSheet({ open, gameId, seats, onClose, onStart }: BotLevelSheetProps) {
  const { t } = useTranslation();
  return (
    <Sheet open={open} title={t("botLevel.changeLevel")} onClose={onClose}>
      <BotLevelChoice
        seatCounts={[seats]}
        seats={seats}
        onSeatsChange={() => {}}
        remembered={storedBotLevel(gameId)}
        onStart={onStart}
      />
    </Sheet>
  );
}
