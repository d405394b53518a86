import { dieFaceSvg, dieQuestionSvg } from "@/runtime/scene/dice/dieFace";
import type { DicePair } from "../state";

const SIZE = 44;
const SPENT_OPACITY = 0.38;

/** Two dice that wait to be thrown. */
export const WAITING_DICE = dieQuestionSvg({ size: SIZE }).repeat(2);

/** Dice that are still in the air. */
export function tumblingDice(faces: readonly number[]): string {
  return faces.map((face) => dieFaceSvg(face, { size: SIZE })).join("");
}

/** A roll as far as it has been played: spent dice fade, and a double tells how often it still counts. */
export function diceHtml(
  roll: DicePair,
  remaining: readonly number[],
  format: (value: number) => string,
): string {
  const left = [...remaining];
  const [value] = roll;
  const isDouble = value === roll[1];
  const faces = roll.map((die) => {
    const index = left.indexOf(die);
    // Both faces of a double stand for all four moves.
    if (index >= 0 && !isDouble) left.splice(index, 1);
    return dieFaceSvg(die, { size: SIZE, opacity: index >= 0 ? 1 : SPENT_OPACITY });
  });
  const uses = isDouble ? remaining.length : 0;
  const badge = `<span class="bg-double-uses" aria-hidden="true">×${format(uses)}</span>`;
  return faces.join("") + (uses > 0 ? badge : "");
}
