import type { IconName } from "@/ui/icons/Icon";
import type { SeatView } from "./seatView";

/** What a seat is doing, in two words and a colour. */
export interface SeatTag {
  tone: "away" | "thinking" | "turn" | "go";
  icon?: IconName;
  textKey: string;
  /** For a card with little room. */
  shortKey?: string;
}

/** Nothing for a player who merely waits. */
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
