/** The camera. The player's car stays at the same height of the screen. */
export interface DriftView {
  height: number;
  cameraX: number;
  /** Distance of the player's car. */
  distance: number;
}

export const WIDTH = 360;
const ZOOM = 1.28;
const CAR_HEIGHT = 0.66;

export const scaled = (units: number) => units * ZOOM;
export const screenX = ({ cameraX }: DriftView, x: number) => WIDTH / 2 + (x - cameraX) * ZOOM;
export const screenY = ({ height, distance }: DriftView, at: number) =>
  CAR_HEIGHT * height - (at - distance) * ZOOM;

/** The visible part of the road, as distances. */
export function seenRoad({ height, distance }: DriftView): [from: number, to: number] {
  const margin = 60 / ZOOM;
  return [
    distance - ((1 - CAR_HEIGHT) * height) / ZOOM - margin,
    distance + (CAR_HEIGHT * height) / ZOOM + margin,
  ];
}
