import type { CardCode } from "../../cards/identity";
import type { HokmState, ResolvedTrick } from "../rules";

/** The event to animate when a new state arrives; `sync` means none. */
export type DisplayCue =
  | { kind: "sync" }
  | { kind: "deal" }
  | { kind: "play"; seat: number; card: CardCode }
  | { kind: "trick"; resolved: ResolvedTrick };

export function displayCueFor(
  before: HokmState | null,
  next: HokmState,
  moved: boolean,
): DisplayCue {
  if (!before || !moved) return { kind: !before && next.moveSeq === 0 ? "deal" : "sync" };
  const resolved = next.lastTrick ?? next.lastHand?.finalTrick;
  const { plays } = next.trick;
  if (before.phase === "playing" && plays.length === 0 && resolved) {
    return { kind: "trick", resolved };
  }
  if (before.phase === "trump" && next.phase === "playing") return { kind: "deal" };
  const last = plays.at(-1);
  if (last && plays.length > before.trick.plays.length) return { kind: "play", ...last };
  return { kind: "sync" };
}
