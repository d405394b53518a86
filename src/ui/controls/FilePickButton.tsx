/*
 * Opens the browser's file dialog from a styled button by clicking a hidden file input through a
 * ref. The input's change handler then passes a single file to `onPick`; the component keeps no
 * state of its own.
 */
import { type ReactNode, useRef } from "react";
import { Button } from "@/ui/buttons/Button";
import type { Tone } from "@/ui/foundations/tones";

interface FilePickButtonProps {
  onPick: (file: File) => void;
  label: ReactNode;
  /** Accepted file types, as for a native file input. */
  accept?: string;
  icon?: ReactNode;
  variant?: Tone | "ghost";
  size?: "sm" | "md" | "lg";
  block?: boolean;
  busy?: boolean;
  disabled?: boolean;
  className?: string;
}

export function FilePickButton({
  onPick,
  label,
  accept,
  variant = "neutral",
  size = "md",
  ...button
}: FilePickButtonProps) {
  const input = useRef<HTMLInputElement>(null);
  return (
    <>
      <Button {...button} variant={variant} size={size} onClick={() => input.current?.click()}>
        {label}
      </Button>
      <input
        ref={input}
        type="file"
        hidden
        tabIndex={-1}
        accept={accept}
        onChange={(event) => {
          // Must be read before the value is reset, because resetting empties `files`. The File
          // object itself stays usable.
          const file = event.target.files?.[0];
          // Otherwise choosing the same file again wouldn't trigger `change`.
          event.target.value = "";
          // The list can be empty, and then the caller hears nothing.
          if (file) onPick(file);
        }}
      />
    </>
  );
}
