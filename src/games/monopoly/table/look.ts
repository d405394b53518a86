import { boardSpaces, deedPrice } from "../board";
import { rentFor } from "../property";
import type { PropertyState } from "../state";
import type { SpaceLook } from "./spacePainting";

interface Words {
  text(key: string): string;
  fmt(): (value: number) => string;
}

/** Unsold spaces show their price, others the rent. */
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
  // With a dice total of 1, the rent of a utility equals its factor.
  const rent = rentFor(state, position, null, 1);
  const isMortgaged = mortgages[position] === true;
  let value = price === 0 ? "" : number(owner === null ? price : rent);
  // Small boards have no room for the word. They show a sign.
  if (isMortgaged) value = withName ? words.text("ui.mortgaged") : "";
  else if (owner !== null && kind === "utility" && rent > 0) value = `×${value}`;
  return {
    position,
    owner: owner === null ? null : players.indexOf(owner),
    isMortgaged,
    buildings: buildings[position] ?? 0,
    value,
    name: withName ? words.text(`board.${id}`) : "",
  };
}

/** Omits thousands separators, because there is no room for them. */
function withoutMarks(format: (value: number) => string): (value: number) => string {
  return (value) => String(value).replace(/\d/g, (digit) => format(Number(digit)));
}
