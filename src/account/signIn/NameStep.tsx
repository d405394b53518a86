/*
 * Renders the step that asks for a name, with a second button for using another account instead.
 * Both actions belong to the flow and share its busy flag, so this component works out which of
 * them is running.
 */
import { useRef } from "react";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { TextField } from "@/ui/controls/TextField";
import { StepButton, StepForm } from "./StepForm";
import type { SignIn } from "./signIn";
import { NAME_MAX_LENGTH, NAME_MIN_LENGTH, type SignInFields } from "./signInForm";
import { useErrorText } from "./useErrorText";

/** Asks new players for their name. */
export function NameStep({ flow, state }: { flow: SignIn; state: SignInFields }) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const field = useRef<HTMLInputElement>(null);
  const { name, error, busy, switchingAccount, refocus } = state;
  const errorText = useErrorText(error);
  // The flow is busy during both actions. If busy and switchingAccount are both true, saving is
  // false: the save button is disabled but keeps its normal label, and the switch button shows the
  // progress.
  const saving = busy && !switchingAccount;

  // Enter and the save button both call saveName. The text direction follows the typed name, but
  // is left unset while the field is empty: "auto" would then mean left to right, and the
  // placeholder would ignore the direction of a Persian page.
  return (
    <StepForm onSubmit={flow.saveName} field={field} refocus={refocus}>
      <TextField
        name="nickname"
        autoComplete="nickname"
        dir={name ? "auto" : undefined}
        inputRef={field}
        label={t("auth.identity.nameLabel")}
        placeholder={t("auth.identity.namePlaceholder")}
        value={name}
        onChange={flow.typeName}
        maxLength={NAME_MAX_LENGTH}
        hint={t("auth.identity.nameHint", {
          min: format(NAME_MIN_LENGTH),
          max: format(NAME_MAX_LENGTH),
        })}
        error={errorText("name")}
      />
      <StepButton busy={saving} disabled={busy} onClick={flow.saveName}>
        {t(saving ? "auth.identity.saving" : "auth.identity.save")}
      </StepButton>
      <Button
        variant="ghost"
        block
        busy={switchingAccount}
        disabled={busy}
        onClick={flow.switchAccount}
      >
        {t(switchingAccount ? "auth.identity.switchingAccount" : "auth.identity.switchAccount")}
      </Button>
    </StepForm>
  );
}
