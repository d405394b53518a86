/*
 * Holds the SVG path data from which flags are drawn, in one shared coordinate system: outline,
 * pattern, symbol and the symbol's shading. The layers match only because they use the same
 * coordinates, so moving a symbol means moving its shading too. Patterns take no account of the
 * outline: the cross runs from 0 to 120, while the shield lies between 12 and 108.
 */
import type { FlagPattern, FlagShape, FlagSymbol } from "@/domain/alliances";

/*
 * Shapes in a box of 120 × 128. Symbols are between 21 and 99 horizontally, and 26 and 96
 * vertically.
 */

export const FLAG_BOX = "0 0 120 128";

/**
 * Closed paths, each symmetrical around x = 60. The placement of shields and crests keeps that
 * centre: 8.4 + 0.86 × 60 = 60. A symbol from 21 to 99 then spans about 26.5 to 93.5, and its
 * height from 26 to 96 becomes about 29.9 to 90.1. Changing the scale alone would push symbols off
 * centre.
 */
export const FLAG_OUTLINES: Readonly<Record<FlagShape, string>> = {
  shield: "M60 7 108 24 104 68Q99 97 60 116 21 97 16 68L12 24Z",
  banner: "M17 10H103V88L60 116 17 88Z",
  pennant: "M17 10H103V116L60 93 17 116Z",
  crest: "M15 12Q60 25 105 12V65Q104 101 60 116 16 101 15 65Z",
};

/** Shields and crests get narrower towards the bottom, so their symbols are scaled down. */
export const FLAG_SYMBOL_PLACES: Partial<Readonly<Record<FlagShape, string>>> = {
  shield: "translate(8.4 7.5) scale(0.86)",
  crest: "translate(8.4 7.5) scale(0.86)",
};

/** The part of the field (120 × 124) that a pattern covers. */
export const FLAG_FIELDS: Readonly<Record<FlagPattern, string>> = {
  solid: "",
  split: "M60 0H120V124H60Z",
  chevron: "M0 63 60 96 120 63V80L60 114 0 80Z",
  stripe: "M-15 98 102-12 127 16 12 128Z",
  quartered: "M0 0H60V62H0ZM60 62H120V124H60Z",
  horizontal: "M0 48H120V80H0Z",
  cross: "M47 0H73V48H120V76H73V124H47V76H0V48H47Z",
  rays: "M60 62 0 0H36ZM60 62 100 0H120V32ZM60 62 120 95V124H100ZM60 62 32 124H0V100Z",
};

/** Overlapping parts cut a hole (even-odd fill). */
export const FLAG_SYMBOL_SHAPES: Readonly<Record<FlagSymbol, string>> = {
  pawns:
    "M27 88V83Q27 78 32 78Q36.5 69 37.5 57H33.5Q30.5 57 30.5 54T33.5 51H37" +
    "A11 11 0 1 1 47 51H50.5Q53.5 51 53.5 54T50.5 57H46.5Q47.5 69 52 78Q57 78 57 83V88Z" +
    "M65 88V84Q65 80 69 80Q73 73 74 64H71Q68.5 64 68.5 61.5T71 59H73.5" +
    "A10 10 0 1 1 82.5 59H85Q87.5 59 87.5 61.5T85 64H82Q83 73 87 80Q91 80 91 84V88Z",
  star: "M60 32 67.9 51.5 89 53 72.8 66.6 78 87 60 75.9 42 87 47.2 66.6 31 53 52.1 51.5Z",
  rook: "M31 31H43V39H54V31H66V39H77V31H89V49L81 56V78L89 84V92H69V82A9 9 0 0 0 51 82V92H31V84L39 78V56L31 49Z",
  bolt: "M65 29 34 67H55L52 95 86 55H64Z",
  crown: "M31 45 46 59 60 34 74 59 89 45 84 80H36ZM36 84H84V93H36Z",
  mountain:
    "M29 85 53 37 63 55 74 44 95 85ZM53 46 45.5 61 50 58.5 54 64 57.5 59 61.5 62ZM74 53 68.5 61 73 66 76 62 81 65Z",
  dice: "M60 28 90 44V79L60 96 30 79V44Z",
  gem: "M43 38H77L92 56 60 92 28 56ZM60 41 51 53H69ZM36 58.5H47.5L55.5 80ZM84 58.5H72.5L64.5 80Z",
  heart:
    "M60 87C40 73 29 63 29 49 29 38 37 32 45 32 52 32 57 36 60 42 63 36 68 32 75 32 83 32 91 38 91 49 91 63 80 73 60 87Z",
  flame:
    "M60 29C65 43 86 52 86 70A26 26 0 0 1 34 70C34 58 41 53 43 43 49 46 53 51 54 57 59 50 62 41 60 29Z" +
    "M60 90C51 90 47 84 49 77 51 71 58 69 60 61 64 69 72 73 71 81 70 87 66 90 60 90Z",
  compass: "M60 29 67 53 91 60 67 67 60 91 53 67 29 60 53 53ZM60 54 66 60 60 66 54 60Z",
  laurel:
    "M74 90Q76 103 90 96Q85 81 74 90ZM82 77Q94 87 100 72Q86 63 82 77ZM86 61Q100 64 99 48Q82 47 86 61ZM73 82Q79 71 66 66Q61 79 73 82Z" +
    "M79 67Q82 55 69 54Q67 67 79 67ZM83 53Q93 42 80 27Q70 42 83 53ZM60 94Q84 90 84 56L82 56Q80 86 60 90Z" +
    "M46 90Q44 103 30 96Q35 81 46 90ZM38 77Q26 87 20 72Q34 63 38 77ZM34 61Q20 64 21 48Q38 47 34 61ZM47 82Q41 71 54 66Q59 79 47 82Z" +
    "M41 67Q38 55 51 54Q53 67 41 67ZM37 53Q27 42 40 27Q50 42 37 53ZM60 94Q36 90 36 56L38 56Q40 86 60 90Z",
};

