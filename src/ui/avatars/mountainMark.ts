/** How high on the mountain someone has come; players, seats and senders all carry it. */
export interface MountainMark {
  /** The highest camp, 1 to 5; 0 at its foot. */
  camp?: number | null;
  summit?: boolean | null;
}

export function hasMountainMark(mark: MountainMark | null | undefined): mark is MountainMark {
  return !!mark && (mark.summit === true || (mark.camp ?? 0) > 0);
}
