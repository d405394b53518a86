/*
 * Holds the queue of toasts in state and renders its first item into a live region in the body,
 * which stays there while the queue is empty. `push`, given to the children through the context,
 * adds an item. The timer, the close button and the action each remove the first item with
 * `advance`, and an abort signal removes the toasts that were pushed with it. The timer doesn't
 * run while the mouse or the focus is on the toast.
 */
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
  const [shown = null, next] = queue.items;
  // The toasts themselves, because one that is removed doesn't report that the pointer has left it.
  const [hovered, setHovered] = useState(shown);
  const [focused, setFocused] = useState(shown);
  // A boolean, so that a third toast doesn't restart the timer of the first.
  const othersWait = next !== undefined;

  const push = useCallback((item: ToastItem) => {
    const { until } = item;
    setQueue((current) => enqueueToast(current, item));
    until?.addEventListener("abort", () => setQueue((current) => withdrawToasts(current, until)));
  }, []);
  const advance = useCallback(() => setQueue(advanceQueue), []);

  const paused = shown === hovered || shown === focused;
  useEffect(() => {
    if (!shown || paused) return;
    // Each run of the effect starts from the full time; what has already passed isn't deducted. A
    // neutral toast of 20 s that has been visible for 10 s when another arrives stays for 3.6 s
    // more.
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
              if (event.pointerType === "mouse") setHovered(shown);
            }}
            onPointerLeave={() => setHovered(null)}
            onFocus={() => setFocused(shown)}
            onBlur={(event: FocusEvent) => {
              // Blur also bubbles up when the focus moves between two buttons of the toast. Only a
              // target outside, or none, ends the pause.
              if (!event.currentTarget.contains(event.relatedTarget)) setFocused(null);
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
                      // Must come before the action, because the updates of the queue apply in
                      // order. An action that pushes the same toast again would otherwise be
                      // ignored as a duplicate, and an urgent toast from it would be removed
                      // instead of this one.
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