/** Shading for some symbols. */
export interface FlagSymbolDetails {
  /**
   * Path of the areas in shade. It may run slightly past the symbol, as with the rook, whose bands
   * go from 30 to 90 while its outline ends at 31 and 89.
   */
  dark?: string;
  /**
   * Strength of `dark` as a fraction. The entries below that have a `dark` path set it too,
   * between 0.42 and 0.48.
   */
  darkShare?: number;
  /**
   * Path of the lit areas, such as the top face of the dice.
   */
  light?: string;
  lightShare?: number;
  /** Highlights on curves. */
  glint?: string;
  /** Edges between two sides, and the pips on them. */
  edges?: string;
  /**
   * Ellipses, each given as its centre and two radii. On the dice, one lies on the top face,
   * centred at 60, 44.5 and wider than high to suit the slant; two are on the left face and four
   * on the right.
   */
  pips?: readonly (readonly [x: number, y: number, rx: number, ry: number])[];
}

/**
 * Symbols without an entry, such as `bolt` and `heart`, have no shading. The star's dark path has
 * five triangles from the centre at 60, 62.4, each to a tip and one inner corner beside it, so
 * half of each arm is in shade. The dice's `edges` meet at 60, 61, where its three faces touch;
 * its `dark`, `light` and `edges` must share that point.
 */
export const FLAG_SYMBOL_DETAILS: Partial<Readonly<Record<FlagSymbol, FlagSymbolDetails>>> = {
  pawns: {
    dark: "M29 51H55V57H29ZM26 82H58V90H26ZM67 59H89V64H67ZM64 83H92V90H64Z",
    darkShare: 0.45,
    glint: "M35 42A8 8 0 0 1 41 33",
  },
  star: {
    dark:
      "M60 62.4V32L67.9 51.5ZM60 62.4 89 53 72.8 66.6ZM60 62.4 78 87 60 75.9Z" +
      "M60 62.4 42 87 47.2 66.6ZM60 62.4 31 53 52.1 51.5Z",
    darkShare: 0.43,
  },
  rook: {
    dark: "M30 49H90V56H30ZM30 84H90V87H30Z",
    darkShare: 0.48,
    light: "M42 58H47V78H42Z",
    lightShare: 0.5,
  },
  compass: {
    dark: "M60 60V29L67 53ZM60 60H91L67 67ZM60 60V91L53 67ZM60 60H29L53 53Z",
    darkShare: 0.48,
  },
  dice: {
    dark: "M60 61 90 44V79L60 96Z",
    darkShare: 0.42,
    light: "M60 28 90 44 60 61 30 44Z",
    lightShare: 0.48,
    edges: "M30 44 60 61 90 44M60 61V96",
    pips: [
      [60, 44.5, 6, 3.2],
      [40, 58, 2.8, 4],
      [50, 77, 2.8, 4],
      [69, 66, 2.8, 4],
      [81, 59, 2.8, 4],
      [69, 81, 2.8, 4],
      [81, 74, 2.8, 4],
    ],
  },
};
