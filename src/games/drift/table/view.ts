/** What the camera sees. The player's car always stands at the same height. */
export interface DriftView {
  height: number;
  cameraX: number;
  /** Of the player. */
  distance: number;
}

export const WIDTH = 360;
const ZOOM = 1.28;
const CAR_HEIGHT = 0.66;

export const scaled = (units: number) => units * ZOOM;
export const screenX = ({ cameraX }: DriftView, x: number) => WIDTH / 2 + (x - cameraX) * ZOOM;
export const screenY = ({ height, distance }: DriftView, at: number) =>
  CAR_HEIGHT * height - (at - distance) * ZOOM;

/** The first and the last part of the road that can be seen. */
export function seenRoad({ height, distance }: DriftView): [from: number, to: number] {
  const margin = 60 / ZOOM;
  return [
    distance - ((1 - CAR_HEIGHT) * height) / ZOOM - margin,
    distance + (CAR_HEIGHT * height) / ZOOM + margin,
  ];
}
