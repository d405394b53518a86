import {
  type FocusEvent,
  type PointerEvent,
  type ReactNode,
  useCallback,
  useEffect,
  useState,
} from "react";
import { createPortal } from "react-dom";
import { Toast } from "./Toast";
import {
  advanceQueue,
  EMPTY_QUEUE,
  enqueueToast,
  shownMs,
  type ToastItem,
  withdrawToasts,
} from "./toastQueue";
import { ToastContext } from "./useToast";

/** Shows the application's toasts, one at a time. */
export function ToastProvider({ children }: { children: ReactNode }) {
  const [queue, setQueue] = useState(EMPTY_QUEUE);
  const [hovered, setHovered] = useState(false);
  const [focused, setFocused] = useState(false);
  const [shown, next] = queue.items;
  const othersWait = next !== undefined;

  const push = useCallback((item: ToastItem) => {
    const { until } = item;
    setQueue((current) => enqueueToast(current, item));
    until?.addEventListener("abort", () => setQueue((current) => withdrawToasts(current, until)));
  }, []);
  const advance = useCallback(() => {
    setHovered(false);
    setFocused(false);
    setQueue(advanceQueue);
  }, []);

  const paused = hovered || focused;
  useEffect(() => {
    if (!shown || paused) return;
    const timer = setTimeout(advance, shownMs(shown, othersWait));
    return () => clearTimeout(timer);
  }, [shown, othersWait, paused, advance]);

  return (
    <ToastContext value={push}>
      {children}
      {typeof document !== "undefined" &&
        createPortal(
          // biome-ignore lint/a11y/noStaticElementInteractions: only pauses the toast; the buttons inside are accessible.
          <div
            className="ds-toast-viewport"
            aria-live="polite"
            aria-atomic="true"
            onPointerEnter={(event: PointerEvent) => {
              if (event.pointerType === "mouse") setHovered(true);
            }}
            onPointerLeave={() => setHovered(false)}
            onFocus={() => setFocused(true)}
            onBlur={(event: FocusEvent) => {
              if (!event.currentTarget.contains(event.relatedTarget)) setFocused(false);
            }}
          >
            {shown && (
              <Toast
                key={shown.id}
                messageKey={shown.messageKey}
                titleKey={shown.titleKey}
                artwork={shown.artwork}
                icon={shown.icon}
                tone={shown.tone ?? "neutral"}
                placement="floating"
                portal={false}
                action={
                  shown.action && {
                    ...shown.action,
                    onPress() {
                      advance();
                      shown.action?.onPress();
                    },
                  }
                }
                onDismiss={advance}
              >
                {shown.message}
              </Toast>
            )}
          </div>,
          document.body,
        )}
    </ToastContext>
  );
}
