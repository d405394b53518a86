/*
 * Shows a notice over the application while the phone is held in landscape, and makes the
 * application unusable until it is turned back. One value, `blocked`, controls the `inert`
 * wrapper, the notice in `document.body` and the effect that stops input at the window. Locking
 * the orientation is tried separately.
 */
import { type ReactNode, useEffect, useLayoutEffect, useSyncExternalStore } from "react";
import { createPortal } from "react-dom";
import { heldSideways } from "@/core/heldSideways";
import { useTranslation } from "@/i18n/useTranslation";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import {
  isLandscapeBlocked,
  keepPortrait,
  subscribeOrientation,
  swallowInput,
} from "./orientation";

/** Asks to rotate the phone. The content keeps its state behind the notice. */
export function PortraitGate({ children }: { children: ReactNode }) {
  const { t } = useTranslation();
  const blocked = useSyncExternalStore(subscribeOrientation, isLandscapeBlocked, () => false);
  useEffect(keepPortrait, []);
  // Runs before the browser paints, so the notice is never visible while input still gets through.
  // `inert` alone isn't enough, because key presses would still reach listeners on the document.
  useLayoutEffect(() => {
    heldSideways.set(blocked);
    if (!blocked) return;
    const { dataset } = document.documentElement;
    dataset.portraitBlocked = "";
    const letThrough = swallowInput();
    return () => {
      delete dataset.portraitBlocked;
      letThrough();
    };
  }, [blocked]);

  return (
    <>
      <div
        className="contents"
        data-testid="portrait-hidden-app"
        inert={blocked}
        aria-hidden={blocked || undefined}
      >
        {children}
      </div>
      {blocked &&
        createPortal(
          <div data-portrait-gate="">
            <LayerGate
              icon="phone"
              tone="primary"
              title={t("orientation.title")}
              description={t("orientation.description")}
            />
          </div>,
          document.body,
        )}
    </>
  );
}
