import { swingAmplitude } from "../tower";
import { BASE, BOARD, jointY, STOREY, toScene } from "./layout";

/** The position of the street's middle on the board, and the scale of the tower. */
export interface Camera {
  x: number;
  y: number;
  zoom: number;
  isThere: boolean;
}

const STREET_Y = 648;
const ROOF_Y = 440;
/** The whole swing must stay within this distance of the board's middle. */
const REACH = 336;
/** The camera moves faster the farther away its target is. */
const PACE_A_SECOND = 7.7;

export const START_VIEW: Camera = { x: BOARD.width / 2, y: STREET_Y, zoom: 1, isThere: true };

/** The scale at which the whole tower fits on the board, even after its collapse. */
const fitZoom = (floors: number) => Math.min(1, 660 / (BASE.height + STOREY.height * floors + 138));

/**
 * Moves the camera towards a view of the roof and the whole swing, or of the whole tower. If
 * `seconds` is null, it jumps there.
 */
export function follow(
  from: Camera,
  floors: number,
  topCentre: number,
  isWhole: boolean,
  seconds: number | null,
): Camera {
  const zoom = isWhole ? fitZoom(floors) : 1;
  const centre = toScene(topCentre);
  const reach = toScene(swingAmplitude(floors)) + STOREY.width / 2;
  const middle = Math.min(Math.max(centre / 2, centre + reach - REACH), centre - reach + REACH);
  const pace = seconds === null ? 1 : 1 - Math.exp(-seconds * PACE_A_SECOND);
  const near = (now: number, to: number) => now + (to - now) * pace;
  const nextZoom = near(from.zoom, zoom);
  const x = BOARD.width / 2 - middle * nextZoom;
  const y = isWhole ? STREET_Y : Math.max(STREET_Y, ROOF_Y - jointY(floors));
  const next = { x: near(from.x, x), y: near(from.y, y), zoom: nextZoom };
  const isThere =
    Math.abs(next.x - x) < 0.5 && Math.abs(next.y - y) < 0.5 && Math.abs(nextZoom - zoom) < 0.003;
  // Jumps over the last bit, which would take seconds without a visible change.
  return isThere ? { x: BOARD.width / 2 - middle * zoom, y, zoom, isThere } : { ...next, isThere };
}
