/*
 * Shows the public chat room to a signed-in player and turns the results of its lobby into toasts.
 * `useLobby` supplies the lobby and its view; the page passes lines, waits and loading flags to
 * `Conversation`, which renders the list and the composer. Sending and loading older messages go
 * back through the lobby. While `chat.global` is switched off, the composer and the starters give
 * way to a status line.
 */
import { useMe } from "@/account/useMe";
import { useSwitchedOff } from "@/core/connection/platformStatus";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { useClockTicks } from "@/ui/foundations/useClockTicks";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { Conversation } from "../chat/Conversation";
import type { ChatMessage } from "../chat/chatMessages";
import { MessageLine } from "../chat/MessageLine";
import { useComposerDraft } from "../chat/useComposerDraft";
import { useLineReport } from "../chat/useLineReport";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { reportApi } from "../reports/reports";
import { useLobby } from "./useLobby";

interface ChatPageProps {
  /** Called with each new message of others. */
  onIncomingMessage: (line: ChatMessage) => void;
  /** By default, opens the profile page. */
  onOpenProfile?: (publicId: string) => void;
}

/** The public chat room. */
export default function ChatPage({ onIncomingMessage, onOpenProfile }: ChatPageProps) {
  const { t } = useTranslation();
  const pushToast = useToast();
  const { me } = useMe();
  const readOnly = useSwitchedOff("chat.global");
  const draft = useComposerDraft();
  const openProfile = useOpenPlayerProfile();
  const state = useLobby(onIncomingMessage);
  const { lobby, messages, loaded, failed, waits, hasMore, loadingOlder, filling } = state;
  // Rounding up keeps the count above 0 until the wait is over: 2,100 ms shows as 3, and 1 ms
  // still as 1.
  const waitS = Math.ceil(useClockTicks(waits.text) / 1000);
  const stickerWaitS = Math.ceil(useClockTicks(waits.sticker) / 1000);
  const report = useLineReport(({ id }, reason) => reportApi.lobbyMessage(id, reason), {
    quotes: true,
  });

  async function send(kind: "text" | "sticker", body: string): Promise<boolean> {
    if (!lobby) return false;
    const { taken, messageKey } = await lobby.send(kind, body);
    // A key can come with a message that counts as taken, such as a repeated one. It then appears
    // as information and not as an error.
    if (messageKey) {
      const icon = kind === "text" ? "send" : "emoji";
      pushToast({ icon, messageKey, tone: taken ? "info" : "danger" });
    }
    return taken;
  }

  async function loadOlder(): Promise<void> {
    // Without a lobby the awaited value is undefined, which leads to the same toast as a failed
    // load.
    if (await lobby?.loadOlder()) return;
    pushToast({ icon: "refresh", messageKey: "chat.loadFailed", tone: "danger" });
  }

  // Puts the starter into the draft and leaves sending to the player.
  function begin(text: string): void {
    draft.setDraft(text);
    draft.field.current?.focus();
  }

  // A starter replaces the whole draft, so it is offered just while the field is empty and nothing
  // is being sent or waited for.
  const mayWrite = draft.draft === "" && !draft.sending && waitS === 0;
  const starters = ["chat.starters.hello", "chat.starters.game"].map((key) => (
    <Button key={key} size="sm" variant="ghost" disabled={!mayWrite} onClick={() => begin(t(key))}>
      {t(key)}
    </Button>
  ));
  // `failed` is tested before `loaded`, because a room that was loaded once keeps `loaded` when a
  // later read fails. Retrying asks for a complete reload, which clears `failed` at once. The two
  // waits are passed separately, so a player who must wait with text can still send a sticker.
  return (
    <Conversation
      dock="drawer"
      label={t("chat.title")}
      className="ds-chat-room--global"
      lines={messages}
      filling={filling}
      onFollowChange={lobby?.lines.setFollowing}
      older={hasMore ? { load: () => void loadOlder(), busy: loadingOlder } : null}
      empty={
        failed ? (
          <RetryState message={t("chat.loadFailed")} onRetry={() => lobby?.load(true)} />
        ) : loaded ? (
          <EmptyState
            icon="chat"
            artwork="chat"
            tone="primary"
            title={t(readOnly ? "chat.starters.empty" : "chat.starters.title")}
            action={
              !readOnly && <div className="flex flex-wrap justify-center gap-2">{starters}</div>
            }
          />
        ) : (
          <ChatSkeleton />
        )
      }
      composer={
        readOnly
          ? undefined
          : {
              send,
              draft,
              placeholder:
                waitS > 0 ? t("chat.cooldown.message", { count: waitS }) : t("chat.placeholder"),
              sendLabel: t("chat.send"),
              disabled: !loaded,
              messageDisabled: waitS > 0,
              stickersDisabled: stickerWaitS > 0,
            }
      }
      accessory={
        readOnly && (
          <p role="status" className="p-3 text-center text-ds-muted text-ds-sm">
            {t("chat.readOnly")}
          </p>
        )
      }
      layers={report.dialog}
    >
      {(line) => (
        <MessageLine
          key={line.id}
          line={line}
          mine={me !== null && line.user.publicId === me.publicId}
          press={report.press}
          onOpenProfile={onOpenProfile ?? openProfile}
        />
      )}
    </Conversation>
  );
}
