/*
 * Draws a small mountain with one path from the foot to the summit, the part already climbed, a
 * dot for each camp and a pin at the climber. Each altitude passes through pointAt, so path, dots
 * and pin agree. The body outline and placeOf are shared with MountainPicture.
 */
import "./ladder.css";
import type { ReactNode } from "react";
import type { Mountain } from "@/domain/standing";
import { Icon } from "@/ui/icons/Icon";
import {
  BASE_POINTS,
  SCENE,
  SUMMIT_POINT,
  shareOfSummit,
  type TrailPoint,
  trailPoint,
} from "./altitude";
import { mountainSrc } from "./mountainSrc";

/** Distance of the path from the edge at the foot of the mountain. */
const INSET = 32;

interface MountainTrailProps {
  mountain: Mountain;
  /** Null for players who don't take part. */
  altitudeCm: number | null;
  figure?: ReactNode;
}

/** One climber's progress, small enough to be placed next to text. */
export function MountainTrail({ mountain, altitudeCm, figure }: MountainTrailProps) {
  const pointAt = (cm: number): TrailPoint => {
    const share = shareOfSummit(mountain, cm);
    const { x, y } = trailPoint(share, "start");
    // Moves the path inward from the slope, less and less with height: 32 units at share 0, 16 at
    // 0.5 and none at the summit, where it meets SUMMIT_POINT.
    return { x: x + INSET * (1 - share), y };
  };
  const foot = pointAt(0);
  // Compared with null because 0 is a real altitude: a climber at the foot still gets a pin, while
  // a player who doesn't take part gets neither a pin nor a climbed path.
  const here = altitudeCm === null ? null : pointAt(altitudeCm);
  return (
    <div className="ds-mountain-trail" dir="ltr" aria-hidden="true">
      <svg viewBox={`0 0 ${SCENE.width} ${SCENE.height}`} aria-hidden="true" focusable="false">
        <path className="ds-mountain-body" d={MOUNTAIN_BODY} />
        <image href={mountainSrc} width={SCENE.width} height={SCENE.height} />
        <path className="ds-mountain-trail__way" d={lineBetween(foot, SUMMIT_POINT)} />
        {here && <path className="ds-mountain-trail__done" d={lineBetween(foot, here)} />}
        {mountain.campsCm.map((camp) => {
          const { x, y } = pointAt(camp);
          // The null check comes first because `null >= 0` is true in JavaScript. Standing exactly
          // at a camp counts as reached.
          const isReached = altitudeCm !== null && altitudeCm >= camp;
          return <circle key={camp} cx={x} cy={y} r={5} data-reached={isReached || undefined} />;
        })}
      </svg>
      {here && (
        <span className="ds-mountain-trail__pin" style={placeOf(here)}>
          {figure ?? <Icon name="flag" size="sm" />}
        </span>
      )}
    </div>
  );
}

export const MOUNTAIN_BODY = `M${BASE_POINTS.start.x} ${BASE_POINTS.start.y}L${SUMMIT_POINT.x} ${SUMMIT_POINT.y}L${BASE_POINTS.end.x} ${BASE_POINTS.end.y}z`;

const lineBetween = (from: TrailPoint, to: TrailPoint) => `M${from.x} ${from.y}L${to.x} ${to.y}`;

/** Converts a point of the drawing to percentages of its box. */
export function placeOf({ x, y }: TrailPoint) {
  // Percentages keep an HTML element on its point at any size, as long as the box has the
  // proportions of SCENE. Half the scene's width gives 50%.
  return { left: `${(x / SCENE.width) * 100}%`, top: `${(y / SCENE.height) * 100}%` };
}
