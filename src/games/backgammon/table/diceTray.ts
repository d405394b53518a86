import { buildElement } from "@/runtime/markup";
import { dieFaceSvg, dieQuestionSvg, readDie } from "@/runtime/scene/dice/dieFace";
import type { DicePair } from "../state";

const SIZE = 44;
const SPENT_OPACITY = 0.38;

/** The face of a die that has not been rolled. */
const WAITING = 0;

/** Used dice are faded; `uses` is how often a double can still be played. */
interface ShownRoll {
  faces: readonly number[];
  spent?: readonly boolean[];
  uses?: number;
}

export const WAITING_DICE: ShownRoll = { faces: [WAITING, WAITING] };

export function playedDice(roll: DicePair, remaining: readonly number[]): ShownRoll {
  const left = [...remaining];
  const isDouble = roll[0] === roll[1];
  const spent = roll.map((die) => {
    const index = left.indexOf(die);
    // Both dice of a double stay lit until all four moves are played.
    if (index >= 0 && !isDouble) left.splice(index, 1);
    return index < 0;
  });
  return { faces: roll, spent, uses: isDouble ? remaining.length : 0 };
}

/** Called many times during a roll, so it only replaces the dice whose face differs. */
export function renderDice(
  tray: HTMLElement,
  { faces, spent = [], uses = 0 }: ShownRoll,
  format: (value: number) => string,
): void {
  for (const [index, face] of faces.entries()) {
    const shown = tray.querySelectorAll<SVGElement>(".qeb-die")[index];
    const die = shown?.dataset.face === `${face}` ? shown : pictureOf(face);
    die.setAttribute("opacity", `${spent[index] ? SPENT_OPACITY : 1}`);
    if (!shown) tray.append(die);
    else if (die !== shown) shown.replaceWith(die);
  }
  tray.querySelector(".bg-double-uses")?.remove();
  if (uses === 0) return;
  const attrs = { "aria-hidden": "true" };
  const text = `×${format(uses)}`;
  tray.append(
    buildElement(tray.ownerDocument, "span", { className: "bg-double-uses", attrs, text }),
  );
}

function pictureOf(face: number): SVGElement {
  const options = { size: SIZE };
  const die = readDie(face === WAITING ? dieQuestionSvg(options) : dieFaceSvg(face, options));
  die.dataset.face = `${face}`;
  return die;
}
