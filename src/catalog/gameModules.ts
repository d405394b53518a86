/** Path → how to fetch that module of a game. A long list, so it comes with the first game. */
export const gameModules = import.meta.glob("../games/*/{package,rules,bot,solo,practice}.ts");
