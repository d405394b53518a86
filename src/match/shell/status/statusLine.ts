import type { TableStatus } from "@/runtime/contract";
import type { IconName } from "@/ui/icons/Icon";
import type { SeatView } from "../seats/seatView";

interface StatusFacts {
  seats: readonly SeatView[];
  isYourTurn: boolean;
  finished: boolean;
  status: TableStatus | null;
  tip: string | null;
  /** All players play independently, without turns. */
  race: boolean;
}

interface Label {
  textKey: string;
  name?: string;
}

export interface StatusLine {
  label: Label | null;
  icon: IconName;
  note: TableStatus | null;
  /** Replaces the label's text. */
  tip: string | null;
  tone: "alert" | "active" | "idle";
  /** The seat that has to act, if it's only one. */
  acting: SeatView | null;
}

/** Reduces the status of a table to one label and one note. */
export function statusLine(facts: StatusFacts): StatusLine {
  const { seats, isYourTurn, finished, status, tip } = facts;
  const active = seats.filter((seat) => seat.active);
  const acting = active.length === 1 ? active[0]! : null;
  // If the game has a text of its own, the tip replaces both that text and the label.
  const tipInLabel = !finished && isYourTurn && acting && status?.text ? tip : null;
  const isStatusRedundant =
    finished || tipInLabel !== null || (status?.tone === "waits" && active.length > 0);
  const note =
    tip && !tipInLabel ? { text: tip, tone: "active" } : isStatusRedundant ? null : status;
  const { icon, label } = labelOf(facts, active.length, acting);
  return {
    label,
    icon: note?.tone === "alert" ? "warning" : icon,
    note,
    tip: tipInLabel,
    tone: note?.tone === "alert" ? "alert" : isYourTurn && !finished ? "active" : "idle",
    acting,
  };
}

function labelOf(
  { finished, isYourTurn, race, seats }: StatusFacts,
  activeCount: number,
  acting: SeatView | null,
): { icon: IconName; label: Label | null } {
  if (finished) return { icon: "check", label: { textKey: "match.finished" } };
  if (acting?.thinking) {
    return { icon: "bot", label: { textKey: "match.botThinking", name: acting.name } };
  }
  const icon = activeCount > 1 ? "friends" : isYourTurn ? "flag" : "timer";
  return { icon, label: turnLabel({ seats, isYourTurn, race }) };
}

/** Whose turn it is; null if nobody has to act. */
export function turnLabel({
  seats,
  isYourTurn,
  race,
}: Pick<StatusFacts, "seats" | "isYourTurn" | "race">): Label | null {
  const active = seats.filter((seat) => seat.active);
  if (active.length > 1) {
    return { textKey: isYourTurn || race ? "match.allAtOnce" : "match.waitingForAll" };
  }
  if (isYourTurn) return { textKey: "match.yourTurn" };
  return active[0] ? { textKey: "match.turnOf", name: active[0].name } : null;
}
