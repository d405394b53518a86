import { type ReactNode, useEffect, useRef } from "react";
import { useOptionalSettings } from "@/account/settings/useSettings";
import { useAppActive } from "@/core/appActivity";
import type { PlayTip } from "@/runtime/contract";
import type { TurnClock } from "../SeatTimer";
import { GuidanceTipButton } from "./GuidanceTipButton";
import { useShownTip } from "./useShownTip";

interface GuidanceTipProps {
  tip: PlayTip | null;
  /** The line that the tip would take has something urgent to say. */
  quiet: boolean;
  /** Keeps the button's room while there is no tip. */
  reserve: boolean;
  /** Only while there is a deadline. */
  clock?: TurnClock;
  /** A tip that the player has read in the game's menu. */
  readInMenu?: string;
  /** Draws the line; a tip on show is handed to it. */
  children: (shownTip: string | null) => ReactNode;
}

/** Help for the current move: a short tip after a pause, and a button for the longer one. */
export function GuidanceTip({
  tip,
  quiet,
  reserve,
  clock,
  readInMenu,
  children,
}: GuidanceTipProps) {
  const mode = useOptionalSettings()?.settings.appearance.guidance ?? "auto";
  const appActive = useAppActive();
  const guide = useRef<HTMLDivElement>(null);
  const { shown, markRead } = useShownTip(guide, {
    enabled: mode === "auto" && appActive && (tip !== null || reserve),
    tip: quiet ? null : tip,
    deadline: clock?.deadline ?? null,
  });
  useEffect(() => {
    if (readInMenu) markRead(readInMenu);
  }, [readInMenu, markRead]);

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
      {tip ? (
        <GuidanceTipButton key={tip.id} tip={tip} clock={clock} onRead={() => markRead(tip.id)} />
      ) : (
        <span className="game-play-guide__reserve" aria-hidden="true" />
      )}
    </div>
  );
}
