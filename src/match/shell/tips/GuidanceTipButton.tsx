import { useId, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import type { PlayTip } from "@/runtime/contract";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";
import { SeatTimer, type TurnClock } from "../SeatTimer";

interface GuidanceTipButtonProps {
  tip: PlayTip;
  clock?: TurnClock;
  onRead: () => void;
}

/** Opens the tip for this move in full. */
export function GuidanceTipButton({ tip, clock, onRead }: GuidanceTipButtonProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const [open, setOpen] = useState(false);
  const close = () => setOpen(false);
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
          onRead();
          setOpen(true);
        }}
      />
      <Sheet open={open} labelledBy={titleId} dismissLabel={null} onClose={close}>
        <div className="flex flex-col gap-ds-panel">
          {clock && (
            <p className="flex items-center justify-center gap-2 text-ds-muted text-ds-sm">
              <SeatTimer {...clock} />
              {t("match.guidance.clock")}
            </p>
          )}
          <GameTipDetail tip={tip} titleId={titleId} />
          <Button block icon={<Icon name="play" />} onClick={close}>
            {t("match.guidance.ack")}
          </Button>
        </div>
      </Sheet>
    </>
  );
}

interface GameTipDetailProps {
  tip: PlayTip;
  /** Id for the heading. */
  titleId: string;
}

/** A tip with its reason. */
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
