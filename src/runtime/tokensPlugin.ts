import type { Plugin } from "vite";
import { GAME_COLORS, GAME_FONT_FAMILY, MOTION_TOKENS, seatColors, TABLE_RADII } from "./tokens.ts";

const SHEET = "/@table-tokens.css";

/** Provides the tokens as CSS variables in `virtual:table-tokens.css`. */
export function tableTokens(): Plugin {
  return {
    name: "table-tokens",
    resolveId: { filter: { id: /^virtual:table-tokens\.css$/ }, handler: () => SHEET },
    load: {
      filter: { id: /^\/@table-tokens\.css$/ },
      handler: () => `.qeb-game { ${VARIABLES.join("; ")} }`,
    },
  };
}

const VARIABLES = [
  `--qeb-font: ${GAME_FONT_FAMILY}`,
  ...variables("--qeb-", { ...GAME_COLORS, ...MOTION_TOKENS }),
  ...variables("--qeb-r-", TABLE_RADII),
  ...variables("--qeb-seat-", Object.fromEntries(seatColors().entries())),
];

function variables(prefix: string, tokens: Readonly<Record<string, string>>): string[] {
  return Object.entries(tokens).map(
    ([name, value]) => `${prefix}${inSmallLetters(name)}: ${value}`,
  );
}

/** For example, `panelInner` becomes `panel-inner`. */
function inSmallLetters(name: string): string {
  return name.replace(/[A-Z]/g, "-$&").toLowerCase();
}
