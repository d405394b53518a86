import { type ReactNode, useLayoutEffect, useRef } from "react";
import { useAppLocation } from "@/navigation/router";
import { type ScreenMotion, screenTransitions } from "./screenTransition";

const MOTION_CLASSES: Record<ScreenMotion, string> = {
  push: "ds-screen--push",
  "tab-forward": "ds-screen--push",
  pop: "ds-screen--pop",
  "tab-back": "ds-screen--pop",
};

/** Animates new screens with CSS if the browser doesn't run a view transition. */
export function ScreenViewport({ children }: { children: ReactNode }) {
  const screen = useRef<HTMLDivElement>(null);
  const { key } = useAppLocation();

  useLayoutEffect(() => {
    const element = screen.current;
    if (!element) return;
    element.classList.remove(...Object.values(MOTION_CLASSES));
    const motion = screenTransitions.takeMotion(key);
    if (!motion) return;
    // Forces a layout without the class, because otherwise the animation wouldn't restart.
    void element.offsetWidth;
    element.classList.add(MOTION_CLASSES[motion]);
  }, [key]);

  return (
    <div className="ds-screen-viewport">
      <div ref={screen} className="ds-screen" data-motion>
        {children}
      </div>
    </div>
  );
}
