/*
 * Frames a mountain picture with a heading and a button that collapses it. Open, it shows the
 * picture with markers and the copy below; closed, it shows the trail and the copy if a trail was
 * given, and otherwise the heading row alone. The open state is local and starts as true.
 */
import { type ReactNode, useId, useState } from "react";
import type { Mountain } from "@/domain/standing";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { MountainPicture } from "@/ui/ladder/MountainPicture";
import { MountainTrail } from "@/ui/ladder/MountainTrail";
import type { MountainMarker } from "@/ui/ladder/mountainMarkers";

interface RankSceneProps {
  heading: ReactNode;
  /** Null between seasons. */
  mountain: Mountain | null;
  /**
   * Drawn only on the open picture; the collapsed trail does not receive them.
   */
  markers: readonly MountainMarker[];
  /** Text alternative of the picture. */
  label: string;
  /** The player's own progress, shown while the map is collapsed. */
  trail?: { altitudeCm: number | null; figure?: ReactNode };
  /** Shown below the map. */
  children?: ReactNode;
}

/** The mountain with markers; can be collapsed. */
export function RankScene({ heading, mountain, markers, label, trail, children }: RankSceneProps) {
  const { t } = useTranslation();
  const id = useId();
  const [open, setOpen] = useState(true);
  // Drops the children along with the picture, so a caller that needs them without a mountain must
  // render them itself. The hooks above have already run, so the open state survives while the
  // mountain is null.
  if (!mountain) return heading;
  return (
    <section className="rank-scene">
      <header className="rank-scene__head">
        {heading}
        <Button
          variant="ghost"
          size="sm"
          aria-expanded={open}
          aria-controls={id}
          onClick={() => setOpen(!open)}
        >
          <Icon name="mountain" size="sm" />
          {t("leaderboard.map")}
          <Icon name="expand" size="sm" className={joinClasses(open && "rotate-180")} />
        </Button>
      </header>
      <div id={id} className="rank-scene__body" data-open={open || undefined}>
        {open && <MountainPicture mountain={mountain} markers={markers} label={label} />}
        {!open && trail && <MountainTrail mountain={mountain} {...trail} />}
        {(open || trail) && <div className="rank-scene__copy">{children}</div>}
      </div>
    </section>
  );
}
