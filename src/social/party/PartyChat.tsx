import { useMemo, useRef, useState } from "react";
import { safeLocaleKey } from "@/i18n/texts";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { useToast } from "@/ui/toasts/useToast";
import { ChatAvatar, ChatBubble, ChatLine, ChatLog } from "../chat/ChatLog";
import { ChatRoom } from "../chat/ChatRoom";
import { StickerMessage } from "../chat/StickerMessage";
import { StickerPicker } from "../chat/StickerPicker";
import { useComposerDraft } from "../chat/useComposerDraft";
import { useFollowTail } from "../chat/useFollowTail";
import { LateReportDialog } from "../reports/LateReportDialog";
import { reportApi } from "../reports/reports";
import type { PartyMessage } from "./party";
import { partyApi, partyErrorKey } from "./partyApi";

interface PartyChatProps {
  me: string | null;
  messages: readonly PartyMessage[];
  /** Shows a line that the server has just taken. */
  onSent: (message: PartyMessage) => void;
}

/** What the members say to each other. */
export function PartyChat({ me, messages, onSent }: PartyChatProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const { draft, setDraft, sending, submit } = useComposerDraft();
  const list = useRef<HTMLDivElement>(null);
  const lines = useMemo(() => messages.map((line) => ({ ...line, seq: line.id })), [messages]);
  const tail = useFollowTail(list, lines);
  const [picking, setPicking] = useState(false);
  const [sendingSticker, setSendingSticker] = useState(false);
  const [reported, setReported] = useState<PartyMessage | null>(null);
  const [reporting, setReporting] = useState(false);

  async function say(kind: PartyMessage["kind"], body: string): Promise<boolean> {
    tail.jumpToLatest();
    const { ok, data } = await partyApi.say(kind, body);
    if (ok && data) onSent(data);
    if (!ok) {
      const icon = kind === "text" ? "send" : "emoji";
      pushToast({ icon, messageKey: partyErrorKey(data), tone: "danger" });
    }
    return ok;
  }

  async function sendSticker(key: string): Promise<void> {
    setPicking(false);
    setSendingSticker(true);
    await say("sticker", key);
    setSendingSticker(false);
  }

  return (
    <ChatRoom
      dock="inline"
      label={t("party.chat.title")}
      messagesRef={list}
      jump={{
        count: tail.unseen,
        away: tail.away,
        label: t("chat.room.newMessages", { count: tail.unseen }),
        onJump: tail.jumpToLatest,
      }}
      composer={{
        value: draft,
        onChange: setDraft,
        onSubmit: () => void submit((text) => say("text", text)),
        onStickers: () => setPicking(true),
        stickersDisabled: sendingSticker,
        placeholder: t("party.chat.placeholder"),
        sendLabel: t("party.chat.send"),
        busy: sending,
      }}
      layers={
        <>
          <StickerPicker
            open={picking}
            onClose={() => setPicking(false)}
            onPick={(key) => void sendSticker(key)}
          />
          {reported && (
            <LateReportDialog
              open={reporting}
              title={reported.user.name}
              onSubmit={(reason) => reportApi.partyMessage(reported.id, reason)}
              onClose={() => setReporting(false)}
            />
          )}
        </>
      }
    >
      {lines.length === 0 ? (
        <p className="m-auto text-center text-ds-muted text-ds-sm">{t("party.chat.empty")}</p>
      ) : (
        <ChatLog label={t("party.chat.title")}>
          {lines.map((line) => (
            <PartyLine
              key={line.id}
              line={line}
              mine={me !== null && line.user.publicId === me}
              onReport={() => {
                setReported(line);
                setReporting(true);
              }}
            />
          ))}
        </ChatLog>
      )}
    </ChatRoom>
  );
}

interface PartyLineProps {
  line: PartyMessage;
  mine: boolean;
  onReport: () => void;
}

function PartyLine({ line, mine, onReport }: PartyLineProps) {
  const { t } = useTranslation();
  const time = useDateTimeFormat({ hour: "2-digit", minute: "2-digit" });
  const { id, kind, body, user, at } = line;
  const said = new Date(at * 1000);
  const phrase = kind === "quick" && safeLocaleKey(`quickchat.${body}`, "");
  const text = phrase ? t(phrase) : body;
  const action = {
    label: t("chat.room.reportLabel", { name: user.name, body: text }),
    onPress: onReport,
  };
  return (
    <ChatLine
      lineId={id}
      mine={mine}
      avatar={
        <ChatAvatar
          url={user.avatarUrl}
          avatar={user.avatar}
          appearance={user.appearance}
          className="size-8"
        />
      }
    >
      <ChatBubble
        mine={mine}
        bare={kind === "sticker"}
        {...(!mine && kind !== "sticker" && { action })}
        sender={!mine && <PlayerName appearance={user.appearance}>{user.name}</PlayerName>}
        time={{ dateTime: said.toISOString(), label: time.format(said) }}
      >
        {kind === "sticker" ? (
          <StickerMessage stickerKey={body} className="size-20" />
        ) : (
          <span dir="auto" className="whitespace-pre-wrap">
            {text}
          </span>
        )}
      </ChatBubble>
    </ChatLine>
  );
}
