/*
 * Shows the player code and lets a player change their username in two steps. The parent owns the
 * field's text; the button beside the field copies the normalized text into `submitted` and opens
 * a confirmation, and `save` sends that copy. `busy` also comes from the parent and is shared by
 * the panels of the editor, so a write in another panel locks the field and the button here. A
 * saved name goes back through `onSaved` and `setText`, while a refusal stays as an error at the
 * field.
 */
import { useEffect, useRef, useState } from "react";
import { isRecord } from "@/core/isRecord";
import { useUpdateHold } from "@/core/update/useUpdate";
import { safeLocaleKey } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { scrollBehavior } from "@/ui/foundations/motion";
import { Icon } from "@/ui/icons/Icon";
import { Collapsible } from "@/ui/navigation/Collapsible";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { PlayerCodeChip } from "@/ui/toasts/PlayerCodeChip";
import { type OwnProfile, ownProfileApi } from "../own/ownProfile";
import type { EditPanelProps } from "./editPanel";

const MAX_LENGTH = 20;

interface UsernamePanelProps extends EditPanelProps {
  profile: OwnProfile;
  /** The field's text. */
  text: string;
  setText: (text: string) => void;
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /** Increased to focus the button that saves the username. */
  refocus: number;
}

/** The username in the form in which it is saved. */
export const wantedUsername = (text: string) => text.trim().toLowerCase();

/** Username and player code. The username can be changed only a few times. */
export function UsernamePanel({
  profile,
  text,
  setText,
  open,
  onOpenChange,
  refocus,
  busy,
  setBusy,
  onSaved,
  say,
}: UsernamePanelProps) {
  const { t } = useTranslation();
  const { username, usernameChangeable = false } = profile;
  const [error, setError] = useState<string | null>(null);
  // The name as it was when the button was pressed. The dialog shows it and `save` sends it, so
  // the player confirms exactly what goes to the server.
  const [submitted, setSubmitted] = useState("");
  const [asking, setAsking] = useState(false);
  const wanted = wantedUsername(text);
  // Compares the normalized text: with the username "sara", typing " Sara " still counts as
  // unchanged, but "sara2" doesn't.
  useUpdateHold(wanted !== username);

  const names = useRef<HTMLDivElement>(null);
  // Starts with the current username, so the effect's first run sees no change and leaves the
  // focus alone.
  const knownAs = useRef(username);
  useEffect(() => {
    // The focused button disappears after saving.
    if (knownAs.current !== username) names.current?.focus({ preventScroll: true });
    knownAs.current = username;
  }, [username]);

  const saving = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    // Zero means that nothing has been requested yet, so mounting neither scrolls nor moves the
    // focus.
    if (refocus === 0) return;
    // The button exists only while the username is changeable and the text differs from it.
    // Otherwise the ref is null and both calls are skipped.
    saving.current?.scrollIntoView({ block: "center", behavior: scrollBehavior() });
    // Without `preventScroll`, the browser's own jump to the focused button would interfere with
    // the scrolling started above.
    saving.current?.focus({ preventScroll: true });
  }, [refocus]);

  async function save(): Promise<void> {
    // Does nothing unless the dialog is open and no panel is saving, as seen by the render that
    // created this function.
    if (!asking || busy !== null) return;
    setError(null);
    setBusy("username");
    const { ok, data, status } = await ownProfileApi.rename(submitted);
    // Success and refusal both unlock the panels and close the dialog, so that an error at the
    // field isn't hidden behind it.
    setBusy(null);
    setAsking(false);
    if (ok) {
      onSaved(data);
      // The server's spelling wins; if the answer has none, the submitted name is shown in its
      // normalized form.
      setText(data?.username ?? submitted);
      return say("profile", "profile.saved", "success");
    }
    // A missing answer or a server error says nothing about the name.
    if (status >= 400 && status < 500) {
      // A text about the username itself comes first. Without one, the answer's general `message`
      // is used as a translation key.
      setError(refusalOf(data) ?? t(safeLocaleKey(messageOf(data), "profile.errors.field")));
    }
    // Also reached after a refusal, which is thus reported both here and at the field.
    say("profile", "profile.saveFailed", "danger");
  }

  return (
    <Collapsible
      title={t("profile.changeUsername")}
      icon={<Icon name="profile" size="sm" />}
      open={open}
      onOpenChange={onOpenChange}
    >
      <div ref={names} tabIndex={-1} className="flex flex-col items-start gap-ds-row outline-none">
        <div className="flex flex-col items-start gap-1 text-ds-sm">
          <span className="font-bold">{t("profile.playerCode")}</span>
          <PlayerCodeChip code={profile.publicId} />
          <span className="text-ds-muted">{t("profile.playerCodeHint")}</span>
        </div>
        <TextField
          className="w-full"
          name="player-username"
          dir="ltr"
          mono
          autoComplete="off"
          autoCapitalize="none"
          spellCheck={false}
          maxLength={MAX_LENGTH}
          label={t("profile.username")}
          hint={t(usernameChangeable ? "profile.usernameHint" : "profile.usernameLocked")}
          value={text}
          error={error}
          disabled={!usernameChangeable || busy !== null}
          onChange={(next) => {
            setText(next);
            // The error belongs to the text that was refused, so the first edit removes it.
            setError(null);
          }}
          action={
            usernameChangeable &&
            wanted !== username && (
              <Button
                ref={saving}
                size="sm"
                disabled={wanted === "" || busy !== null}
                onClick={() => {
                  setSubmitted(wanted);
                  setAsking(true);
                }}
              >
                {t("profile.usernameSave")}
              </Button>
            )
          }
        />
      </div>
      <ConfirmModal
        open={asking}
        tone="special"
        busy={busy === "username"}
        title={t("profile.usernameConfirm")}
        description={t("profile.usernameConfirmHint")}
        confirmLabel={t("profile.usernameSave")}
        onConfirm={() => void save()}
        onClose={() => setAsking(false)}
      >
        <p dir="ltr" className="break-all text-center font-extrabold text-ds-xl">
          @{submitted}
        </p>
      </ConfirmModal>
    </Collapsible>
  );
}

/**
 * Gives false if the answer isn't a record, otherwise whatever `message` holds, which needn't be a
 * string.
 */
const messageOf = (answer: unknown) => isRecord(answer) && answer.message;

/** Returns the server's error message for the username. */
function refusalOf(answer: unknown): string | null {
  const errors = isRecord(answer) && isRecord(answer.errors) ? answer.errors.username : null;
  // Accepts a list or a single value: `["taken", "short"]` and `"taken"` both give "taken". An
  // empty list leaves `first` undefined, which becomes null.
  const [first] = Array.isArray(errors) ? errors : [errors];
  return typeof first === "string" ? first : null;
}
