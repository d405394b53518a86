/*
 * A search form around a TextField, with an icon and a button that clears the text. The text
 * belongs to the parent: typing and clearing both go through `onChange`, and the new `value` comes
 * back as a prop. Submitting only closes the keyboard, so results have to follow from `onChange`.
 */
import "./fields.css";
import { useRef } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { TextField } from "./TextField";

interface SearchFieldProps {
  value: string;
  onChange: (text: string) => void;
  label: string;
  placeholder?: string;
  maxLength?: number;
}

export function SearchField({
  value,
  onChange,
  label,
  placeholder = label,
  maxLength,
}: SearchFieldProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  return (
    // biome-ignore lint/a11y/useSemanticElements: older phones don't support the search element.
    <form
      role="search"
      aria-label={label}
      className="ds-search"
      onSubmit={(event) => {
        // The browser would otherwise submit the form and load a new page.
        event.preventDefault();
        // Closes the on-screen keyboard to show the results.
        input.current?.blur();
      }}
    >
      <Icon name="search" size="sm" className="ds-search__icon" />
      <TextField
        type="search"
        autoComplete="off"
        ariaLabel={label}
        inputRef={input}
        value={value}
        onChange={onChange}
        placeholder={placeholder}
        maxLength={maxLength}
      />
      {value !== "" && (
        <IconButton
          icon="close"
          size="sm"
          label={t("common.clearSearch")}
          className="ds-search__clear absolute"
          onClick={() => {
            onChange("");
            // The clear button is removed once the text is gone, and the focus would be lost with
            // it. Moving it to the input also lets the user type the next search at once.
            input.current?.focus();
          }}
        />
      )}
    </form>
  );
}
