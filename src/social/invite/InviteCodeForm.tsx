/*
 * Renders a controlled field for a six-character invite code and hands over the normalized code on
 * submit. The parent owns the raw text, so spaces and dashes stay in the field as typed, while
 * validity, error and the submitted value are derived from the normalized form on each render. The
 * only state kept here is whether an invalid code was submitted, and the next edit clears it.
 */
import "./inviteCode.css";
import { type FormEvent, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";

interface InviteCodeFormProps {
  /** The raw text. */
  value: string;
  onChange: (text: string) => void;
  onJoin: (code: string) => void;
  disabled?: boolean;
  /** On a game's page, next to the other ways to play. */
  inHub?: boolean;
  /** A code that didn't work. */
  rejectedCode?: string;
}

const CODE_LENGTH = 6;

export function InviteCodeForm({
  value,
  onChange,
  onJoin,
  disabled = false,
  inHub = false,
  rejectedCode,
}: InviteCodeFormProps) {
  const { t } = useTranslation();
  const input = useRef<HTMLInputElement>(null);
  const [refused, setRefused] = useState(false);
  const code = normalizeInviteCode(value);
  const isValid = isInviteCode(code);
  // Compares normalized text, so the parent must pass the rejected code in normalized form too.
  // Adding a dash or a space doesn't make it acceptable again.
  const isRejected = rejectedCode !== undefined && code === rejectedCode;
  // Don't show an error while the player is still typing.
  const isWrong = refused || isRejected || code.length >= CODE_LENGTH || /[^A-Z0-9]/.test(code);
  // A well-formed code can only be "unknown", and only if it equals the rejected one. Otherwise
  // "ABC12" shows no error until it is submitted, while "AB_1" is wrong at once because of the
  // underscore and "ABC1234" because of its length.
  const error = isValid ? isRejected && "invite.unknown" : isWrong && "invite.sheet.invalid";

  function submit(event: FormEvent): void {
    event.preventDefault();
    if (disabled || isRejected) return;
    if (isValid) {
      onJoin(code);
      return;
    }
    // Outside the hub the button stays enabled for an incomplete code, so submitting one ends here
    // and makes the error visible.
    setRefused(true);
    input.current?.focus();
  }

  return (
    <form className="flex flex-col gap-ds-row" onSubmit={submit}>
      <TextField
        inputRef={input}
        name="inviteCode"
        label={t(inHub ? "hub.haveCode" : "invite.sheet.label")}
        placeholder={t("invite.sheet.placeholder")}
        hint={t(inHub ? "hub.joinRoomHint" : "invite.sheet.hint")}
        error={error && t(error)}
        value={value}
        onChange={(text) => {
          setRefused(false);
          onChange(text);
        }}
        dir="ltr"
        mono
        autoCapitalize="characters"
        autoComplete="off"
        spellCheck={false}
        tone="special"
        fieldClassName="invite-code-field"
      />
      <Button
        type="submit"
        block
        variant="special"
        icon={<Icon name="signIn" size="sm" />}
        disabled={disabled || isRejected || (inHub && !isValid)}
      >
        {t(inHub ? "hub.joinRoom" : "invite.sheet.join")}
      </Button>
    </form>
  );
}
