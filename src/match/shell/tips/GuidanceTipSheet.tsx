/*
 * Shows a tip in full inside a sheet, below the timer of the turn if there is a clock. The parent
 * owns the open state: the sheet and the button at its end both call onClose, and neither closes
 * anything by itself.
 */
import { useId } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { PlayTip } from "@/runtime/contract";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { SeatTimer, type TurnClock } from "../SeatTimer";

interface GuidanceTipSheetProps {
  open: boolean;
  tip: PlayTip;
  clock?: TurnClock;
  onClose: () => void;
}

/** The full tip. Shows the turn's timer, which keeps running while the player reads. */
export function GuidanceTipSheet({ open, tip, clock, onClose }: GuidanceTipSheetProps) {
  const { t } = useTranslation();
  // Links the sheet to the heading inside GameTipDetail, which gives the dialog its accessible
  // name.
  const titleId = useId();
  return (
    <Sheet open={open} labelledBy={titleId} dismissLabel={null} onClose={onClose}>
      <div className="flex flex-col gap-ds-panel">
        {clock && (
          <p className="flex items-center justify-center gap-2 text-ds-muted text-ds-sm">
            <SeatTimer {...clock} />
            {t("match.guidance.clock")}
          </p>
        )}
        <GameTipDetail tip={tip} titleId={titleId} />
        <Button block icon={<Icon name="play" />} onClick={onClose}>
          {t("match.guidance.ack")}
        </Button>
      </div>
    </Sheet>
  );
}

interface GameTipDetailProps {
  tip: PlayTip;
  titleId: string;
}

/**
 * The content without the sheet, so that it can be shown elsewhere. The caller supplies titleId,
 * which must be unique on the page, and can label its own container with it.
 */
export function GameTipDetail({ tip, titleId }: GameTipDetailProps) {
  return (
    <div className="game-tip-copy" data-testid="guide-detail">
      <h2 id={titleId}>
        <Icon name="bulb" size="lg" />
        {tip.short}
      </h2>
      <p>{tip.detail}</p>
    </div>
  );
}
