import type { BotBudget } from "@/runtime/bots/strategy";
import { AIM_COUNT } from "../rolling/aim";

/*
 * A bot's hand shakes. Each strike that it thinks of stands in its list of moves with all that may
 * become of it: the aim that was meant first, then ever farther beside it.
 */

export const wrapAim = (aim: number) => (aim + AIM_COUNT) % AIM_COUNT;

/** Each strike with the aims that it may end up with. */
export const withWavers = <Shot extends { aim: number }>(
  shots: readonly Shot[],
  wavers: readonly number[],
): Shot[] =>
  shots.flatMap((shot) => wavers.map((off) => ({ ...shot, aim: wrapAim(shot.aim + off) })));

/** Which of these aims a strike ends up with: most come near to what was meant. */
export function shake(wavers: readonly number[], { random }: BotBudget): number {
  const off = (random() + random() - 1) * wavers.at(-1)!;
  const misses = wavers.map((waver) => Math.abs(waver - off));
  return misses.indexOf(Math.min(...misses));
}
