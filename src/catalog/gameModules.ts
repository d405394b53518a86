/*
 * Path → how to fetch that module of a game. With 43 games these lists are long, so each comes when the
 * first game needs it.
 */

/** What every table opens with. */
export const gameModules = import.meta.glob("../games/*/{package,rules}.ts");
