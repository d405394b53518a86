/*
 * Shows a help button that opens the support sheet. One open flag drives both the button's
 * expanded state and the sheet, and scrolling takes the button out of view and out of reach.
 */
import "./supportButton.css";
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { SupportSheet } from "@/social/support/SupportSheet";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { useScrolling } from "@/ui/foundations/useScrolling";
import { Illustration } from "@/ui/surfaces/Illustration";

/** The help button on the home screen. Moves away while scrolling. */
export function SupportButton() {
  const { t } = useTranslation();
  const [open, setOpen] = useState(false);
  // The hook stands before && so that it runs on every render. An open sheet wins over scrolling:
  // the button then stays in place and isn't inert.
  const away = useScrolling() && !open;
  return (
    <>
      <div
        className={joinClasses("ds-home-support", away && "ds-home-support--away")}
        inert={away}
        aria-hidden={away || undefined}
      >
        <Pressable
          scale="control"
          label={t("support.title")}
          title={t("support.title")}
          expanded={open}
          className="ds-home-support__button"
          onClick={() => setOpen(true)}
        >
          <Illustration name="supportDesk" icon="mailQuestion" size="fill" />
        </Pressable>
      </div>
      <SupportSheet open={open} onClose={() => setOpen(false)} />
    </>
  );
}
