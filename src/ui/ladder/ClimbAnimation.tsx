/*
 * Animates a bar from the altitude before a result to the one after it, along a single leg of the
 * mountain. The leg is chosen first, both altitudes become percentages of it, and the fill moves
 * from one to the other after the first render. The picture at the end shows the camp or summit
 * that the leg leads to.
 */
import "./ladder.css";
import { type ReactNode, useEffect, useState } from "react";
import type { Mountain } from "@/domain/standing";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import { campArtwork } from "@/ui/artwork/rankArtwork";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Illustration } from "@/ui/surfaces/Illustration";
import { crossedStation, type Leg, mountainLeg } from "./altitude";

interface ClimbAnimationProps {
  mountain: Mountain;
  beforeCm: number;
  afterCm: number;
  /** Moves with the climber, usually a portrait. */
  figure?: ReactNode;
  label: string;
  className?: string;
}

/** Animates the progress of one result. */
export function ClimbAnimation({
  mountain,
  beforeCm,
  afterCm,
  figure,
  label,
  className,
}: ClimbAnimationProps) {
  // Both ends must be measured on the same leg, or their difference would mean nothing.
  const leg = legOfClimb(mountain, beforeCm, afterCm);
  const from = shareOf(leg, beforeCm);
  const to = shareOf(leg, afterCm);
  // The first render shows the old share; the effect sets the new one in the next animation frame,
  // which gives the width a starting point to move from. Later changes start from the share shown
  // last, because `from` only seeds the state.
  const [shown, setShown] = useState(from);
  useEffect(() => {
    const frame = requestAnimationFrame(() => setShown(to));
    return () => cancelAnimationFrame(frame);
  }, [to]);

  const percent = (share: number) => `${share}%`;
  return (
    <div
      role="img"
      aria-label={label}
      className={joinClasses("ds-climb", className)}
      data-testid="climb-meter"
      data-direction={afterCm > beforeCm ? "up" : afterCm < beforeCm ? "down" : "still"}
    >
      <div className="ds-climb__track">
        <span
          className="ds-climb__change"
          style={{
            insetInlineStart: percent(Math.min(from, to)),
            inlineSize: percent(Math.abs(to - from)),
          }}
        />
        <span className="ds-climb__fill" data-motion style={{ inlineSize: percent(shown) }}>
          {figure && <span className="ds-climb__figure">{figure}</span>}
        </span>
      </div>
      <span className="ds-climb__goal" data-reached={to === 100 || undefined}>
        <Illustration
          name={goalPicture(mountain, leg)}
          icon={leg.summit ? "trophy" : "flag"}
          size="fill"
        />
      </span>
    </div>
  );
}

/** If a camp or station was reached, animates the way to it instead of the next one. */
function legOfClimb(mountain: Mountain, beforeCm: number, afterCm: number) {
  // Excludes the start and includes the end: landing exactly on a camp counts as reaching it,
  // starting on it doesn't. A fall matches no height.
  const reaches = (cm: number) => beforeCm < cm && cm <= afterCm;
  const crosses =
    [...mountain.campsCm, mountain.summitCm].some(reaches) ||
    crossedStation(mountain, beforeCm, afterCm) !== null;
  // With a leg from 500 to 1000 cm and a climb from 900 to 1100, the old leg is kept: the bar runs
  // from 80% to 100% and the goal is marked as reached.
  return mountainLeg(mountain, crosses ? beforeCm : afterCm);
}

function shareOf({ floorCm, nextCm }: Leg, cm: number): number {
  const share = ((cm - floorCm) / Math.max(1, nextCm - floorCm)) * 100;
  // An altitude outside the leg stops at its edge, for example when a fall begins above the leg
  // now shown.
  return Math.min(100, Math.max(0, share));
}

function goalPicture({ campsCm }: Mountain, leg: Leg & { summit: boolean }): ArtworkKey {
  if (leg.summit) return "summit";
  // Takes the first camp at or above the end of the leg, so a leg that ends at a station shows the
  // camp beyond it. This needs campsCm in ascending order. Without a match the number is 0.
  const camp = campsCm.findIndex((height) => height >= leg.nextCm) + 1;
  return campArtwork[camp as keyof typeof campArtwork] ?? "camp1";
}
