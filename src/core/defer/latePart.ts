import {
  Component,
  type ComponentType,
  createElement,
  type ErrorInfo,
  type ReactNode,
  useEffect,
  useRef,
} from "react";
import { systemClock } from "../clock";
import { reportCrash } from "../reportCrash";
import { useStore } from "../useStore";
import { lateModule } from "./lateModule";
import type { Loader } from "./lazyLoad";

export interface LateComponent<Props> {
  (props: Props): ReactNode;
  /** Loads the code ahead of time, so that the part can appear together with its screen. */
  fetch(): void;
  /** True once the code has loaded. */
  isLoaded(): boolean;
}

type PropsOf<Part> = Part extends ComponentType<infer Props> ? Props : never;

/**
 * A part of a screen whose code loads after the screen: the component `name` of the module that
 * `load` returns. Renders nothing until then, or if it throws. `isWanted` tells from the props
 * whether the part is needed, such as an open sheet: its code is then loaded at once, without
 * waiting for `fetchLateModules`. The part isn't mounted before it was wanted once, unless
 * `isFollowing` is set.
 */
export function latePart<
  Name extends string,
  Module extends { [Key in Name]: ComponentType<never> },
  Props extends PropsOf<Module[Name]> & object,
>(
  load: Loader<Module>,
  name: Name,
  isWanted: (props: Props) => boolean = () => true,
  isFollowing = false,
): LateComponent<Props> {
  const late = lateModule(load);
  // biome-ignore lint/correctness/noComponentHookFactories: called once per part, at the top level of a module.
  function LatePart(props: Props): ReactNode {
    const module = useStore(late);
    const wanted = isWanted(props);
    const hasBeenWanted = useRef(isFollowing);
    useEffect(() => {
      if (wanted) hasBeenWanted.current = true;
      // Lets the current render finish first.
      if (wanted) return systemClock.after(0, () => void late.fetch());
    }, [wanted]);
    if (!module || !(wanted || hasBeenWanted.current)) return null;
    return createElement(
      PartBoundary,
      null,
      createElement(module[name] as ComponentType<Props>, props),
    );
  }
  return Object.assign(LatePart, {
    fetch: () => void late.fetch(),
    isLoaded: () => late.get() !== null,
  });
}

/** Keeps the screen working when a part of it throws. */
class PartBoundary extends Component<{ children?: ReactNode }, { broken: boolean }> {
  override state = { broken: false };

  static getDerivedStateFromError() {
    return { broken: true };
  }

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    reportCrash(error, { boundary: "part", componentStack });
  }

  override render(): ReactNode {
    return !this.state.broken && this.props.children;
  }
}
