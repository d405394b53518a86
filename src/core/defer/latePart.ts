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
  /** Has it at hand when its screen opens, where that costs nobody a wait. */
  fetch(): void;
  /** It has come: what it asks the player can be asked. */
  isHere(): boolean;
}

/**
 * A part of a screen whose code comes after the screen; nothing stands in its place before, nor when
 * it breaks. What opens later, as a sheet does, says with `isWanted` when it cannot wait for
 * `fetchLateModules`. Until then it is not drawn at all, though its code is there; what follows its
 * screen from the beginning is, with `isFollowing`.
 */
export function latePart<Props extends object>(
  load: Loader<ComponentType<Props>>,
  isWanted: (props: Props) => boolean = () => true,
  isFollowing = false,
): LateComponent<Props> {
  const late = lateModule(async () => ({ Part: await load() }));
  // biome-ignore lint/correctness/noComponentHookFactories: declared once, where its module begins.
  function LatePart(props: Props): ReactNode {
    const module = useStore(late);
    const wanted = isWanted(props);
    const hasBeenWanted = useRef(isFollowing);
    useEffect(() => {
      if (wanted) hasBeenWanted.current = true;
      // What is being drawn now comes first.
      if (wanted) return systemClock.after(0, () => void late.fetch());
    }, [wanted]);
    if (!module || !(wanted || hasBeenWanted.current)) return null;
    return createElement(PartBoundary, null, createElement(module.Part, props));
  }
  return Object.assign(LatePart, {
    fetch: () => void late.fetch(),
    isHere: () => late.get() !== null,
  });
}

/** The screen stays when a part of it breaks. */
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
