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
  /** Without it the row is only read. */
  onOpen?: (publicId: string) => void;
  /** What a screen reader says of a press; else that it opens the profile. */
  openLabel?: string;
  /** A plate of its own, or one row of a `CardList`. */
  variant?: "card" | "list";
  /** In place of whether the player is online. */
  details?: ReactNode;
  className?: string;
  /** Buttons or badges at the end of the row. */
  children?: ReactNode;
}

/** One player of a list. */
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
      {/* A name in the other script still begins where the row does. */}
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

/** Whether somebody is here, or when they last were. */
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

/** A lamp that is lit while somebody is here. */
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
