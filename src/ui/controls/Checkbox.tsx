/*
 * Draws a checkbox as a button with the role and state that screen readers expect. It keeps no
 * state of its own: a click passes the opposite of `checked` to `onChange`, and the box changes
 * only when the parent renders it with the new value.
 */
import "./checkbox.css";
import { haptics } from "@/ui/foundations/haptics";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { Icon } from "@/ui/icons/Icon";

interface CheckboxProps {
  checked: boolean;
  onChange: (checked: boolean) => void;
  /**
   * Only spoken; visible text beside the box is up to the caller.
   */
  label: string;
  tone?: Tone;
  size?: "sm" | "md";
  disabled?: boolean;
}

const BOX_CLASSES = { sm: "size-5", md: "size-6" };

export function Checkbox({
  checked,
  onChange,
  label,
  tone = "special",
  size = "md",
  disabled = false,
}: CheckboxProps) {
  // `type="button"` matters inside a form, where a click would otherwise submit it.
  return (
    // biome-ignore lint/a11y/useSemanticElements: a native checkbox can't show the kit's check mark.
    <button
      type="button"
      role="checkbox"
      aria-checked={checked}
      aria-label={label}
      disabled={disabled}
      className={joinClasses("ds-checkbox", toneClasses[tone])}
      onClick={() => {
        haptics.tap();
        onChange(!checked);
      }}
    >
      <span className={joinClasses("ds-checkbox__box", BOX_CLASSES[size])}>
        <Icon name="check" size={size} />
      </span>
    </button>
  );
}
