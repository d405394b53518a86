import { type ReactNode, type RefObject, useId, useLayoutEffect, useRef } from "react";
import { createPortal } from "react-dom";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";
import { LayerDepthContext, useOverlayContainer } from "./layerContexts";
import { useBackdropPress } from "./useBackdropPress";
import { useLanguageAttributes } from "./useLanguageAttributes";
import { useLayer } from "./useLayer";
import { usePresence } from "./usePresence";

export interface ConfirmModalProps {
  open: boolean;
  title: ReactNode;
  description?: ReactNode;
  children?: ReactNode;
  onClose: () => void;
  /** Without a label and an action the dialog shows no buttons. */
  confirmLabel?: string;
  onConfirm?: () => void;
  cancelLabel?: string;
  showCancel?: boolean;
  tone?: Tone | "ghost";
  /** The confirmed action is running: nothing closes the dialog until it ends. */
  busy?: boolean;
}

/** A question in the middle of the screen that waits for an answer. */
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
  const language = useLanguageAttributes();
  const container = useOverlayContainer();
  const titleId = useId();
  const panel = useRef<HTMLDivElement>(null);
  const confirm = useRef<HTMLButtonElement>(null);
  const asks = Boolean(onConfirm && confirmLabel);

  const closeUnlessBusy = () => {
    if (!busy) onClose();
  };
  const present = usePresence(open, panel);
  const depth = useLayer(present, open, closeUnlessBusy, asks ? confirm : panel);
  const backdropPress = useBackdropPress(() => open && closeUnlessBusy());
  useFocusWhileBusy(open && busy, panel, confirm);

  if (!present) return null;
  return createPortal(
    <div
      className="ds-modal"
      role="presentation"
      data-state={open ? "open" : "closed"}
      data-motion=""
      aria-hidden={!open || undefined}
      {...language}
      {...backdropPress}
    >
      <div
        ref={panel}
        className="ds-modal__panel"
        role="dialog"
        aria-modal="true"
        aria-labelledby={titleId}
        tabIndex={-1}
        // Else a hasty second tap would confirm twice while the dialog leaves.
        inert={!open}
        data-motion=""
      >
        <h2 id={titleId} className="ds-modal__title">
          {title}
        </h2>
        {description && <p className="ds-modal__description">{description}</p>}
        <LayerDepthContext value={depth + 1}>{children}</LayerDepthContext>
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
    container,
  );
}

/** A busy button cannot keep the focus: the panel holds it meanwhile and then gives it back. */
function useFocusWhileBusy(
  busy: boolean,
  panel: RefObject<HTMLElement | null>,
  confirm: RefObject<HTMLElement | null>,
): void {
  useLayoutEffect(() => {
    const holder = panel.current;
    if (!busy || !holder) return;
    holder.focus();
    return () => {
      if (document.activeElement === holder) confirm.current?.focus();
    };
  }, [busy, panel, confirm]);
}
