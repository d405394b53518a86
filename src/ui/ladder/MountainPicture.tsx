/*
 * Layers a mountain picture, an SVG with camp lines, and HTML markers in one box. All three rely
 * on the coordinates of SCENE: the SVG uses them as its view box, and placeOf turns them into
 * percentages for the markers. Until the picture has loaded, a drawn mountain takes its place.
 * Screen readers get the whole as one image with the given label.
 */
import "./ladder.css";
import { useState } from "react";
import type { Mountain } from "@/domain/standing";
import { useNumberFormat } from "@/i18n/useFormats";
import { useWorkingPicture } from "@/ui/artwork/useWorkingPicture";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { SCENE, SUMMIT_POINT, shareOfSummit, trailPoint } from "./altitude";
import { MOUNTAIN_BODY, placeOf } from "./MountainTrail";
import { type MountainMarker, placeMarkers } from "./mountainMarkers";
import { mountainSrc } from "./mountainSrc";

/** Height of the snow line on a mountain without camps. */
const SNOW_SHARE = 0.89;
/**
 * Shortens each camp line by this many units at both ends, so that it stops inside the slopes.
 */
const LINE_INSET = 6;

interface MountainPictureProps {
  mountain: Mountain;
  markers?: readonly MountainMarker[];
  label: string;
  className?: string;
}

export function MountainPicture({
  mountain,
  markers = [],
  label,
  className,
}: MountainPictureProps) {
  const { format } = useNumberFormat();
  const picture = useWorkingPicture(mountainSrc);
  // Set only by the load event, so the drawn mountain also stays when there is no source or
  // loading fails.
  const [loaded, setLoaded] = useState(false);
  // Read by index next to `markers` below, so it must hold one point per marker in the same order.
  // A point with a `tie` also gets a line from the marker's x to the tie's x, ending in a dot with
  // a radius of 2.
  const points = placeMarkers(mountain, markers);
  // The last share sets the snow line of the drawn mountain, so the snow starts at the last camp.
  // SNOW_SHARE applies only when the list is empty.
  const camps = mountain.campsCm.map((camp) => shareOfSummit(mountain, camp));
  return (
    <div
      role="img"
      aria-label={label}
      dir="ltr"
      className={joinClasses("ds-mountain", className)}
      data-testid="mountain-view"
    >
      {!loaded && <DrawnMountain snowShare={camps.at(-1) ?? SNOW_SHARE} />}
      {picture.src && (
        <img
          className="ds-mountain__picture"
          src={picture.src}
          onLoad={() => setLoaded(true)}
          onError={picture.onError}
          alt=""
          width={960}
          height={570}
          loading="lazy"
          decoding="async"
          draggable={false}
        />
      )}
      <svg viewBox={VIEW} preserveAspectRatio="xMidYMax meet" aria-hidden="true" focusable="false">
        {camps.map((share, index) => {
          // Both ends of the line use the height of `start`, which keeps it level. The number sits
          // below the summit's x, at that same height.
          const [start, end] = [trailPoint(share, "start"), trailPoint(share, "end")];
          // Camps are numbered from 1 by their position in campsCm, so the order of that list
          // decides the numbers.
          const camp = index + 1;
          return (
            <g key={camp} data-camp={camp}>
              <path d={`M${start.x + LINE_INSET} ${start.y}H${end.x - LINE_INSET}`} />
              <text x={SUMMIT_POINT.x} y={start.y}>
                {format(camp)}
              </text>
            </g>
          );
        })}
        <path className="ds-mountain__ground" d={`M0 ${SCENE.groundY}H${SCENE.width}`} />
        {points.map(
          ({ x, tie }, index) =>
            tie && (
              <path
                key={markers[index]!.key}
                className="ds-mountain__tie"
                d={`M${x} ${tie.y}H${tie.x}m-2 0a2 2 0 1 0 4 0a2 2 0 1 0-4 0`}
              />
            ),
        )}
      </svg>
      {markers.map(({ key, figure, current }, index) => (
        <span
          key={key}
          className="ds-mountain__marker"
          data-current={current || undefined}
          style={placeOf(points[index]!)}
        >
          {figure}
        </span>
      ))}
    </div>
  );
}

/**
 * Shared by both SVGs, so that the drawn mountain and the camp lines lie on the same grid.
 */
const VIEW = `0 0 ${SCENE.width} ${SCENE.height}`;

/** Shown until the picture has loaded. */
function DrawnMountain({ snowShare }: { snowShare: number }) {
  const [start, end] = [trailPoint(snowShare, "start"), trailPoint(snowShare, "end")];
  const { x, y } = SUMMIT_POINT;
  // The lower edge of the snow, drawn from right to left because the outline arrives from the
  // right slope. With `start.y` at 50, the three points lie at 59, 48 and 60, which makes the edge
  // jagged.
  const notches = `L${x + 22} ${start.y + 9}L${x} ${start.y - 2}L${x - 20} ${start.y + 10}`;
  return (
    <svg
      viewBox={VIEW}
      preserveAspectRatio="xMidYMax meet"
      data-native-mountain
      aria-hidden="true"
      focusable="false"
    >
      <path className="ds-mountain__hills" d="M0 170L70 100L150 170zM180 170L256 110L320 170z" />
      <path className="ds-mountain-body" d={MOUNTAIN_BODY} />
      <path
        className="ds-mountain__snow"
        d={`M${start.x} ${start.y}L${x} ${y}L${end.x} ${end.y}${notches}z`}
      />
    </svg>
  );
}
