import "./alliance.css";
import { useLayoutEffect, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { TextField } from "@/ui/controls/TextField";
import { normalizeTag, TAG_LENGTH, type TagAvailability } from "./tag";

interface TagFieldProps {
  value: string;
  onChange: (tag: string) => void;
  verdict: TagAvailability;
  /** An error message; replaces the availability. */
  error?: string | null;
  disabled?: boolean;
}

/** Input for an alliance's tag, with its availability. */
export function TagField({ value, onChange, verdict, error, disabled }: TagFieldProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  // Shows capitals as typed, because changing the text confuses some phone keyboards.
  const [typed, setTyped] = useState(value);
  const shown = typed.toLowerCase() === value ? typed : value;
  /** Where to put the cursor after invalid characters were removed. */
  const [cursor, setCursor] = useState<number | null>(null);
  useLayoutEffect(() => {
    if (cursor === null) return;
    input.current?.setSelectionRange(cursor, cursor);
    setCursor(null);
  }, [cursor]);

  function change(text: string): void {
    const tag = normalizeTag(text);
    const before = text.slice(0, input.current?.selectionStart ?? text.length);
    if (tag.length !== text.length) setCursor(normalizeTag(before).length);
    setTyped(text);
    onChange(tag);
  }

  const hint = { checking: "tagChecking", available: "tagFree" }[verdict.state as string];
  const refusal = verdict.state === "unavailable" ? t(`alliance.tag.${verdict.reason}`) : undefined;
  return (
    <TextField
      inputRef={input}
      label={t("alliance.form.tag")}
      hint={t(`alliance.form.${hint ?? "tagHint"}`)}
      error={error || refusal}
      value={shown}
      onChange={change}
      disabled={disabled}
      // No limit while there is space, so that valid characters can be taken from a longer pasted
      // text.
      maxLength={value.length === TAG_LENGTH.most ? TAG_LENGTH.most : undefined}
      placeholder="qebclub"
      dir="ltr"
      mono
      autoCapitalize="characters"
      autoComplete="off"
      spellCheck={false}
      fieldClassName="ds-tag-input text-start"
    />
  );
}
