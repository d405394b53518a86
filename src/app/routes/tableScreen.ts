import type { ComponentType } from "react";
import { lazyWithPreload } from "@/core/defer/lazyLoad";

/** A screen with a table. The list of the games' files comes beside it, since it will ask for one. */
export function tableScreen(load: () => Promise<{ default: ComponentType }>) {
  return lazyWithPreload(async () => {
    const [module] = await Promise.all([load(), import("@/catalog/gameModules")]);
    return module;
  });
}
