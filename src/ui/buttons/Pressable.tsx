import type { PointerEvent, ReactNode, Ref } from "react";
import { haptics } from "../foundations/haptics";
import { joinClasses } from "../foundations/joinClasses";
import { SpokenAs } from "./SpokenAs";
import { useLongPress } from "./useLongPress";

export interface PressableProps {
  /** Without it, the button is disabled. */
  onClick?: () => void;
  /** Called when a press is likely, to preload what it opens. */
  onIntent?: () => void;
  onHold?: () => void;
  /** Accessible name, if no visible text gives it. */
  label?: string;
  /** Id of the visible text that is the name, if there is more text. */
  "aria-labelledby"?: string;
  title?: string;
  /** Ids of additional text for screen readers. */
  "aria-describedby"?: string;
  pressed?: boolean;
  expanded?: boolean;
  /** Marks the current page. */
  current?: boolean;
  disabled?: boolean;
  /** -1 if the element is reached with arrow keys instead of Tab. */
  tabIndex?: 0 | -1;
  /** How much it shrinks while pressed. */
  scale?: "card" | "control" | "none";
  className?: string;
  ref?: Ref<HTMLButtonElement>;
  "data-testid"?: string;
  children?: ReactNode;
}

/** Makes any content a button. */
export function Pressable({
  onClick,
  onIntent,
  onHold,
  label,
  pressed,
  expanded,
  current,
  disabled = false,
  scale = "card",
  className,
  children,
  ...rest
}: PressableProps) {
  const { handlers, consumedClick, holding } = useLongPress(onHold ?? ignore);

  return (
    <button
      {...rest}
      {...(onHold && handlers)}
      type="button"
      disabled={disabled || !onClick}
      aria-pressed={pressed}
      aria-expanded={expanded}
      aria-current={current ? "page" : undefined}
      data-press-scale={scale}
      data-holding={holding || undefined}
      className={joinClasses("ds-pressable text-start", className)}
      onPointerEnter={onIntent}
      onFocus={onIntent}
      onPointerDown={(event: PointerEvent) => {
        onIntent?.();
        if (onHold) handlers.onPointerDown(event);
      }}
      onClick={(event) => {
        // Clicks from the keyboard have no pointer, so they can't end a long press.
        const fromPointer = event.detail > 0;
        if (onHold && fromPointer && consumedClick()) return;
        haptics.tap();
        onClick?.();
      }}
    >
      <SpokenAs name={label}>{children}</SpokenAs>
    </button>
  );
}

function ignore() {}
