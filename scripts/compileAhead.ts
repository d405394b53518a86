import type { Plugin } from "vite";

/** Texts aside: there is nothing in them to compile. */
const OF_GAMES = /\/src\/games\/(?!.*texts)/i;

/**
 * Asks browsers to compile all of a game's code while it comes, beside the page. They would else compile each
 * function when it is first called, which is when a player first aims or strikes.
 */
export function compileAhead(): Plugin {
  return {
    name: "compile-ahead",
    generateBundle: {
      // Browsers look for it only above all code.
      order: "post",
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type === "chunk" && file.moduleIds.some((id) => OF_GAMES.test(id))) {
            file.code = `//# allFunctionsCalledOnLoad\n${file.code}`;
          }
        }
      },
    },
  };
}
