/*
 * Supplies the building blocks of a chat's message list. ChatLog is the outer ordered list, and
 * ChatLine and ChatNotice are its list items. A line holds an optional avatar and free content,
 * usually fit for a ChatBubble. The parts keep no state; the caller decides on series, sides,
 * labels and what a press does.
 */
import type { ReactNode } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Avatar } from "@/ui/avatars/Avatar";
import { Button } from "@/ui/buttons/Button";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon, type IconName } from "@/ui/icons/Icon";

interface ChatLogProps {
  label: string;
  /** Whether screen readers read new entries aloud. */
  live: boolean;
  children: ReactNode;
}

/** The messages of a room, oldest first. */
export function ChatLog({ label, live, children }: ChatLogProps) {
  // A log is announced politely by default, so silence needs an explicit "off". The children must
  // be list items, as ChatLine and ChatNotice are.
  return (
    <div role="log" aria-label={label} aria-live={live ? "polite" : "off"}>
      <ol className="ds-chat-log">{children}</ol>
    </div>
  );
}

interface ChatLineProps {
  /**
   * Ends up in data-chat-line, as in ChatNotice, so lines and notices can be found in the page by
   * the same attribute.
   */
  lineId: string | number;
  mine?: boolean;
  avatar?: ReactNode;
  /** Whether the message starts or continues a series of the same author. */
  run?: "start" | "continue";
  children: ReactNode;
}

export function ChatLine({ lineId, mine, avatar, run = "start", children }: ChatLineProps) {
  return (
    <li
      data-chat-line={lineId}
      data-run={run}
      className={joinClasses("ds-chat-line", mine && "ds-chat-line--mine")}
    >
      {avatar && <div className="ds-chat-line__avatar">{avatar}</div>}
      <div className="ds-chat-line__content">{children}</div>
    </li>
  );
}

interface ChatBubbleProps {
  mine?: boolean;
  tail?: boolean;
  /** Text for screen readers, before the message. */
  speaker?: string;
  sender?: ReactNode;
  time?: { dateTime: string; label: string };
  /**
   * Makes the whole bubble pressable. A tap and a long press both call onPress.
   */
  action?: { label: string; onPress: () => void };
  quote?: ReactNode;
  /** Without a bubble, for stickers. */
  bare?: boolean;
  children: ReactNode;
}

export function ChatBubble({
  mine,
  tail = true,
  speaker,
  sender,
  time,
  action,
  quote,
  bare = false,
  children,
}: ChatBubbleProps) {
  const className = joinClasses(
    "ds-chat-bubble",
    mine && "ds-chat-bubble--mine",
    tail && "ds-chat-bubble--tail",
    bare && "ds-chat-bubble--bare",
  );
  // The order is also the reading order: speaker, quote, message, then sender and time. The last
  // row is left out if it has neither.
  const content = (
    <>
      {speaker && <span className="sr-only">{speaker}</span>}
      {quote}
      {children}
      {(sender || time) && (
        <span className="ds-chat-bubble__meta">
          {sender && <span className="ds-chat-sender">{sender}</span>}
          {time && <time dateTime={time.dateTime}>{time.label}</time>}
        </span>
      )}
    </>
  );
  // Without an action the bubble is a plain div, so the keyboard doesn't stop at messages that do
  // nothing.
  if (!action) return <div className={className}>{content}</div>;
  const { label, onPress } = action;
  // The minimum size keeps even a one-letter message large enough to hit with a finger.
  return (
    <Pressable
      scale="none"
      label={label}
      className={joinClasses(className, "min-h-11 min-w-11")}
      onClick={onPress}
      onHold={onPress}
    >
      {content}
    </Pressable>
  );
}

interface ChatNoticeProps {
  /**
   * Without an id React omits the attribute, and the notice can't be found by it.
   */
  lineId?: string | number;
  icon?: IconName;
  children: ReactNode;
}

/** An event between the messages. */
export function ChatNotice({ lineId, icon, children }: ChatNoticeProps) {
  return (
    <li data-chat-line={lineId} className="ds-chat-notice">
      <span className="ds-chat-notice__pill">
        {icon && <Icon name={icon} size="sm" />}
        {children}
      </span>
    </li>
  );
}

export const ChatAvatar = Avatar;

interface LoadOlderButtonProps {
  onClick: () => void;
  busy?: boolean;
  disabled?: boolean;
}

export function LoadOlderButton({ onClick, busy = false, disabled = false }: LoadOlderButtonProps) {
  const { t } = useTranslation();
  return (
    <Button
      size="sm"
      variant="ghost"
      className="self-center"
      busy={busy}
      disabled={disabled}
      onClick={onClick}
    >
      {t("chat.room.loadOlder")}
    </Button>
  );
}
