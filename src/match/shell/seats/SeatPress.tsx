import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { useTablePlayer } from "../tablePlayers";
import type { SeatView } from "./seatView";

/**
 * A press on a player opens their profile, holding it what one can do about them. Lies over whatever
 * shows the player, so that it is laid out alike whether it can be pressed or not.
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
