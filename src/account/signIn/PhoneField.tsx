import { type ReactNode, type RefObject, useLayoutEffect, useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { TextField } from "@/ui/controls/TextField";
import { digitsOnly, groupPhone } from "./phoneNumber";

interface PhoneFieldProps {
  digits: string;
  /** Called with the raw text of the field. */
  onChange: (text: string) => void;
  inputRef: RefObject<HTMLInputElement | null>;
  hint?: ReactNode;
  error?: ReactNode;
}

/** Input for a mobile number, displayed in groups. */
export function PhoneField({ digits, onChange, inputRef, hint, error }: PhoneFieldProps) {
  const { t } = useTranslation();
  const shown = groupPhone(digits);
  /** Number of digits after the caret, set while the field changes. */
  const behindCaret = useRef<number | null>(null);

  // Restores the caret, because changing the groups moves it to the end.
  useLayoutEffect(() => {
    const input = inputRef.current;
    if (behindCaret.current === null || !input) return;
    const place = caretBefore(shown, behindCaret.current);
    behindCaret.current = null;
    input.setSelectionRange(place, place);
  });

  return (
    <TextField
      type="tel"
      inputMode="tel"
      name="phone"
      autoComplete="tel"
      dir="ltr"
      inputRef={inputRef}
      label={t("auth.phone.label")}
      placeholder="0912 345 6789"
      value={shown}
      onChange={(text) => {
        const caret = inputRef.current?.selectionStart ?? text.length;
        behindCaret.current = digitsOnly(text.slice(caret)).length;
        onChange(text);
      }}
      hint={hint}
      error={error}
    />
  );
}

/** Returns the position in the text that has this many digits after it. */
function caretBefore(text: string, digits: number): number {
  let place = text.length;
  for (let left = digits; left > 0 && place > 0; place -= 1) {
    if (/\d/.test(text[place - 1] as string)) left -= 1;
  }
  return place;
}
