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

/** What a press on a message does. */
export interface LinePress {
  /** Text key of what a screen reader says; it gets the `name` and the `body`. */
  label: string;
  /** Also on the player's own messages and on stickers; else only on what a known other has written. */
  onAll?: boolean;
  onPress(line: ChatMessage, said: { name: string; text: string }): void;
}

interface MessageLineProps {
  line: ChatMessage;
  mine: boolean;
  /** The author's name, where the room knows a better one. */
  name?: string;
  /** The author goes on talking. */
  continues?: boolean;
  /** The author goes on talking afterwards. */
  goesOn?: boolean;
  /** Two people alone need neither faces nor names. */
  faceless?: boolean;
  /** In place of the author's name under the text. */
  sender?: ReactNode;
  quote?: ReactNode;
  press?: LinePress;
  /** Without it a face is only a face. */
  onOpenProfile?: (publicId: string) => void;
  stickerSize?: string;
}

/** One message, with its author's face beside it. */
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
            // What is read aloud begins with it already.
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
          // A block, so that each language begins at its own side.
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
  /** Keeps the room that a face takes. */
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

/** A message in words; a newer client may have sent a phrase that is not known here. */
function spokenText({ kind, body }: ChatMessage, t: Translate): string {
  const phrase = kind === "quick" && safeLocaleKey(`quickchat.${body}`, "");
  return phrase ? t(phrase) : body;
}

function useTimeOf(at: number | null) {
  const format = useDateTimeFormat({ hour: "2-digit", minute: "2-digit", hourCycle: "h23" });
  if (at === null) return undefined;
  const said = new Date(at * 1000);
  return { dateTime: said.toISOString(), label: format.format(said) };
}
