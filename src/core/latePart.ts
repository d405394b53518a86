import { type ComponentType, createElement, type ReactNode, useEffect } from "react";
import { systemClock } from "./clock";
import { lateModule } from "./lateModule";
import type { Loader } from "./lazyLoad";
import { useStore } from "./useStore";

/**
 * A part of a screen whose code comes after the screen; nothing stands in its place before. What
 * opens later, as a sheet does, says with `isWanted` when it cannot wait for `fetchLateModules`.
 */
export function latePart<Props extends object>(
  load: Loader<ComponentType<Props>>,
  isWanted: (props: Props) => boolean = () => true,
): (props: Props) => ReactNode {
  const late = lateModule(async () => ({ Part: await load() }));
  // biome-ignore lint/correctness/noComponentHookFactories: declared once, where its module begins.
  return function LatePart(props) {
    const module = useStore(late);
    const wanted = isWanted(props);
    useEffect(() => {
      // What is being drawn now comes first.
      if (wanted) return systemClock.after(0, () => void late.fetch());
    }, [wanted]);
    return module && createElement(module.Part, props);
  };
}
