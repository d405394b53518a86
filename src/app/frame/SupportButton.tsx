import "./supportButton.css";
import { useEffect, useState } from "react";
import { systemClock } from "@/core/clock";
import { listenTo } from "@/core/events";
import { useTranslation } from "@/i18n/useTranslation";
import { SupportSheet } from "@/social/support/SupportSheet";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Illustration } from "@/ui/surfaces/Illustration";

/** On home: help, a press away. It gives way while the page is moved. */
export function SupportButton() {
  const { t } = useTranslation();
  const [open, setOpen] = useState(false);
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

const STILL_MS = 250;

/** Whether the page is being scrolled. */
function useScrolling(): boolean {
  const [scrolling, setScrolling] = useState(false);
  useEffect(() => {
    let cancel = () => {};
    const stop = listenTo(window, "scroll", () => {
      setScrolling(true);
      cancel();
      cancel = systemClock.after(STILL_MS, () => setScrolling(false));
    });
    return () => {
      stop();
      cancel();
    };
  }, []);
  return scrolling;
}
