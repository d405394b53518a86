import type { ReactNode } from "react";
import type { PlayerCard } from "@/core/people";
import { useRelativeTime } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "../foundations/joinClasses";
import { Avatar } from "./Avatar";
import { PlayerName } from "./PlayerName";

interface PlayerRowProps {
  card: PlayerCard;
  /** In place of whether the player is online. */
  details?: ReactNode;
  /** Buttons or badges at the end of the row. */
  children?: ReactNode;
}

/** One player of a list. */
export function PlayerRow({ card, details, children }: PlayerRowProps) {
  return (
    <li className="flex min-h-14 items-center gap-3 px-3 py-2">
      <Avatar
        url={card.avatarUrl}
        avatar={card.avatar}
        appearance={card.appearance}
        mark={card}
        className="size-10"
      />
      {/* A name in the other script still begins where the row does. */}
      <div className="flex min-w-0 flex-1 flex-col items-start">
        <PlayerName appearance={card.appearance} className="max-w-full truncate font-extrabold">
          {card.name}
        </PlayerName>
        {details ?? <PresenceLine card={card} />}
      </div>
      {children && <div className="flex shrink-0 items-center gap-2">{children}</div>}
    </li>
  );
}

/** Whether somebody is here, or when they last were. */
export function PresenceLine({ card }: { card: Pick<PlayerCard, "online" | "lastSeen"> }) {
  const { t } = useTranslation();
  const ago = useRelativeTime();
  const { online = false, lastSeen } = card;
  const away = lastSeen ? t("friends.lastSeen", { when: ago(lastSeen) }) : t("friends.offline");
  return (
    <span className="flex items-center gap-1.5 text-ds-2xs text-ds-muted">
      <span
        aria-hidden="true"
        className={joinClasses(
          "size-2 shrink-0 rounded-full",
          online ? "bg-ds-success" : "bg-ds-faint",
        )}
      />
      <span className="truncate">{online ? t("friends.online") : away}</span>
    </span>
  );
}
