/** A player's progress on the mountain. */
export interface MountainMark {
  /** Highest camp reached, 1 to 5; 0 before the first. */
  camp?: number | null;
  summit?: boolean | null;
}

export function hasMountainMark(mark: MountainMark | null | undefined): mark is MountainMark {
  return !!mark && (mark.summit === true || (mark.camp ?? 0) > 0);
}
