/*
 * Lets the player choose the number of seats for a room and then asks the parent to create it. The
 * sheet keeps no state: `open` and `seats` come from the parent, and each choice goes back through
 * a callback.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Card } from "@/ui/surfaces/Card";
import { gameArtwork } from "../gameArtwork";
import type { GameProfile } from "../online/gameProfile";
import { SeatCountChoice } from "../setup/SeatCountChoice";

interface RoomSheetProps {
  open: boolean;
  game: GameProfile;
  title: string;
  /**
   * Should be one of `game.roomSeatCounts`, since those are the choices offered.
   */
  seats: number;
  onSeatsChange: (seats: number) => void;
  onClose: () => void;
  /**
   * Takes no arguments, so the parent creates the room with the `seats` that it holds itself.
   */
  onCreate: () => void;
}

/** Opens a table that friends find by its code. */
export default function RoomSheet({ open, game, title, seats, ...on }: RoomSheetProps) {
  const { t } = useTranslation();
  return (
    <Sheet
      open={open}
      onClose={on.onClose}
      title={t("hub.roomTitle")}
      description={t("hub.roomDescription")}
      fitKeyboard
    >
      <Card pad="lg" className="flex flex-col gap-ds-row">
        <div className="flex items-center gap-3">
          <GameIcon src={gameArtwork(game.presentation.artwork, "icon")} eager />
          <div>
            <p className="font-extrabold">{title}</p>
            <p className="text-ds-xs text-ds-muted">{t("hub.createRoomHint")}</p>
          </div>
        </div>
        <SeatCountChoice
          seatCounts={game.roomSeatCounts}
          value={seats}
          onChange={on.onSeatsChange}
          labelKey="hub.roomSeats"
        />
        <Button
          variant="special"
          block
          onClick={() => {
            // The parent is told to close the sheet before it is told to create the room, so
            // `onCreate` has the last word if both change the same state.
            on.onClose();
            on.onCreate();
          }}
        >
          {t("hub.createRoom")}
        </Button>
      </Card>
    </Sheet>
  );
}
