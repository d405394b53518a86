/*
 * Draws the frame around a portrait as one decorative SVG in a box of 100 × 100, painted from the
 * bottom up: base, rim, glint, facets, inlay, jewels. The entry in `FRAME_MOTIFS` decides how rich
 * a frame is: without one, base, glint and facets are left out and the rim is thinner.
 */
import "./frames.css";
import type { AvatarFrameId } from "@/domain/appearance";
import { FRAME_MOTIFS } from "./frameMotifs";

/**
 * Quarter turns about the centre (50, 50), so a motif is drawn once and repeated for the other
 * three corners.
 */
const CORNERS = [0, 90, 180, 270];
const CROWN = "M37 15 35 5l8 4 7-8 7 8 8-4-2 10Z";
/**
 * Diamonds on the middle of the sides. Those of `frame-legend` reach from -2 to 102, so their tips
 * are cut off unless the SVG's overflow is visible.
 */
const DIAMONDS = {
  "frame-champagne": ["M50 1l5 5-5 5-5-5Z", "M50 89l5 5-5 5-5-5Z"],
  "frame-legend": [
    "M50-2l7 7-7 7-7-7Z",
    "M95 43l7 7-7 7-7-7Z",
    "M50 88l7 7-7 7-7-7Z",
    "M5 43l7 7-7 7-7-7Z",
  ],
};
const CORNER_STROKES = "M19 10 10 19M81 10l9 9M19 90l-9-9M81 90l9-9";

export function AvatarFrame({ frame }: { frame: AvatarFrameId }) {
  const motif = FRAME_MOTIFS[frame];
  const jewels = frame in DIAMONDS ? DIAMONDS[frame as keyof typeof DIAMONDS] : [];
  // With `pathLength` at 100, the glint's dashes (4 + 6 + 1 + 14 = 25) repeat exactly four times
  // around the square.
  return (
    <svg
      viewBox="0 0 100 100"
      width="100"
      height="100"
      fill="none"
      className="ds-avatar-frame"
      data-style={frame}
      aria-hidden="true"
    >
      {motif && <Square inset={5} radius={30} width={10} part="base" />}
      <Square inset={4} radius={32} width={rimWidth(frame, motif)} part="rim" />
      {motif && (
        <>
          <rect
            x="4"
            y="4"
            width="92"
            height="92"
            rx="32"
            pathLength="100"
            strokeDasharray="4 6 1 14"
            strokeWidth="3"
            strokeLinecap="round"
            className="ds-avatar-frame__glint"
          />
          {CORNERS.map((turn) => (
            <path
              key={turn}
              d={motif}
              transform={`rotate(${turn} 50 50)`}
              className="ds-avatar-frame__facet"
            />
          ))}
          {frame === "frame-crown" && <path d={CROWN} className="ds-avatar-frame__facet" />}
        </>
      )}
      {frame !== "frame-brass" && <Square inset={9} radius={28} width={1.5} part="inlay" />}
      {jewels.map((jewel) => (
        <path key={jewel} d={jewel} className="ds-avatar-frame__jewel" />
      ))}
      {frame === "frame-legend" && (
        <path
          d={CORNER_STROKES}
          strokeWidth="3"
          strokeLinecap="round"
          className="ds-avatar-frame__inlay"
        />
      )}
    </svg>
  );
}

function rimWidth(frame: AvatarFrameId, motif: string | undefined): number {
  // A stroke is centred on its edge: at inset 4, a width of 7 covers 0.5 to 7.5, which still
  // leaves a gap before the inlay, which starts at 8.25.
  if (frame === "frame-legend") return 7;
  return motif ? 5 : 4;
}

interface SquareProps {
  inset: number;
  radius: number;
  width: number;
  part: "base" | "rim" | "inlay";
}

function Square({ inset, radius, width, part }: SquareProps) {
  // The inset counts on both sides: 4 gives a side of 92, the same square as the glint's.
  const side = 100 - 2 * inset;
  return (
    <rect
      x={inset}
      y={inset}
      width={side}
      height={side}
      rx={radius}
      strokeWidth={width}
      className={`ds-avatar-frame__${part}`}
    />
  );
}
