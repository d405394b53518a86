import { useId } from "react";

const TILE = 64;
const CENTRE = TILE / 2;
const POINTS = 16;
/** Radius of the inner corners of an eight-pointed star, relative to the outer ones. */
const INNER = Math.SQRT1_2 / Math.cos(Math.PI / 8);

/** Two concentric stars. */
const STARS = [CENTRE, TILE / 5].map(starPoints);

function starPoints(radius: number): string {
  return Array.from({ length: POINTS }, (_, corner) => {
    const angle = (corner * Math.PI) / 8;
    const reach = corner % 2 === 0 ? radius : radius * INNER;
    const x = CENTRE + reach * Math.cos(angle);
    const y = CENTRE + reach * Math.sin(angle);
    return `${x.toFixed(2)},${y.toFixed(2)}`;
  }).join(" ");
}

/** A pattern of eight-pointed stars in the text's colour. */
export function SiteOrnament({ className }: { className?: string }) {
  const id = `khatam-${useId().replace(/[^\w-]/g, "")}`;
  return (
    <svg className={className} aria-hidden="true" focusable="false">
      <defs>
        <pattern id={id} width={TILE} height={TILE} patternUnits="userSpaceOnUse">
          {STARS.map((points) => (
            <polygon
              key={points}
              points={points}
              fill="none"
              stroke="currentColor"
              strokeWidth={1}
            />
          ))}
        </pattern>
      </defs>
      <rect width="100%" height="100%" fill={`url(#${id})`} />
    </svg>
  );
}
