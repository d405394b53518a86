/*
 * Draws the bar in three places: a start with Back or a spacer, the title in the middle, and an
 * end with actions or a spacer. Between title and end it adds an empty element if the stage
 * provides a notice slot. React hands that element to `notices.mount`, which stores it as the
 * slot's `target`; the stage then renders again and `TopbarNotice` can open its portal there. On
 * unmount `mount` gets null.
 */
import "./table.css";
import { type ReactNode, useContext } from "react";
import { iconSizes } from "@/ui/artwork/iconSizes";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { TopbarNoticeContext } from "./topbarSlot";

/**
 * Used for both `iconSizes` and the image's box, so that the two stay in step.
 */
const ICON_PX = 28;

interface GameTopbarProps {
  title: ReactNode;
  subtitle?: ReactNode;
  iconSrc?: string;
  /**
   * Without it a spacer takes the button's place, and `backLabel` and `backTitle` have no effect.
   */
  onBack?: () => void;
  backLabel?: string;
  backTitle?: string;
  action?: ReactNode;
}

/** The bar above a table: Back, the game's name, actions. */
export function GameTopbar({
  title,
  subtitle,
  iconSrc,
  onBack,
  backLabel,
  backTitle,
  action,
}: GameTopbarProps) {
  // Null unless the stage has `fit`; notices then appear where they are written.
  const notices = useContext(TopbarNoticeContext);
  const spacer = <span className="game-topbar__spacer" data-table-space="" />;
  return (
    <header className="game-topbar" data-table-space="">
      {onBack ? (
        <div className="game-topbar__start" data-table-space="">
          <IconButton
            emblem={<NavIcon name="arrowPrev" caption={backLabel} />}
            label={backLabel ?? ""}
            title={backTitle}
            className="ds-header-control"
            onClick={onBack}
          />
        </div>
      ) : (
        spacer
      )}
      <div className="game-topbar__title">
        {iconSrc && (
          <img
            src={iconSrc}
            {...iconSizes(iconSrc, ICON_PX)}
            alt=""
            width={ICON_PX}
            height={ICON_PX}
            draggable={false}
          />
        )}
        <div className="min-w-0">
          <h1 className="game-title">{title}</h1>
          {subtitle && <p className="game-topbar__subtitle">{subtitle}</p>}
        </div>
      </div>
      {notices && (
        // No live region here: the code that shows a notice also announces it.
        <div ref={notices.mount} className="game-topbar__preview" />
      )}
      {action ? (
        <div className="game-topbar__actions" data-table-space="">
          {action}
        </div>
      ) : (
        spacer
      )}
    </header>
  );
}
