/*
 * Shows the invite code form in a sheet and holds its raw text. The text lives here and not in the
 * sheet's content, so closing the sheet doesn't reset it as long as the parent keeps this
 * component mounted.
 */
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Sheet } from "@/ui/overlays/Sheet";
import { Illustration } from "@/ui/surfaces/Illustration";
import { InviteCodeForm } from "./InviteCodeForm";

interface InviteCodeSheetProps {
  open: boolean;
  onClose: () => void;
  onJoin: (code: string) => void;
  disabled?: boolean;
}

export function InviteCodeSheet({ open, onClose, onJoin, disabled }: InviteCodeSheetProps) {
  const { t } = useTranslation();
  const [text, setText] = useState("");
  return (
    <Sheet open={open} title={t("invite.sheet.title")} onClose={onClose} fitKeyboard>
      <div className="flex flex-col gap-ds-row">
        <div className="flex items-center gap-3">
          <Illustration name="invitation" icon="mail" size="sm" />
          <p className="text-ds-sm text-ds-muted">{t("invite.sheet.description")}</p>
        </div>
        <InviteCodeForm
          value={text}
          onChange={setText}
          disabled={disabled}
          onJoin={(code) => {
            // Closes before handing over the code, so that whatever onJoin starts, such as a
            // navigation, comes after the request to close.
            onClose();
            onJoin(code);
          }}
        />
      </div>
    </Sheet>
  );
}
