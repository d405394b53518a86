/*
 * Announces a pause, shows a card over the game and moves the focus to its button. The status
 * element stays mounted while the overlay is closed, because screen readers announce a change of
 * text more reliably than a new live region. Focus moves only after the overlay is in the page.
 */
import "./table.css";
import { type RefObject, useEffect, useId, useRef } from "react";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Card } from "@/ui/surfaces/Card";

interface PauseOverlayProps {
  open: boolean;
  title: string;
  hint: string;
  actionLabel: string;
  onContinue: () => void;
  placement?: string;
}

/** Covers a paused game with a button to continue. */
export function PauseOverlay({
  open,
  title,
  hint,
  actionLabel,
  onContinue,
  placement,
}: PauseOverlayProps) {
  // Keeps the ids of title and hint unique if several overlays are mounted.
  const id = useId();
  const overlay = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  useFocusWhenOpened(open, overlay, button);
  return (
    <>
      <span role="status" className="sr-only">
        {open ? `${title}. ${hint}` : ""}
      </span>
      {open && (
        <div
          ref={overlay}
          className="game-pause"
          data-placement={placement}
          data-testid="game-pause"
        >
          <Card
            pad="lg"
            className="game-pause__card"
            role="group"
            aria-labelledby={`${id}-title`}
            aria-describedby={`${id}-hint`}
          >
            <Icon name="pause" size="xl" />
            <h2 id={`${id}-title`}>{title}</h2>
            <p id={`${id}-hint`}>{hint}</p>
            <Button ref={button} size="lg" block icon={<Icon name="play" />} onClick={onContinue}>
              {actionLabel}
            </Button>
          </Card>
        </div>
      )}
    </>
  );
}

/** Moves the focus from the game to the overlay, but doesn't take it from other elements. */
function useFocusWhenOpened(
  open: boolean,
  overlay: RefObject<HTMLElement | null>,
  button: RefObject<HTMLElement | null>,
): void {
  useEffect(() => {
    if (!open) return;
    // Waits for the current task to end, so that focus changes made later in that task are seen
    // here.
    const timer = setTimeout(() => {
      const focused = document.activeElement;
      const nothingFocused = !focused || focused === document.body;
      // The fragment adds no element, so the parent also contains the overlay's siblings. Focus
      // within an open dialog there doesn't count as being in the game.
      const inGame =
        overlay.current?.parentElement?.contains(focused) &&
        !focused?.closest('[aria-modal="true"], dialog[open]');
      if (nothingFocused || inGame) button.current?.focus({ preventScroll: true });
    }, 0);
    // Closing or unmounting before the timer runs cancels the move of focus.
    return () => clearTimeout(timer);
  }, [open, overlay, button]);
}
