/*
 * Renders the kit's basic button and the class builder that gives links the same look. Button
 * turns its variant, size and width into classes, and passes other attributes on to the native
 * element. While busy, it is disabled and a spinner takes the icon's place, but the label stays.
 */
import type { ButtonHTMLAttributes, MouseEvent, ReactNode, Ref } from "react";
import { createVariants } from "../foundations/createVariants";
import { haptics } from "../foundations/haptics";
import { type Tone, toneClasses } from "../foundations/tones";
import { Spinner } from "../surfaces/Spinner";

export interface ButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  variant?: Tone | "ghost";
  size?: "sm" | "md" | "lg";
  /** Full width. */
  block?: boolean;
  /** Disabled, with a spinner instead of the icon. */
  busy?: boolean;
  /**
   * Given to the spinner, so it has no effect unless `busy` is set.
   */
  busyLabel?: string;
  /** Shown before the label. */
  icon?: ReactNode;
  ref?: Ref<HTMLButtonElement>;
}

/** Also for links that look like buttons. */
export const buttonClasses = createVariants({
  base: "ds-button inline-flex items-center justify-center gap-2 py-1.5 font-extrabold leading-(--ds-leading-tight)",
  axes: {
    variant: { ...toneClasses, ghost: "ds-button--ghost ds-tone-neutral" },
    size: {
      sm: "min-h-(--ds-control-sm) px-3 text-ds-sm",
      md: "min-h-(--ds-control-md) px-4 text-ds-md",
      lg: "min-h-(--ds-control-lg) px-5 text-ds-lg",
    },
    block: { true: "w-full", false: "" },
  },
  defaults: { variant: "primary", size: "md", block: "false" },
});

const SPINNER_PX = 15;

export function Button({
  variant,
  size,
  block = false,
  busy = false,
  busyLabel,
  icon,
  disabled,
  onClick,
  className,
  children,
  ...rest
}: ButtonProps) {
  // `type` and `aria-busy` come before the spread, so a caller can replace them, for example to
  // submit a form. `disabled` comes after it and is combined with `busy`, so a busy button can't
  // be enabled from outside.
  return (
    <button
      type="button"
      aria-busy={busy || undefined}
      {...rest}
      disabled={disabled || busy}
      className={buttonClasses({ variant, size, block: `${block}`, className })}
      onClick={(event: MouseEvent<HTMLButtonElement>) => {
        // The vibration comes before the caller's handler. A disabled or busy button receives no
        // clicks, so neither runs then.
        haptics.tap();
        onClick?.(event);
      }}
    >
      {busy ? <Spinner size={SPINNER_PX} label={busyLabel} /> : icon}
      {children}
    </button>
  );
}
