import type { SeatMark as Mark } from "@/runtime/contract";

interface SeatMarkProps {
  mark?: Mark;
  /** Shown if the game has no mark of its own. */
  label: string;
  color: string;
}

/** The symbol of a player: a disc, a drawn piece or a few letters. */
export function SeatMark({ mark, label, color }: SeatMarkProps) {
  if (!mark) return <>{label}</>;
  if (mark.kind === "label") {
    // Small letters need a lighter colour than a disc to be readable.
    const light = `color-mix(in oklab, ${color}, white 45%)`;
    return <span style={{ color: light }}>{mark.text}</span>;
  }
  const fill = mark.color ?? color;
  if (mark.kind === "disc") return <span className="game-seat-disc" style={{ background: fill }} />;
  return (
    <svg viewBox={mark.viewBox} fill={fill} aria-hidden="true">
      {mark.paths.map((path) => (
        <path key={path} d={path} />
      ))}
    </svg>
  );
}
