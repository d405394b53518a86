import { memo, type ReactNode } from "react";
import { safeLocaleKey } from "@/i18n/texts";
import type { Translate } from "@/i18n/translation";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { PlayerProfileLink } from "../friends/PlayerProfileLink";
import { ChatAvatar, ChatBubble, ChatLine } from "./ChatLog";
import type { ChatMessage } from "./chatMessages";
import { StickerMessage } from "./StickerMessage";

export interface LinePress {
  /** Text key for screen readers, with the values `name` and `body`. */
  label: string;
  /**
   * Also for the player's own messages and for stickers. By default, only for text messages of
   * others.
   */
  onAll?: boolean;
  onPress(line: ChatMessage, said: { name: string; text: string }): void;
}

interface MessageLineProps {
  line: ChatMessage;
  mine: boolean;
  /** The author's name, if the room has a better one. */
  name?: string;
  /** The previous message has the same author. */
  continues?: boolean;
  /** The next message has the same author. */
  goesOn?: boolean;
  /** Without portraits and names, for chats between two people. */
  faceless?: boolean;
  /** Replaces the author's name. */
  sender?: ReactNode;
  quote?: ReactNode;
  press?: LinePress;
  /** Without it, portraits aren't links. */
  onOpenProfile?: (publicId: string) => void;
  stickerSize?: string;
}

export const MessageLine = memo(function MessageLine({
  line,
  mine,
  name = line.user.name || "…",
  continues = false,
  goesOn = false,
  faceless = false,
  sender,
  quote,
  press,
  onOpenProfile,
  stickerSize,
}: MessageLineProps) {
  const { t } = useTranslation();
  const { id, kind, body, user, at } = line;
  const isSticker = kind === "sticker";
  const text = isSticker ? t("chat.stickers.one") : spokenText(line, t);
  const action = press &&
    (press.onAll || (!mine && !isSticker && user.publicId !== null)) && {
      label: t(press.label, { name, body: text }),
      onPress: () => press.onPress(line, { name, text }),
    };
  const named = !mine && !faceless && !continues;

  return (
    <ChatLine
      lineId={id}
      mine={mine}
      run={continues ? "continue" : "start"}
      avatar={
        !faceless && (
          <AuthorFace user={user} name={name} hidden={continues} onOpen={onOpenProfile} />
        )
      }
    >
      <ChatBubble
        mine={mine}
        tail={!goesOn}
        bare={isSticker}
        quote={quote}
        {...(action
          ? { action }
          : { speaker: mine ? t("chat.dm.mine") : t("chat.dm.theirs", { name }) })}
        sender={
          named &&
          (sender ?? (
            // Hidden from screen readers, because the message's label includes it.
            <TaggedName player={user} aria-hidden="true">
              {name}
            </TaggedName>
          ))
        }
        time={useTimeOf(at)}
      >
        {isSticker ? (
          <StickerMessage
            stickerKey={body}
            className={stickerSize}
            publicLabel={line.stickerLabel}
          />
        ) : (
          // A block, so that each language is aligned to its own side.
          <span dir="auto" className="block">
            {text}
          </span>
        )}
      </ChatBubble>
    </ChatLine>
  );
});

interface AuthorFaceProps {
  user: ChatMessage["user"];
  name: string;
  /** Reserves the space without showing the portrait. */
  hidden: boolean;
  onOpen?: (publicId: string) => void;
}

function AuthorFace({ user, name, hidden, onOpen }: AuthorFaceProps) {
  if (hidden) return <span className="block size-9" />;
  const face = (
    <ChatAvatar
      url={user.avatarUrl}
      avatar={user.avatar}
      appearance={user.appearance}
      className="size-9"
    />
  );
  if (!onOpen) return face;
  return (
    <PlayerProfileLink publicId={user.publicId} name={name} onOpen={onOpen}>
      {face}
    </PlayerProfileLink>
  );
}

/** Returns the message as text. Phrases from newer clients may be unknown. */
function spokenText({ kind, body }: ChatMessage, t: Translate): string {
  const phrase = kind === "quick" && safeLocaleKey(`quickchat.${body}`, "");
  return phrase ? t(phrase) : body;
}

function useTimeOf(at: number) {
  const format = useDateTimeFormat({ hour: "2-digit", minute: "2-digit", hourCycle: "h23" });
  if (at === 0) return undefined;
  const date = new Date(at * 1000);
  return { dateTime: date.toISOString(), label: format.format(date) };
}
