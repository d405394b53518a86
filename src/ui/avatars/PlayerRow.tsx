import "./presence.css";
import type { ReactNode } from "react";
import type { PlayerCard } from "@/domain/people";
import { useRelativeTime } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "../buttons/Pressable";
import { joinClasses } from "../foundations/joinClasses";
import { Avatar } from "./Avatar";
import { TaggedName } from "./TaggedName";

interface PlayerRowProps {
  card: PlayerCard;
  /** Without it, the row isn't a button. */
  onOpen?: (publicId: string) => void;
  /** Accessible label of the button; by default "open profile". */
  openLabel?: string;
  /** `card`: a card of its own. `list`: a row of a `CardList`. */
  variant?: "card" | "list";
  /** Replaces the online status. */
  details?: ReactNode;
  className?: string;
  /** Buttons or badges at the end of the row. */
  children?: ReactNode;
}

export function PlayerRow({
  card,
  onOpen,
  openLabel,
  variant = "card",
  details,
  className,
  children,
}: PlayerRowProps) {
  const { t } = useTranslation();
  const { publicId, name, appearance } = card;
  const isCard = variant === "card";
  const player = (
    <>
      <Avatar
        url={card.avatarUrl}
        avatar={card.avatar}
        appearance={appearance}
        mark={card}
        className={isCard ? "size-11" : "size-9"}
      />
      {/* Names in the other script are aligned with the row's start too. */}
      <span className="flex min-w-0 flex-1 flex-col items-start">
        <TaggedName player={card} className="max-w-full truncate font-extrabold">
          {name}
        </TaggedName>
        {details ?? <PresenceLine card={card} />}
      </span>
    </>
  );
  const place = "flex min-w-0 flex-1 items-center gap-3 py-2";
  return (
    <li
      className={joinClasses(
        "flex min-h-14 items-center gap-3 px-3",
        isCard && "ds-card",
        className,
      )}
    >
      {onOpen ? (
        <Pressable
          label={openLabel ?? t("friends.openProfile", { name })}
          className={place}
          onClick={() => onOpen(publicId)}
        >
          {player}
        </Pressable>
      ) : (
        <div className={place}>{player}</div>
      )}
      {children && <div className="flex shrink-0 items-center gap-2">{children}</div>}
    </li>
  );
}

/** "Online" or the time of the last visit. */
export function PresenceLine({ card }: { card: Pick<PlayerCard, "online" | "lastSeen"> }) {
  const { t } = useTranslation();
  const ago = useRelativeTime();
  const { online = false, lastSeen } = card;
  const away = lastSeen ? t("friends.lastSeen", { when: ago(lastSeen) }) : t("friends.offline");
  return (
    <span className="flex items-center gap-1.5 text-ds-2xs text-ds-muted">
      <span className="contents" aria-hidden="true">
        <PresenceDot online={online} />
      </span>
      <span className="truncate">{online ? t("friends.online") : away}</span>
    </span>
  );
}

interface PresenceDotProps {
  online: boolean;
  className?: string;
}

export function PresenceDot({ online, className }: PresenceDotProps) {
  const { t } = useTranslation();
  return (
    <span
      role="img"
      aria-label={t(online ? "friends.online" : "friends.offline")}
      data-lit={online || undefined}
      className={joinClasses("ds-presence-dot", className)}
    />
  );
}
