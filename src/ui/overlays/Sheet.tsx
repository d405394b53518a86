import "./overlays.css";
import { type ReactNode, useId, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { LayerDepthContext } from "./layerContexts";
import { useFocusWhileBusy } from "./useFocusWhileBusy";
import { useOverlay } from "./useOverlay";
import { useSwipeDismiss } from "./useSwipeDismiss";
import { useViewportFit } from "./useViewportFit";

export interface SheetProps {
  open: boolean;
  title?: ReactNode;
  description?: ReactNode;
  onClose: () => void;
  children?: ReactNode;
  /** Id of the element that names the sheet, if the title doesn't. */
  labelledBy?: string;
  /** Label of the close button at the end; null removes the button. */
  dismissLabel?: string | null;
  /**
   * One or two buttons that stay visible while the content scrolls. They replace the close button.
   */
  footer?: ReactNode;
  /** An action is running. The sheet can't be closed until it ends, or the network is lost. */
  busy?: boolean;
  /** Keeps the sheet above the on-screen keyboard. */
  fitKeyboard?: boolean;
  /** Called after the exit animation. */
  onClosed?: () => void;
}

/** A panel that slides up from the bottom and can be swiped away. */
export function Sheet({
  open,
  title,
  description,
  onClose,
  children,
  labelledBy,
  dismissLabel,
  footer,
  busy = false,
  fitKeyboard = false,
  onClosed,
}: SheetProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const fitted = useRef<HTMLDivElement>(null);
  const panel = useRef<HTMLDivElement>(null);

  const closeUnlessBusy = () => {
    if (!busy || isBrowserOffline()) onClose();
  };
  const overlay = useOverlay(open, closeUnlessBusy, panel);
  const { present, container, innerDepth, backdrop, dialog } = overlay;
  useViewportFit(present && fitKeyboard, fitted);
  const dragHandlers = useSwipeDismiss(open, panel, "down", closeUnlessBusy);
  useFocusWhileBusy(open && busy, panel);
  useClosedCallback(present, onClosed);

  if (!present) return null;
  return createPortal(
    <div ref={fitted} className="ds-sheet" {...backdrop}>
      <div
        ref={panel}
        className="ds-sheet__panel"
        role="dialog"
        aria-labelledby={labelledBy ?? (title ? titleId : undefined)}
        {...dialog}
      >
        <div className="ds-sheet__drag-handle" aria-hidden="true" {...dragHandlers}>
          <span className="ds-sheet__grip" />
        </div>
        {title && (
          <h2 id={titleId} className="ds-sheet__title">
            {title}
          </h2>
        )}
        {description && <p className="ds-sheet__description">{description}</p>}
        <LayerDepthContext value={innerDepth}>{children}</LayerDepthContext>
        {footer ? (
          <LayerDepthContext value={innerDepth}>
            <div className="ds-sheet__foot">{footer}</div>
          </LayerDepthContext>
        ) : (
          dismissLabel !== null && (
            <Button
              variant="neutral"
              block
              className="ds-sheet__dismiss"
              disabled={busy}
              onClick={onClose}
            >
              {dismissLabel ?? t("common.close")}
            </Button>
          )
        )}
      </div>
    </div>,
    container,
  );
}

/** Calls back each time the overlay has been removed from the page. */
function useClosedCallback(present: boolean, onClosed: (() => void) | undefined): void {
  const wasPresent = useRef(present);
  useLayoutEffect(() => {
    const gone = wasPresent.current && !present;
    wasPresent.current = present;
    if (gone) onClosed?.();
  }, [present, onClosed]);
}
