import { swingAmplitude } from "../tower";
import { BASE, BOARD, jointY, STOREY, toScene } from "./layout";

/** Where the street's middle lies on the board, and how large the tower is drawn. */
export interface Camera {
  x: number;
  y: number;
  zoom: number;
  /** It has come to where it wants to be. */
  isThere: boolean;
}

const STREET_Y = 648;
const ROOF_Y = 440;
/** The whole swing stays so near to the middle of the board. */
const REACH = 336;
/** It goes faster the farther it has to go. */
const PACE_A_SECOND = 7.7;

export const START_VIEW: Camera = { x: BOARD.width / 2, y: STREET_Y, zoom: 1, isThere: true };

/** How small a broken tower is drawn, to be seen whole. */
const fitZoom = (floors: number) => Math.min(1, 660 / (BASE.height + STOREY.height * floors + 138));

/**
 * The next view on the way to one that shows the roof and all of the swing, or the whole tower; without
 * seconds it is there at once.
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
  // Else it would creep on for seconds where nobody sees it.
  return isThere ? { x: BOARD.width / 2 - middle * zoom, y, zoom, isThere } : { ...next, isThere };
}
