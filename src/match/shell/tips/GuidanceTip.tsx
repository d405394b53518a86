import { type ReactNode, useRef, useState } from "react";
import { useOptionalSettings } from "@/account/settings/useSettings";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import type { PlayTip } from "@/runtime/contract";
import type { TurnClock } from "../SeatTimer";

/** Loads late, because no tip appears right after the table opens. */
const TipGuide = latePart(
  withTexts(() => import("./TipGuide"), "sheets"),
  "TipGuide",
);

interface GuidanceTipProps {
  tip: PlayTip | null;
  /** The line has something urgent to show instead of a tip. */
  quiet: boolean;
  /** Reserves the button's space while there is no tip. */
  reserve: boolean;
  /** Absent if there is no deadline. */
  clock?: TurnClock;
  /** The id of a tip that the player has already read in the game's menu. */
  readInMenu?: string;
  /** Renders the line, with the tip if one is visible. */
  children: (shownTip: string | null) => ReactNode;
}

/** Help for the current move: a short tip after a pause, and a button for the full one. */
export function GuidanceTip({ children, ...guided }: GuidanceTipProps) {
  const mode = useOptionalSettings()?.settings.appearance.guidance ?? "auto";
  const guide = useRef<HTMLDivElement>(null);
  const [shown, setShown] = useState<string | null>(null);
  const { tip, reserve } = guided;

  if (mode === "off" || (!tip && !reserve)) return children(null);
  const showing = tip !== null && shown === tip.id;
  return (
    <div
      ref={guide}
      className="game-play-guide"
      data-testid={tip ? "play-guide" : "play-guide-reserve"}
      data-showing={showing || undefined}
    >
      {children(showing ? tip.short : null)}
      <span className="game-play-guide__place">
        <TipGuide {...guided} place={guide} auto={mode === "auto"} onShow={setShown} />
      </span>
    </div>
  );
}
