import type { Mission } from "./missionTypes";

/** The reward waits to be taken. */
export const isClaimable = ({ complete, claimed }: Mission) => complete && !claimed;

/** Those of a period as players see them: what can be claimed, then what is nearest, then what is done. */
export function inOrder(missions: readonly Mission[]): Mission[] {
  return missions.toSorted(
    (one, other) =>
      Number(one.claimed) - Number(other.claimed) ||
      Number(other.complete) - Number(one.complete) ||
      (one.complete ? 0 : shareOf(other) - shareOf(one)),
  );
}

/** The mission that home shows: a reward that waits, else the nearest goal; null when nothing is left. */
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
