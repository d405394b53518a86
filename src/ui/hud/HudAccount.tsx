/*
 * Shows the player's portrait and name as one button that opens the profile. The button's label
 * holds the whole message, name and pending number, so the visible name and the pip are hidden
 * from screen readers to avoid saying them twice. While the player is unknown, the button still
 * works, with a general label and no name.
 */
import "./playerHud.css";
import type { PlayerCard } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Pressable } from "@/ui/buttons/Pressable";
import { useCountText } from "@/ui/foundations/useCountText";

interface HudAccountProps {
  /** Null while unknown. */
  player: PlayerCard | null;
  /** Number of pending items on the player's own pages. */
  pendingCount?: number;
  /** The profile is the current page. */
  current?: boolean;
  onOpen: () => void;
  /** Called when a press is likely, to preload the profile. */
  onIntent?: () => void;
}

/**
 * Limit for the pip only, which has little room. The label gets the full number.
 */
const MAX_COUNTED = 9;

export function HudAccount({
  player,
  pendingCount = 0,
  current = false,
  onOpen,
  onIntent,
}: HudAccountProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const countText = useCountText();
  // For a `pendingCount` of 12, the formatted 12 follows this text in brackets, while `countText`
  // gets 12 with the limit 9. For 0, the label is this text alone and there is no pip.
  const account = player ? t("nav.account", { name: player.name }) : t("nav.profile");
  return (
    <Pressable
      scale="control"
      current={current}
      label={pendingCount > 0 ? `${account} (${format(pendingCount)})` : account}
      className="ds-player-hud__account"
      onClick={onOpen}
      onIntent={onIntent}
    >
      <span className="ds-player-hud__portrait">
        <Avatar
          eager
          url={player?.avatarUrl}
          avatar={player?.avatar}
          appearance={player?.appearance}
          mark={player}
          className="size-full"
        />
        {pendingCount > 0 && (
          <span className="ds-player-hud__pip" aria-hidden="true">
            {countText(pendingCount, MAX_COUNTED)}
          </span>
        )}
      </span>
      {player && (
        <PlayerName
          appearance={player.appearance}
          className="ds-player-hud__name"
          aria-hidden="true"
        >
          {player.name}
        </PlayerName>
      )}
    </Pressable>
  );
}
