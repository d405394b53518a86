/*
 * Draws the bulb button and the sheet with the full tip that it opens. Whether the sheet is open
 * is known only here, while the tip and the clock come from the parent and are passed on.
 */
import { useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { PlayTip } from "@/runtime/contract";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import type { TurnClock } from "../SeatTimer";
import { GuidanceTipSheet } from "./GuidanceTipSheet";

interface GuidanceTipButtonProps {
  tip: PlayTip;
  clock?: TurnClock;
  onRead: () => void;
}

export function GuidanceTipButton({ tip, clock, onRead }: GuidanceTipButtonProps) {
  const { t } = useTranslation();
  const [open, setOpen] = useState(false);
  return (
    <>
      <IconButton
        emblem={
          <>
            <Icon name="bulb" />
            <span className="ds-nav-caption">{t("match.guidance.label")}</span>
          </>
        }
        label={t("match.guidance.open")}
        expanded={open}
        className="game-play-guide__button"
        onClick={() => {
          // Reported on opening, not on closing, so the tip counts as read even if the sheet is
          // left at once.
          onRead();
          setOpen(true);
        }}
      />
      <GuidanceTipSheet open={open} tip={tip} clock={clock} onClose={() => setOpen(false)} />
    </>
  );
}
