/*
 * Lays out the bar of buttons for a match: an optional lead group, an optional talk group, then
 * the tools and the menu button. Optional parts are left out entirely when their prop is missing,
 * but the sound button is present in every case. The bar keeps no state of its own and reports
 * presses through callbacks.
 */
import { memo, type ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { SoundToggle } from "./SoundToggle";

interface TableActionsProps {
  lead?: ReactNode;
  /** Buttons for reactions and chat. Their space is reserved while they load. */
  talk?: ReactNode;
  /** Opens the game's guide. */
  onHelp?: () => void;
  /**
   * If absent, the button for more options isn't shown and optionsOpen has no effect.
   */
  onOptions?: () => void;
  optionsOpen: boolean;
}

/**
 * The memo compares props by identity. Inline callbacks or newly created lead and talk elements
 * would make the bar render again each time its parent does.
 */
export const TableActions = memo(function TableActions({
  lead,
  talk,
  onHelp,
  onOptions,
  optionsOpen,
}: TableActionsProps) {
  const { t } = useTranslation();
  return (
    <div className="game-match-actions">
      <nav className="game-action-bar" aria-label={t("match.actions")}>
        {lead && <div className="game-action-group">{lead}</div>}
        {talk && <div className="game-action-group game-action-talk">{talk}</div>}
        <div className="game-action-group">
          <div className="game-action-tools">
            {onHelp && (
              <IconButton
                emblem={<NavIcon name="info" caption={t("match.tools.guide")} />}
                label={t("match.rules")}
                title={t("match.rules")}
                className="game-action"
                onClick={onHelp}
              />
            )}
            <SoundToggle />
          </div>
          {onOptions && (
            <IconButton
              emblem={<NavIcon name="more" caption={t("match.tools.more")} />}
              label={t("match.more")}
              title={t("match.more")}
              expanded={optionsOpen}
              className="game-action"
              onClick={onOptions}
            />
          )}
        </div>
      </nav>
    </div>
  );
});
