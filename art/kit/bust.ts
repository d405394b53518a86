/** A person for small pictures: head and shoulders. */
import { hairTones, type Person, person } from "./people";
import { clip, place, type Svg } from "./svg";

interface Bust extends Omit<Person, "hairColour"> {
  readonly hairColour?: Person["hairColour"] | keyof typeof hairTones;
}

/** About 160 high, centred on 0,0. The shoulders end in a curve at y 74. */
export function bust({ hairColour, ...rest }: Bust): Svg {
  const colour =
    typeof hairColour === "string" && hairColour in hairTones
      ? hairTones[hairColour as keyof typeof hairTones]
      : (hairColour as Person["hairColour"]);
  return clip(
    "M-90-120H90V44Q90 74 58 74H-58Q-90 74-90 44z",
    place(0, -8, { scale: 0.78 }, person({ ...rest, hairColour: colour })),
  );
}
