import { type RefObject, useEffect } from "react";
import { useAppActive } from "@/core/appActivity";
import type { PlayTip } from "@/runtime/contract";
import type { TurnClock } from "../SeatTimer";
import { GuidanceTipButton } from "./GuidanceTipButton";
import { useShownTip } from "./useShownTip";

interface TipGuideProps {
  tip: PlayTip | null;
  quiet: boolean;
  reserve: boolean;
  clock?: TurnClock;
  readInMenu?: string;
  /** The element in which tips appear. */
  place: RefObject<HTMLElement | null>;
  /** Whether tips may appear automatically. */
  auto: boolean;
  /** Called with the id of the tip to show, or with null to hide it. */
  onShow: (id: string | null) => void;
}

export function TipGuide({
  tip,
  quiet,
  reserve,
  clock,
  readInMenu,
  place,
  auto,
  onShow,
}: TipGuideProps) {
  const appActive = useAppActive();
  const { shown, markRead } = useShownTip(place, {
    enabled: auto && appActive && (tip !== null || reserve),
    tip: quiet ? null : tip,
    deadline: clock?.deadline ?? null,
  });
  useEffect(() => onShow(shown), [shown, onShow]);
  useEffect(() => {
    if (readInMenu) markRead(readInMenu);
  }, [readInMenu, markRead]);

  if (!tip) return null;
  return <GuidanceTipButton key={tip.id} tip={tip} clock={clock} onRead={() => markRead(tip.id)} />;
}
