/*
 * Draws a decorative SVG background by repeating one tile over the whole area. The tile combines
 * the six icons of the given kind, placed by index, with fixed dots and plus signs. The full-size
 * rectangle at the end makes the tile visible, since a pattern draws nothing until a fill refers
 * to it. Strokes use the current text colour, so CSS controls the tint.
 */
import { useId } from "react";
import { iconDrawing } from "@/ui/icons/iconRegistry";
import { type ScreenPatternKind, screenPatterns } from "./screenPatterns";

/**
 * Size of the repeated tile in SVG user units. The coordinates below are laid out for it, so
 * change them together.
 */
const TILE = { width: 192, height: 184 };

/** Position and rotation of each icon on the tile. */
const PLACES = [
  "translate(14 18) rotate(-20 12 12)",
  "translate(76 49) rotate(12 12 12)",
  "translate(143 14) translate(12 12) scale(0.75) translate(-12 -12)",
  "translate(149 92) rotate(18 12 12)",
  "translate(31 111) rotate(14 12 12)",
  "translate(95 152) translate(12 12) scale(0.85) rotate(-12) translate(-12 -12)",
];

/** Dots and plus signs in the gaps between the icons. */
const DOTS = [
  [21, 75],
  [170, 154],
];
/**
 * Each plus is a horizontal line, a jump and a vertical line. The first runs from (92, 108) to
 * (100, 108), jumps to (96, 104) and goes down to (96, 112), so it is centred on (96, 108).
 */
const PLUS_MARKS = "M92 108h8m-4-4v8M133 61h8m-4-4v8M57 15h6m-3-3v6M14 160h6m-3-3v6";

/** A faint background pattern. */
export function ScreenPattern({ kind }: { kind: ScreenPatternKind }) {
  // The fill finds the pattern by id across the whole document, so two patterns on one page need
  // different ids.
  const tileId = useId();
  return (
    <svg
      className={kind === "chat" ? "ds-chat-backdrop" : "ds-club-pattern"}
      data-pattern={kind}
      aria-hidden="true"
      focusable="false"
    >
      <pattern id={tileId} {...TILE} patternUnits="userSpaceOnUse">
        <g
          fill="none"
          stroke="currentColor"
          strokeWidth="1.5"
          strokeLinecap="round"
          strokeLinejoin="round"
        >
          {screenPatterns[kind].map((icon, place) => (
            <g key={icon} transform={PLACES[place]}>
              {iconDrawing(icon)}
            </g>
          ))}
          {DOTS.map(([x, y]) => (
            <circle key={x} cx={x} cy={y} r="2" />
          ))}
          <path d={PLUS_MARKS} />
        </g>
      </pattern>
      <rect width="100%" height="100%" fill={`url(#${tileId})`} />
    </svg>
  );
}
