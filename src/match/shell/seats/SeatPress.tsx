import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { useTablePlayer } from "../tablePlayers";
import type { SeatView } from "./seatView";

/**
 * Opens a player's profile on tap, and a menu of actions on long press. It's an overlay, so that
 * the layout is the same for seats that can't be pressed.
 */
export function SeatPress({ view }: { view: SeatView }) {
  const { t } = useTranslation();
  const players = useTablePlayer(view);
  const { publicId, name } = view;
  if (!players || publicId === null) return null;
  return (
    <Pressable
      label={t("friends.openProfile", { name })}
      scale="none"
      className="game-seat__press"
      onClick={() => players.openProfile(publicId)}
      onHold={() => players.openActions(view)}
    />
  );
}
