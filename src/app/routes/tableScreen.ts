import type { ComponentType } from "react";
import { lazyWithPreload } from "@/core/late/lazyLoad";
import { withTexts } from "@/i18n/texts";

/** A screen with a table. The list of the games' files comes beside it, since it will ask for one. */
export function tableScreen(load: () => Promise<{ default: ComponentType }>) {
  const screen = withTexts(load, "match");
  return lazyWithPreload(async () => {
    const [module] = await Promise.all([screen(), import("@/catalog/gameModules")]);
    return module;
  });
}
