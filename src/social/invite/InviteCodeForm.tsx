import "./inviteCode.css";
import { type FormEvent, useRef, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import { isInviteCode, normalizeInviteCode } from "./inviteCode";

interface InviteCodeFormProps {
  /** As it was typed. */
  value: string;
  onChange: (text: string) => void;
  onJoin: (code: string) => void;
  disabled?: boolean;
  /** Beside other ways to play a game. */
  inHub?: boolean;
  /** A code that has led nowhere. */
  rejectedCode?: string;
}

const CODE_LENGTH = 6;

/** Takes the code that a friend has sent. */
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
  const isRejected = rejectedCode !== undefined && code === rejectedCode;
  // Whoever is still typing has made no mistake yet.
  const isWrong = refused || isRejected || code.length >= CODE_LENGTH || /[^A-Z0-9]/.test(code);
  const error = isValid ? isRejected && "invite.unknown" : isWrong && "invite.sheet.invalid";

  function submit(event: FormEvent): void {
    event.preventDefault();
    if (disabled || isRejected) return;
    if (isValid) {
      onJoin(code);
      return;
    }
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
