import type { IconName } from "@/ui/icons/Icon";
import type { SeatView } from "./seatView";

/** What a player is doing, as a short label with a colour. */
export interface SeatTag {
  tone: "away" | "thinking" | "turn" | "go";
  icon?: IconName;
  textKey: string;
  /** For narrow cards. */
  shortKey?: string;
}

/** Returns null for a player who is only waiting. */
export function seatTag(view: SeatView, concurrent: boolean, race: boolean): SeatTag | null {
  if (view.out || view.connection === "disconnected") {
    const [long, short] = view.out ? ["left", "gone"] : ["away", "offline"];
    return {
      tone: "away",
      icon: "offline",
      textKey: `match.seat.${long}`,
      shortKey: `match.seat.${short}`,
    };
  }
  if (view.thinking) return { tone: "thinking", textKey: "match.seat.thinking" };
  if (!view.active) return null;
  if (view.isYou) return { tone: "go", icon: "play", textKey: "match.seat.yourTurn" };
  if (race) return { tone: "go", icon: "play", textKey: "match.seat.playing" };
  if (concurrent) return { tone: "turn", icon: "timer", textKey: "match.seat.choosing" };
  return { tone: "go", icon: "play", textKey: "match.seat.theirTurn" };
}
