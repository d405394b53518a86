import { type RefObject, useEffect, useRef } from "react";

/** Moves the focus to the new view's heading, unless the player is typing. */
export function useViewFocus(view: string, body: RefObject<HTMLElement | null>) {
  const heading = useRef<HTMLHeadingElement>(null);
  const pressed = useRef<HTMLElement | null>(null);
  const shown = useRef(view);
  const searchField = () => body.current?.querySelector<HTMLElement>("input[type=search]");

  useEffect(() => {
    if (shown.current === view) return;
    shown.current = view;
    const button = view === "faq" ? pressed.current : null;
    if (button?.isConnected) {
      pressed.current = null;
      button.focus();
    } else if (document.activeElement !== searchField()) {
      heading.current?.focus();
    }
  });

  return {
    heading,
    /** Remembers the pressed button, which gets the focus after going back. */
    returnTo(button: HTMLElement) {
      pressed.current = button;
    },
    onSearch: () => searchField()?.focus(),
  };
}
