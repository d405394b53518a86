import type { PointerEvent, ReactNode, Ref } from "react";
import { haptics } from "../foundations/haptics";
import { joinClasses } from "../foundations/joinClasses";
import { SpokenAs } from "./SpokenAs";
import { useLongPress } from "./useLongPress";

export interface PressableProps {
  /** Without it the surface is disabled. */
  onClick?: () => void;
  /** A press is likely: time to start loading what it will open. */
  onIntent?: () => void;
  onHold?: () => void;
  /** The accessible name, where no text on the surface says it. */
  label?: string;
  /** Id of the text on the surface that names it, where there is more to read. */
  "aria-labelledby"?: string;
  /** Ids of what else is worth hearing, without the name. */
  title?: string;
  "aria-describedby"?: string;
  pressed?: boolean;
  expanded?: boolean;
  /** Marks the page that is open. */
  current?: boolean;
  disabled?: boolean;
  /** -1 where arrow keys lead to it in place of the Tab key. */
  tabIndex?: 0 | -1;
  /** How far it shrinks under the finger. */
  scale?: "card" | "control" | "none";
  className?: string;
  ref?: Ref<HTMLButtonElement>;
  "data-testid"?: string;
  children?: ReactNode;
}

/** Any surface that acts as one button. */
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
        // A click without a pointer comes from the keyboard and ends no press.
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
