/** Aims walk once round a square, so that each is a pair of whole numbers: 1024 on each half side. */
export const AIM_COUNT = 8192;
const HALF_SIDE = 1024;

/** The direction of an aim: clockwise from straight up, y growing downwards. */
export function aimVector(aim: number): [dx: number, dy: number] {
  if (!Number.isInteger(aim) || aim < 0 || aim >= AIM_COUNT) throw new RangeError("Invalid aim");
  const along = aim % HALF_SIDE;
  switch (Math.floor(aim / HALF_SIDE)) {
    case 0:
      return [along, -HALF_SIDE];
    case 1:
      return [HALF_SIDE, along - HALF_SIDE];
    case 2:
      return [HALF_SIDE, along];
    case 3:
      return [HALF_SIDE - along, HALF_SIDE];
    case 4:
      return [-along, HALF_SIDE];
    case 5:
      return [-HALF_SIDE, HALF_SIDE - along];
    case 6:
      return [-HALF_SIDE, -along];
    default:
      return [along - HALF_SIDE, -HALF_SIDE];
  }
}
