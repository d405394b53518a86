import {
  type AllianceFlagDesign,
  FLAG_COLORS,
  FLAG_PATTERNS,
  FLAG_SHAPES,
  FLAG_SYMBOLS,
  type FlagColor,
} from "@/domain/alliances";

/** Too light as a field under a light symbol. */
const TOO_LIGHT: readonly FlagColor[] = ["gold", "ivory", "silver", "cyan"];
const FIELD_COLORS = FLAG_COLORS.filter((color) => !TOO_LIGHT.includes(color));

/** Returns a flag with matching colours, and with another symbol than `previous`. */
export function randomFlagDesign(previous?: AllianceFlagDesign): AllianceFlagDesign {
  const primary = pick(FIELD_COLORS);
  const rim = pick(["gold", "silver"] as const);
  return {
    shape: pick(FLAG_SHAPES),
    pattern: pick(FLAG_PATTERNS),
    symbol: pick(FLAG_SYMBOLS.filter((symbol) => symbol !== previous?.symbol)),
    primary,
    secondary: pick(FIELD_COLORS.filter((color) => color !== primary)),
    ink: rim === "gold" ? "gold" : "ivory",
    rim,
  };
}

function pick<Choice>(choices: readonly Choice[]): Choice {
  if (choices.length === 0) throw new RangeError("A flag part must have at least one choice");
  return choices[Math.floor(Math.random() * choices.length)]!;
}
