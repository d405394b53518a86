import { useRef, useState } from "react";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { ChatAvatar, ChatBubble, ChatLine, ChatLog, ChatNotice } from "@/social/chat/ChatLog";
import { ChatRoom } from "@/social/chat/ChatRoom";
import type { ChatMessage } from "@/social/chat/chatMessages";
import { StickerMessage } from "@/social/chat/StickerMessage";
import { StickerPicker } from "@/social/chat/StickerPicker";
import type { ComposerDraft } from "@/social/chat/useComposerDraft";
import { useFollowTail } from "@/social/chat/useFollowTail";
import { LateReportDialog } from "@/social/reports/LateReportDialog";
import { reportApi } from "@/social/reports/reports";
import { PlayerName } from "@/ui/avatars/PlayerName";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { expressionText, tableReaction } from "./expressions";
import { QuickChatChoices } from "./QuickChatPanel";
import type { Conversation } from "./useTableChat";

export interface ThreadSetting {
  matchId: string;
  conversation: Conversation;
  /** Whose names are known. */
  players: readonly { publicId: string; name: string }[];
  myId: string | null;
}

interface TableChatThreadProps extends ThreadSetting {
  composer: ComposerDraft;
  quickReplies?: { onSend: (key: string) => void; busy: boolean };
}

/** Offered while nothing is typed. */
const SHORTCUTS = ["hi", "nice"];

/** The conversation of a table. */
export function TableChatThread(props: TableChatThreadProps) {
  const { conversation, composer, quickReplies } = props;
  const { messages, status } = conversation;
  const { t } = useTranslation();
  const list = useRef<HTMLDivElement>(null);
  const tail = useFollowTail(list, messages);
  const [choosing, setChoosing] = useState(false);
  const [reported, setReported] = useState<{ lineId: string; name: string } | null>(null);
  const [reporting, setReporting] = useState(false);

  const send = (kind: string, body: string) => {
    tail.jumpToLatest();
    return conversation.send(kind, body);
  };
  const accessory =
    status === "failed" ? (
      <div role="alert" className="game-talk__failed">
        <span className="flex-1">{t("match.social.historyFailed")}</span>
        <Button size="sm" variant="neutral" onClick={conversation.retry}>
          {t("common.retry")}
        </Button>
      </div>
    ) : (
      quickReplies &&
      status === "ready" &&
      composer.draft === "" && (
        <div className="pb-2">
          <QuickChatChoices
            phrases={SHORTCUTS}
            disabled={quickReplies.busy || composer.sending}
            onSend={(key) => {
              tail.jumpToLatest();
              quickReplies.onSend(key);
            }}
          />
        </div>
      )
    );

  return (
    <ChatRoom
      dock="inline"
      header={null}
      label={t("match.chatTab")}
      messagesRef={list}
      jump={{
        count: tail.unseen,
        away: tail.away,
        label: t("chat.room.newMessages", { count: tail.unseen }),
        onJump: tail.jumpToLatest,
      }}
      composerAccessory={accessory}
      composer={{
        value: composer.draft,
        onChange: composer.setDraft,
        onSubmit: () => void composer.submit((text) => send("text", text)),
        onStickers: () => setChoosing(true),
        stickerIcon: "emoji",
        placeholder: t("match.social.placeholder"),
        sendLabel: t("chat.send"),
        busy: composer.sending,
      }}
      layers={
        <>
          <StickerPicker
            open={choosing}
            onClose={() => setChoosing(false)}
            onPick={(key) => {
              setChoosing(false);
              void send("sticker", key);
            }}
          />
          {reported && (
            <LateReportDialog
              open={reporting}
              title={reported.name}
              onSubmit={(reason) => reportApi.matchMessage(props.matchId, reported.lineId, reason)}
              onClose={() => setReporting(false)}
            />
          )}
        </>
      }
    >
      {messages.length > 0 ? (
        <ChatLog label={t("match.chatTab")}>
          {messages.map((message, index) => (
            <ThreadLine
              key={message.id}
              {...props}
              message={message}
              continues={continuesRun(messages[index - 1], message)}
              onReport={(name) => {
                setReported({ lineId: message.id, name });
                setReporting(true);
              }}
            />
          ))}
        </ChatLog>
      ) : status === "loading" ? (
        <p role="status" className="text-center text-ds-muted text-ds-sm">
          {t("match.social.loading")}
        </p>
      ) : (
        status === "ready" && (
          <EmptyState icon="chat" title={t("match.social.greeting")}>
            {quickReplies && t("match.social.invite")}
          </EmptyState>
        )
      )}
    </ChatRoom>
  );
}

/** Whether somebody simply goes on talking. */
function continuesRun(before: ChatMessage | undefined, message: ChatMessage): boolean {
  return (
    before !== undefined &&
    before.kind !== "reaction" &&
    before.user.publicId !== null &&
    before.user.publicId === message.user.publicId
  );
}

interface ThreadLineProps extends ThreadSetting {
  message: ChatMessage;
  continues: boolean;
  onReport: (name: string) => void;
}

function ThreadLine({ message, players, myId, continues, onReport }: ThreadLineProps) {
  const { t } = useTranslation();
  const time = useDateTimeFormat({
    hour: "2-digit",
    minute: "2-digit",
    hourCycle: "h23",
    timeZone: undefined,
  });
  const { id, kind, body, user } = message;
  const name = players.find(({ publicId }) => publicId === user.publicId)?.name ?? "…";
  const text = expressionText(message, t);
  const mine = myId !== null && user.publicId === myId;

  if (kind === "reaction") {
    return (
      <ChatNotice lineId={id}>
        <bdi className="font-extrabold">{name}</bdi>
        <span aria-hidden={tableReaction(message) !== null}>{body}</span>
        {tableReaction(message) && <span>{text}</span>}
      </ChatNotice>
    );
  }
  const at = new Date(message.at * 1000);
  return (
    <ChatLine
      lineId={id}
      mine={mine}
      run={continues ? "continue" : "start"}
      avatar={
        !mine && (
          <span className="block size-9">
            {!continues && (
              <ChatAvatar
                url={user.avatarUrl}
                avatar={user.avatar}
                appearance={user.appearance}
                className="size-9"
              />
            )}
          </span>
        )
      }
    >
      <ChatBubble
        mine={mine}
        bare={kind === "sticker"}
        {...(!mine && kind === "text"
          ? {
              action: {
                label: t("chat.room.reportLabel", { name, body: text }),
                onPress: () => onReport(name),
              },
            }
          : { speaker: `${name}: ` })}
        sender={
          !mine &&
          !continues && (
            <PlayerName appearance={user.appearance} aria-hidden="true">
              {name}
            </PlayerName>
          )
        }
        time={{ dateTime: at.toISOString(), label: time.format(at) }}
      >
        {kind === "sticker" ? <StickerMessage stickerKey={body} /> : <bdi>{text}</bdi>}
      </ChatBubble>
    </ChatLine>
  );
}
