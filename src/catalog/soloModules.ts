/** Path → how to fetch what one plays alone, lessons included: see `gameModules`. */
export const soloModules = import.meta.glob("../games/*/{solo,practice}.ts");
