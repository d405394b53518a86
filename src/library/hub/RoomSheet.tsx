/*
 * Offers two ways into a room: creating one with a chosen number of seats, or joining with a
 * friend's code. The parent owns the open state and the seats; only the typed code lives here.
 * Either action first asks the parent to close the sheet and then reports what was chosen. Signing
 * in is left to the parent as well.
 */
import { useState } from "react";
import type { GameProfile } from "@/catalog/online/gameProfile";
import { useTranslation } from "@/i18n/useTranslation";
import { SeatCountChoice } from "@/match/setup/SeatCountChoice";
import { InviteCodeForm } from "@/social/invite/InviteCodeForm";
import { isInviteCode, normalizeInviteCode } from "@/social/invite/inviteCode";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { Button } from "@/ui/buttons/Button";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Sheet } from "@/ui/overlays/Sheet";
import { Card } from "@/ui/surfaces/Card";

interface RoomSheetProps {
  open: boolean;
  game: GameProfile;
  title: string;
  seats: number;
  onSeatsChange: (seats: number) => void;
  onClose: () => void;
  onCreate: () => void;
  onJoin: (code: string) => void;
}

/** Creates a room for friends, or joins one by code. */
export default function RoomSheet({ open, game, title, seats, ...on }: RoomSheetProps) {
  const { t } = useTranslation();
  const [typed, setTyped] = useState("");
  // The check uses the normalized code while the field keeps the text as typed. The result affects
  // only the look of the create button, which steps back once a code is complete but still works.
  const hasCode = isInviteCode(normalizeInviteCode(typed));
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
          variant={hasCode ? "ghost" : "special"}
          block
          onClick={() => {
            // Creating does not close the sheet by itself, so without this call it would stay
            // open, for example while a guest is asked to sign in.
            on.onClose();
            on.onCreate();
          }}
        >
          {t("hub.createRoom")}
        </Button>
      </Card>
      <Card pad="lg" className="mt-ds-row">
        <InviteCodeForm
          inHub
          value={typed}
          onChange={setTyped}
          onJoin={(code) => {
            // The code comes from the form's callback, not from the typed text above.
            on.onClose();
            on.onJoin(code);
          }}
        />
      </Card>
    </Sheet>
  );
}
