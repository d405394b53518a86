import type { ButtonHTMLAttributes, Ref } from "react";
import { haptics } from "@/ui/foundations/haptics";

interface RadioButtonProps extends Omit<ButtonHTMLAttributes<HTMLButtonElement>, "onClick"> {
  checked: boolean;
  onChoose: () => void;
  /** A choice is being saved; presses are ignored. */
  busy?: boolean;
  ref?: Ref<HTMLButtonElement>;
}

export function RadioButton({ checked, onChoose, busy = false, ...button }: RadioButtonProps) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: contains texts and pictures, which an input can't.
    <button
      {...button}
      type="button"
      role="radio"
      aria-checked={checked}
      onClick={() => {
        if (busy) return;
        haptics.tap();
        onChoose();
      }}
    />
  );
}
