import { boardSpaces, deedPrice } from "../board";
import { rentFor } from "../property";
import type { PropertyState } from "../state";
import type { SpaceLook } from "./spacePainting";

interface Words {
  text(key: string): string;
  fmt(): (value: number) => string;
}

/** What the space says: its price while it is the bank's, then what landing there costs. */
export function lookOf(
  words: Words,
  state: PropertyState,
  position: number,
  withName: boolean,
): SpaceLook {
  const { players, owners, mortgages, buildings } = state;
  const { id, kind } = boardSpaces[position]!;
  const owner = owners[position] ?? null;
  const number = withoutMarks(words.fmt());
  const price = deedPrice(position);
  // With one pip on the dice, a utility's rent is the factor.
  const rent = rentFor(state, position, null, 1);
  const figure = owner === null ? number(price) : number(rent);
  return {
    position,
    owner: owner === null ? null : players.indexOf(owner),
    isMortgaged: mortgages[position] === true,
    buildings: buildings[position] ?? 0,
    value:
      price === 0 ? "" : owner !== null && kind === "utility" && rent > 0 ? `×${figure}` : figure,
    name: withName ? words.text(`board.${id}`) : "",
  };
}

/** Marks between the thousands would take the room of a digit. */
function withoutMarks(format: (value: number) => string): (value: number) => string {
  return (value) => String(value).replace(/\d/g, (digit) => format(Number(digit)));
}
