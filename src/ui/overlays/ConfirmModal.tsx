/*
 * Shows a dialog in a portal, with a title, optional content and up to two buttons. `useOverlay`
 * decides whether the dialog is present and supplies the props for the backdrop and the panel. Its
 * close requests pass through a check that ignores them while an action runs, unless the browser
 * is offline. Confirming only calls `onConfirm`; the parent has to set `busy` and later `open`.
 */
import "./overlays.css";
import { type ReactNode, useId, useRef } from "react";
import { createPortal } from "react-dom";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { LayerDepthContext } from "./layerContexts";
import { useFocusWhileBusy } from "./useFocusWhileBusy";
import { useOverlay } from "./useOverlay";

export interface ConfirmModalProps {
  open: boolean;
  title: ReactNode;
  description?: ReactNode;
  children?: ReactNode;
  onClose: () => void;
  /** Without a label and an action, the dialog has no buttons. */
  confirmLabel?: string;
  onConfirm?: () => void;
  cancelLabel?: string;
  /**
   * Matters only if the dialog has a confirm button, since the two are rendered together.
   */
  showCancel?: boolean;
  tone?: Tone | "ghost";
  /** The action is running. The dialog can't be closed until it ends, or the network is lost. */
  busy?: boolean;
}

export function ConfirmModal({
  open,
  title,
  description,
  children,
  onClose,
  confirmLabel,
  onConfirm,
  cancelLabel,
  showCancel = true,
  tone = "danger",
  busy = false,
}: ConfirmModalProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const panel = useRef<HTMLDivElement>(null);
  const confirm = useRef<HTMLButtonElement>(null);
  // Both are required: a label without an action, or an action without a label, gives no buttons.
  const asks = Boolean(onConfirm && confirmLabel);

  const closeUnlessBusy = () => {
    // Being offline lifts the lock, because an action that waits for the network might otherwise
    // hold the player in the dialog.
    if (!busy || isBrowserOffline()) onClose();
  };
  // The confirm button's ref is passed only if that button is rendered; otherwise it would stay
  // null, so the panel takes its place.
  const overlay = useOverlay(open, closeUnlessBusy, panel, asks ? confirm : panel);
  useFocusWhileBusy(open && busy, panel);

  // Checks `present` rather than `open`, so the dialog can stay on the page for its exit
  // animation. The hooks above must run before this return.
  if (!overlay.present) return null;
  return createPortal(
    <div className="ds-modal" {...overlay.backdrop}>
      <div
        ref={panel}
        className="ds-modal__panel"
        role="dialog"
        aria-labelledby={titleId}
        {...overlay.dialog}
      >
        <h2 id={titleId} className="ds-modal__title">
          {title}
        </h2>
        {description && <p className="ds-modal__description">{description}</p>}
        <LayerDepthContext value={overlay.innerDepth}>{children}</LayerDepthContext>
        {asks && (
          <div className="ds-modal__actions">
            {showCancel && (
              <Button variant="ghost" disabled={busy} onClick={onClose}>
                {cancelLabel ?? t("common.cancel")}
              </Button>
            )}
            <Button ref={confirm} variant={tone} busy={busy} onClick={onConfirm}>
              {confirmLabel}
            </Button>
          </div>
        )}
      </div>
    </div>,
    overlay.container,
  );
}
