/*
 * Shows a panel that can be closed through the overlay, by a swipe to the left or with the button
 * in its header. `useOverlay` tracks whether the drawer is present, which can outlast `open` while
 * it slides out. With `keepMounted`, the closed drawer stays in the page but is hidden, so its
 * children keep their state. All ways of closing call `onClose`, and the parent then changes
 * `open`.
 */
import "./overlays.css";
import { type ReactNode, useId, useRef } from "react";
import { createPortal } from "react-dom";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { LayerDepthContext } from "./layerContexts";
import { useOverlay } from "./useOverlay";
import { useSwipeDismiss } from "./useSwipeDismiss";
import { useViewportFit } from "./useViewportFit";

export interface SideDrawerProps {
  open: boolean;
  /**
   * Without a title there is no header, and so neither a close button nor an area to swipe.
   */
  title?: ReactNode;
  onClose: () => void;
  children?: ReactNode;
  /** Id of the element that names the drawer, if the title doesn't. */
  labelledBy?: string;
  /** Keeps the children mounted while the drawer is closed. */
  keepMounted?: boolean;
}

/** A panel on the left side of the screen, in both languages. */
export function SideDrawer({
  open,
  title,
  onClose,
  children,
  labelledBy,
  keepMounted = false,
}: SideDrawerProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const panel = useRef<HTMLDivElement>(null);

  const { present, container, innerDepth, backdrop, dialog } = useOverlay(open, onClose, panel);
  useViewportFit(present, panel);
  const dragHandlers = useSwipeDismiss(open, panel, "left", onClose);

  if (!present && !keepMounted) return null;
  // The two attributes change at different times. `inert` applies as soon as `open` is false, so a
  // drawer that is sliding out takes no input. `hidden` waits until `present` is false too,
  // because it would cut the animation short.
  return createPortal(
    <div className="ds-side-drawer" hidden={!open && !present} inert={!open} {...backdrop}>
      <div
        ref={panel}
        className="ds-side-drawer__panel"
        role="dialog"
        aria-labelledby={labelledBy ?? (title ? titleId : undefined)}
        {...dialog}
      >
        {title && (
          <header className="ds-side-drawer__header" {...dragHandlers}>
            <h2 id={titleId} className="ds-side-drawer__title">
              {title}
            </h2>
            <IconButton
              icon="close"
              size="lg"
              label={t("common.close")}
              className="ds-side-drawer__close"
              onClick={onClose}
            />
          </header>
        )}
        <div className="ds-side-drawer__body">
          <LayerDepthContext value={innerDepth}>{children}</LayerDepthContext>
        </div>
      </div>
    </div>,
    container,
  );
}
