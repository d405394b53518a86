import "./overlays.css";
import { type ReactNode, useId, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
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
  /** Id of the element that names the sheet, when the title does not. */
  labelledBy?: string;
  /** Text of the button at the end; null leaves the button out. */
  dismissLabel?: string | null;
  /** One or two buttons that end the choice, in sight however long the sheet is; in place of the one at the end. */
  footer?: ReactNode;
  /** What was asked for is running: nothing closes the sheet until it ends. */
  busy?: boolean;
  /** Lets the sheet ride above the on-screen keyboard. */
  fitKeyboard?: boolean;
  /** Called once the sheet has gone, after its exit animation. */
  onClosed?: () => void;
}

/** A panel that rises from the bottom edge and follows the finger back down. */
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
    if (!busy) onClose();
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

/** Calls back each time the overlay has gone from the page. */
function useClosedCallback(present: boolean, onClosed: (() => void) | undefined): void {
  const wasPresent = useRef(present);
  useLayoutEffect(() => {
    const gone = wasPresent.current && !present;
    wasPresent.current = present;
    if (gone) onClosed?.();
  }, [present, onClosed]);
}
