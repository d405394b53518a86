import type { Mission } from "./missionTypes";

export const isClaimable = ({ complete, claimed }: Mission) => complete && !claimed;

/** Sorts missions: claimable ones first, then by progress, then claimed ones. */
export function inOrder(missions: readonly Mission[]): Mission[] {
  return missions.toSorted(
    (one, other) =>
      Number(one.claimed) - Number(other.claimed) ||
      Number(other.complete) - Number(one.complete) ||
      (one.complete ? 0 : shareOf(other) - shareOf(one)),
  );
}

/**
 * The mission that the home screen shows: one with a claimable reward, else the one with the most
 * progress. Null if all are done.
 */
export function missionInFocus(missions: readonly Mission[]): Mission | null {
  const ready = missions.find(isClaimable);
  if (ready) return ready;
  const [nearest] = missions
    .filter(({ deferred, claimed }) => !deferred && !claimed)
    .toSorted(
      (one, other) =>
        shareOf(other) - shareOf(one) ||
        Number(one.period === "weekly") - Number(other.period === "weekly"),
    );
  return nearest ?? null;
}

const shareOf = ({ progress, target }: Mission) => progress / Math.max(1, target);
