import { type ReactNode, useLayoutEffect, useRef } from "react";
import { useAppLocation } from "@/account/navigation/router";
import { useNavigationAction } from "./navigationAction";
import { type ScreenMotion, screenTransitions } from "./screenTransition";

const MOTION_CLASSES: Record<ScreenMotion, string> = {
  push: "ds-screen--push",
  "tab-forward": "ds-screen--push",
  pop: "ds-screen--pop",
  "tab-back": "ds-screen--pop",
};

/** Moves each new screen in where the browser does not do it. */
export function ScreenViewport({ children }: { children: ReactNode }) {
  const screen = useRef<HTMLDivElement>(null);
  const { key } = useAppLocation();
  const action = useNavigationAction();
  const lastKey = useRef(key);

  useLayoutEffect(() => {
    const element = screen.current;
    if (!element || lastKey.current === key) return;
    lastKey.current = key;
    element.classList.remove(...Object.values(MOTION_CLASSES));
    const decided = screenTransitions.takeMotion(key);
    if (action === "REPLACE" || decided === null) return;
    // The browser has to see the element without the class once, or the animation would not run anew.
    void element.offsetWidth;
    element.classList.add(MOTION_CLASSES[decided ?? (action === "POP" ? "pop" : "push")]);
  }, [key, action]);

  return (
    <div className="ds-screen-viewport">
      <div ref={screen} className="ds-screen" data-motion>
        {children}
      </div>
    </div>
  );
}
