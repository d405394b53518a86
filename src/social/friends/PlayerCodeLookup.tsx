import "./friends.css";
import { type FormEvent, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { Icon } from "@/ui/icons/Icon";
import { readPlayerCode } from "./playerCode";
import { useOpenPlayerProfile } from "./useOpenPlayerProfile";

interface PlayerCodeLookupProps {
  /** Called before the profile opens. */
  onOpen?: () => void;
  /** Text typed elsewhere. */
  initialCode?: string;
  /** The player is searched for in order to report them. */
  intent?: "report";
}

/** Pasted text can contain spaces and other characters. */
const MAX_PASTE = 32;

const TEXTS = {
  friend: {
    label: "friends.lookup.label",
    hint: "friends.lookup.hint",
    submit: "friends.lookup.open",
  },
  report: {
    label: "support.center.playerCode",
    hint: "support.center.codeHint",
    submit: "support.center.chooseReason",
  },
};

/** Finds a player by the code on their profile. */
export function PlayerCodeLookup({ onOpen, initialCode = "", intent }: PlayerCodeLookupProps) {
  const { t } = useTranslation();
  const open = useOpenPlayerProfile(intent);
  const [text, setText] = useState(initialCode);
  const [refused, setRefused] = useState(false);
  const { label, hint, submit } = TEXTS[intent ?? "friend"];

  function lookUp(event: FormEvent): void {
    event.preventDefault();
    const code = readPlayerCode(text);
    setRefused(code === null);
    if (code === null) return;
    onOpen?.();
    open(code);
  }

  return (
    <form className="ds-card player-code p-ds-row" onSubmit={lookUp}>
      <TextField
        name="playerCode"
        label={t(label)}
        hint={t(hint)}
        error={refused && t("friends.lookup.invalid")}
        value={text}
        onChange={(next) => {
          setRefused(false);
          setText(next);
        }}
        dir="ltr"
        mono
        maxLength={MAX_PASTE}
        autoCapitalize="characters"
        autoComplete="off"
        spellCheck={false}
      />
      <Button
        type="submit"
        variant="ghost"
        className="px-3"
        icon={<Icon name="search" size="sm" />}
      >
        {t(submit)}
      </Button>
    </form>
  );
}
