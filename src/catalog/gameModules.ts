/*
 * Loaders of the games' modules, by path. These lists are long, so each is in a file of its own,
 * and is loaded with the first game that needs it.
 */

/** The modules that every table needs. */
export const gameModules = import.meta.glob("../games/*/{package,rules}.ts");
