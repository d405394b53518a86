/*
 * Draws a match's conversation with the shared chat components and adds what belongs to the table.
 * The messages, status, send and retry come from the caller's conversation, and the draft from the
 * caller's composer, so the thread keeps neither itself. Reactions become short notices and all
 * other kinds become message lines. The accessory depends on the status: a failed history shows an
 * alert with a retry, while a ready one offers quick replies as long as the draft is empty.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { ChatNotice } from "@/social/chat/ChatLog";
import { Conversation as ChatConversation } from "@/social/chat/Conversation";
import type { ChatMessage } from "@/social/chat/chatMessages";
import { MessageLine } from "@/social/chat/MessageLine";
import type { ComposerDraft } from "@/social/chat/useComposerDraft";
import { useLineReport } from "@/social/chat/useLineReport";
import { reportApi } from "@/social/reports/reports";
import { Button } from "@/ui/buttons/Button";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { expressionText, tableReaction } from "./expressions";
import { QuickChatChoices } from "./QuickChatPanel";
import type { Conversation } from "./useTableChat";

export interface ThreadSetting {
  matchId: string;
  conversation: Conversation;
  /** The players whose names can be shown. */
  players: readonly { publicId: string; name: string }[];
  /**
   * While this is null, no message counts as the user's own. Without that check, an author whose
   * `publicId` is also null would compare equal and be shown as the user.
   */
  myId: string | null;
  /** If absent, avatars aren't clickable. */
  onOpenProfile?: (publicId: string) => void;
}

interface TableChatThreadProps extends ThreadSetting {
  composer: ComposerDraft;
  quickReplies?: { onSend: (key: string) => void; busy: boolean };
}

/** Quick replies offered while the input is empty. */
const SHORTCUTS = ["hi", "nice"];

export function TableChatThread({
  matchId,
  conversation,
  players,
  myId,
  onOpenProfile,
  composer,
  quickReplies,
}: TableChatThreadProps) {
  const { t } = useTranslation();
  const { messages, status, send, retry } = conversation;
  // The hook passes the line and the reason; the match id is added here because the report needs
  // both ids. Only text lines receive `report.press`, so stickers and quick messages can't start a
  // report.
  const report = useLineReport(({ id }, reason) => reportApi.matchMessage(matchId, id, reason));
  // Names come from `players`, not from the message. An author who isn't in that list, or who has
  // a null `publicId`, appears as "…".
  const nameOf = ({ user }: ChatMessage) =>
    players.find(({ publicId }) => publicId === user.publicId)?.name ?? "…";

  return (
    <ChatConversation
      label={t("match.chatTab")}
      lines={messages}
      empty={<EmptyThread status={status} invites={quickReplies !== undefined} />}
      composer={{
        send,
        draft: composer,
        stickerIcon: "emoji",
        placeholder: t("match.social.placeholder"),
        sendLabel: t("chat.send"),
      }}
      accessory={(jumpToLatest) =>
        status === "failed" ? (
          <div role="alert" className="game-talk__failed">
            <span className="flex-1">{t("match.social.historyFailed")}</span>
            <Button size="sm" variant="neutral" onClick={retry}>
              {t("common.retry")}
            </Button>
          </div>
        ) : (
          quickReplies &&
          status === "ready" &&
          composer.draft === "" && (
            <div className="game-talk__shortcuts">
              <QuickChatChoices
                phrases={SHORTCUTS}
                disabled={quickReplies.busy || composer.sending}
                onSend={(key) => {
                  // The conversation hands this function to the accessory. It runs at the press
                  // and doesn't wait for the outcome of the send.
                  jumpToLatest();
                  quickReplies.onSend(key);
                }}
              />
            </div>
          )
        )
      }
      layers={report.dialog}
    >
      {(line, index) =>
        line.kind === "reaction" ? (
          <Reaction key={line.id} line={line} name={nameOf(line)} />
        ) : (
          <MessageLine
            key={line.id}
            line={line}
            mine={myId !== null && line.user.publicId === myId}
            name={nameOf(line)}
            continues={continuesRun(messages[index - 1], line)}
            press={line.kind === "text" ? report.press : undefined}
            onOpenProfile={onOpenProfile}
          />
        )
      }
    </ChatConversation>
  );
}

interface EmptyThreadProps {
  status: Conversation["status"];
  invites: boolean;
}

function EmptyThread({ status, invites }: EmptyThreadProps) {
  const { t } = useTranslation();
  // The alert in the accessory already reports the failure, and a greeting here would suggest that
  // nobody has written yet.
  if (status === "failed") return null;
  if (status === "loading") {
    return (
      <p role="status" className="text-center text-ds-muted text-ds-sm">
        {t("match.social.loading")}
      </p>
    );
  }
  return (
    <EmptyState icon="chat" title={t("match.social.greeting")}>
      {invites && t("match.social.invite")}
    </EmptyState>
  );
}

function Reaction({ line, name }: { line: ChatMessage; name: string }) {
  const { t } = useTranslation();
  // A known emoji is hidden from screen readers because its translated label follows it. An
  // unknown one stays readable and gets no label, since `expressionText` would just return the
  // same emoji again.
  const known = tableReaction(line) !== null;
  return (
    <ChatNotice lineId={line.id}>
      <bdi className="font-extrabold">{name}</bdi>
      <span aria-hidden={known}>{line.body}</span>
      {known && <span>{expressionText(line, t)}</span>}
    </ChatNotice>
  );
}

/** Whether both messages in a row are from the same author. */
function continuesRun(before: ChatMessage | undefined, message: ChatMessage): boolean {
  // The first line has no predecessor, so it starts a run. A reaction in between breaks the run,
  // and two authors with a null `publicId` aren't taken for the same person. For text from a, text
  // from a, reaction from a, text from a, only the second continues.
  return (
    before !== undefined &&
    before.kind !== "reaction" &&
    before.user.publicId !== null &&
    before.user.publicId === message.user.publicId
  );
}
