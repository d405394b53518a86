import { clamp } from "@/core/numbers";
import { HILL_PHYSICS, type HillBike, isBoosting } from "../../bike";
import { floorAt, type HillCourse, terrainAt } from "../../course";
import { anchorOf, RIDER_X, VIEW_WIDTH, type View } from "./view";

/**
 * Units per metre: when standing, at full speed, and in the air or with boost. `least` is the limit
 * for long jumps.
 */
const ZOOM = { slow: 30, pace: 26.2, wide: 21.8, least: 12 };
const HORIZON_SECONDS = 4;
const STEP_SECONDS = 1 / 30;
/** Height of the body's centre above the ground at touchdown. */
const TOUCH_METRES = 0.95;
const HEADROOM = 1.5;
/** Distance of the landing point from the right edge, in units. */
const LANDING_MARGIN = 44;
/**
 * How fast the camera follows, per second. `landing` applies when the landing would otherwise be
 * out of view.
 */
const PULL = { zoom: 2.5, height: 5, landing: 7 };

export interface Landing {
  x: number;
  y: number;
  /** Greatest and smallest height during the flight. */
  top: number;
  bottom: number;
}

/**
 * Follows the player, and during a jump also shows the landing point. If `seconds` is null, it
 * moves there at once.
 */
export function aimCamera(
  view: View,
  course: HillCourse,
  bike: HillBike,
  seconds: number | null,
): void {
  const pull = { ...PULL };
  const landing = bike.airborne > 0 && !bike.crash ? predictLanding(course, bike) : null;
  let zoom = view.still ? ZOOM.wide : wantedZoom(bike);
  let height = bike.y - 0.7;
  if (landing) {
    const fitting = landingZoom(view, landing, bike.x);
    if (fitting < zoom) pull.zoom = PULL.landing;
    zoom = Math.max(ZOOM.least, Math.min(zoom, fitting));
    const anchor = anchorOf(view);
    const low = landing.top - (anchor - view.top) / zoom;
    const high = landing.bottom + (view.bottom - anchor) / zoom;
    const framed = low <= high ? clamp(height, low, high) : (low + high) / 2;
    if (framed !== height) pull.height = PULL.landing;
    height = framed;
  }
  const share = (rate: number) => (seconds === null ? 1 : 1 - Math.exp(-seconds * rate));
  view.zoom = Math.max(ZOOM.least, view.zoom + (zoom - view.zoom) * share(pull.zoom));
  view.y += (height - view.y) * share(pull.height);
}

function wantedZoom(bike: HillBike): number {
  if (bike.airborne > 0.15 || isBoosting(bike)) return ZOOM.wide;
  const pace = clamp((Math.abs(bike.vx) - 4) / 9.5, 0, 1);
  return ZOOM.slow + (ZOOM.pace - ZOOM.slow) * pace;
}

/** Null if the flight lasts longer than the horizon. */
export function predictLanding(
  course: HillCourse,
  { x, y, vx, vy }: Pick<HillBike, "x" | "y" | "vx" | "vy">,
): Landing | null {
  let [highest, lowest] = [y, y];
  for (let time = STEP_SECONDS; time <= HORIZON_SECONDS; time += STEP_SECONDS) {
    const atX = x + vx * time;
    const atY = y + vy * time - (HILL_PHYSICS.gravity / 2) * time * time;
    highest = Math.max(highest, atY);
    lowest = Math.min(lowest, atY);
    const ground = terrainAt(course, atX, sample)?.height ?? null;
    const hasEnded = ground === null ? atY <= floorAt(course, atX) : atY - ground <= TOUCH_METRES;
    if (!hasEnded) continue;
    const end = ground ?? atY;
    return { x: atX, y: end, top: highest + HEADROOM, bottom: Math.min(lowest, end) };
  }
  return null;
}

const sample = { height: 0, slope: 0 };

/** The greatest zoom that shows both the flight and the landing. */
function landingZoom({ top, bottom }: View, landing: Landing, fromX: number): number {
  const ahead = landing.x - fromX;
  const rise = landing.top - landing.bottom;
  return Math.min(
    ahead > 0 ? (VIEW_WIDTH - RIDER_X - LANDING_MARGIN) / ahead : Infinity,
    rise > 0 ? (bottom - top) / rise : Infinity,
  );
}
