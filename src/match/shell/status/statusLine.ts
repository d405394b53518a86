import type { TableStatus } from "@/runtime/contract";
import type { IconName } from "@/ui/icons/Icon";
import type { SeatView } from "../seats/seatView";

interface StatusFacts {
  seats: readonly SeatView[];
  isYourTurn: boolean;
  finished: boolean;
  status: TableStatus | null;
  /** A short hint for this move. */
  tip: string | null;
  race: boolean;
}

/** What the status bar says. */
export interface StatusLine {
  label: { textKey: string; name?: string } | null;
  icon: IconName;
  note: TableStatus | null;
  /** Shown in place of the label's text. */
  tip: string | null;
  tone: "alert" | "active" | "idle";
  /** The only seat that acts. */
  acting: SeatView | null;
}

/** Puts the situation of a table into one label and one note. */
export function statusLine(facts: StatusFacts): StatusLine {
  const { seats, isYourTurn, finished, status, tip } = facts;
  const active = seats.filter((seat) => seat.active);
  const acting = active.length === 1 ? active[0]! : null;
  // The game says something of its own: the tip takes the place of "your turn", not of that.
  const tipInLabel = !finished && isYourTurn && acting && status?.text ? tip : null;
  const note = finished ? null : tip && !tipInLabel ? { text: tip, tone: "active" } : status;
  const { icon, ...label } = labelOf(facts, active.length, acting);
  return {
    label: label.textKey ? { textKey: label.textKey, name: label.name } : null,
    icon: note?.tone === "alert" ? "warning" : icon,
    note,
    tip: tipInLabel,
    tone: note?.tone === "alert" ? "alert" : isYourTurn && !finished ? "active" : "idle",
    acting,
  };
}

interface Label {
  icon: IconName;
  textKey?: string;
  name?: string;
}

function labelOf(
  { finished, isYourTurn, race }: StatusFacts,
  activeCount: number,
  acting: SeatView | null,
): Label {
  if (finished) return { icon: "check", textKey: "match.finished" };
  if (activeCount > 1) {
    const textKey = isYourTurn || race ? "match.allAtOnce" : "match.waitingForAll";
    return { icon: "friends", textKey };
  }
  if (isYourTurn) return { icon: "flag", textKey: "match.yourTurn" };
  if (!acting) return { icon: "timer" };
  return acting.thinking
    ? { icon: "bot", textKey: "match.botThinking", name: acting.name }
    : { icon: "timer", textKey: "match.turnOf", name: acting.name };
}
