import "./alliance.css";
import { useLayoutEffect, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { TextField } from "@/ui/controls/TextField";
import { normalizeTag, TAG_LENGTH, type TagAvailability } from "./tag";

interface TagFieldProps {
  value: string;
  onChange: (tag: string) => void;
  verdict: TagAvailability;
  /** Why it was refused; it takes the place of the verdict. */
  error?: string | null;
  disabled?: boolean;
}

/** The field for an alliance's tag, which says while one types whether it is free. */
export function TagField({ value, onChange, verdict, error, disabled }: TagFieldProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  // Capitals stay as they were typed: a phone's keyboard loses its place when its text is changed.
  const [typed, setTyped] = useState(value);
  const shown = typed.toLowerCase() === value ? typed : value;
  /** Where the cursor belongs after something that no tag has was taken out. */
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
      // Of a longer text that is pasted, what can be a tag is taken.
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
