/**
 * Loaders of solo games and practice boards, by path. In a file of its own, which is loaded late:
 * see `gameModules`.
 */
export const soloModules = import.meta.glob("../games/*/{solo,practice}.ts");
