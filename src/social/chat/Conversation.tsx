import { type ReactNode, useEffect, useLayoutEffect, useMemo, useRef, useState } from "react";
import { systemClock } from "@/core/clock";
import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import type { IconName } from "@/ui/icons/Icon";
import type { ChatDock } from "./ChatComposer";
import { ChatLog, LoadOlderButton } from "./ChatLog";
import { ChatRoom } from "./ChatRoom";
import type { ChatMessage } from "./chatMessages";
import { StickerPicker } from "./StickerPicker";
import { type ComposerDraft, useComposerDraft } from "./useComposerDraft";
import { type FollowChange, useFollowTail } from "./useFollowTail";

interface ConversationProps<Line extends ChatMessage> {
  /** Accessible name of the room. */
  label: string;
  dock?: ChatDock;
  /** Shown above the messages. */
  header?: ReactNode;
  className?: string;
  /** Oldest first, as in a `Transcript`. */
  lines: readonly Line[];
  /** Renders one entry: a `MessageLine`, or a `ChatNotice` for events. */
  children: (line: Line, index: number) => ReactNode;
  /** Shown without messages: a loading indicator, an error or an invitation to start. */
  empty: ReactNode;
  /** For loading older messages, if there are any. */
  older?: OlderLines | null;
  /** When this changes, the list was replaced and scrolls to its end. */
  filling?: number | string;
  /** Pass the transcript's `setFollowing`, so that it keeps the messages being read. */
  onFollowChange?: FollowChange;
  /** Omit it for read-only rooms. */
  composer?: ConversationComposer;
  /**
   * Shown between messages and input. `jumpToLatest` scrolls to the end, for content that sends
   * messages.
   */
  accessory?: ReactNode | ((jumpToLatest: () => void) => ReactNode);
  /** Sheets and dialogs. */
  layers?: ReactNode;
}

export interface OlderLines {
  load: () => void;
  busy: boolean;
  disabled?: boolean;
}

export interface ConversationComposer {
  /**
   * Returns false if sending failed; then it must show an error, and the text returns to the field.
   */
  send: (kind: "text" | "sticker", body: string) => Promise<boolean>;
  /** For rooms that change the text themselves, or keep it while they are closed. */
  draft?: ComposerDraft;
  placeholder: string;
  sendLabel: string;
  disabled?: boolean;
  messageDisabled?: boolean;
  stickersDisabled?: boolean;
  stickerIcon?: IconName;
}

/**
 * The messages and the input of any chat room. Keeps the scroll position while messages arrive, and
 * counts the new ones below it.
 *
 *     const report = useLineReport(({ id }, reason) => reportApi.partyMessage(id, reason));
 *     <Conversation
 *       label={t("party.chat.title")}
 *       lines={transcript.lines}
 *       onFollowChange={transcript.setFollowing}
 *       empty={t("party.chat.empty")}
 *       composer={{ send, placeholder, sendLabel }}
 *       layers={report.dialog}
 *     >
 *       {(line) => <MessageLine key={line.id} line={line} mine={isMine(line)} press={report.press} />}
 *     </Conversation>
 */
export function Conversation<Line extends ChatMessage>({
  label,
  dock = "inline",
  header = null,
  className,
  lines,
  children,
  empty,
  older,
  filling,
  onFollowChange,
  composer,
  accessory,
  layers,
}: ConversationProps<Line>) {
  const { t } = useTranslation();
  const list = useRef<HTMLDivElement>(null);
  const tail = useFollowTail(list, lines, onFollowChange);
  const { jumpToLatest } = tail;
  // biome-ignore lint/correctness/useExhaustiveDependencies: scrolls to the end when `filling` changes.
  useLayoutEffect(jumpToLatest, [filling, jumpToLatest]);
  const ownDraft = useComposerDraft();
  const [picking, setPicking] = useState(false);
  const [sendingSticker, setSendingSticker] = useState(false);
  const {
    send,
    draft = ownDraft,
    messageDisabled = false,
    stickersDisabled = false,
    ...field
  } = composer ?? NO_COMPOSER;

  // The text is kept and can be sent when the connection is back.
  const offline = useOffline() && composer !== undefined;
  const isSlow = useLasting(draft.sending || sendingSticker, SLOW_MS);
  const isLive = useLasting(!older?.busy, SILENCE_MS);
  // Typing must not re-render all messages.
  const log = useMemo(() => lines.map(children), [lines, children]);

  function say(kind: "text" | "sticker", body: string): Promise<boolean> {
    jumpToLatest();
    return send(kind, body);
  }

  async function sendSticker(key: string): Promise<void> {
    setPicking(false);
    setSendingSticker(true);
    await say("sticker", key);
    setSendingSticker(false);
  }

  return (
    <ChatRoom
      dock={dock}
      header={header}
      label={label}
      className={className}
      messagesRef={list}
      jump={{
        count: tail.unseen,
        away: dock === "drawer" && tail.away,
        label: t("chat.room.newMessages", { count: tail.unseen }),
        onJump: jumpToLatest,
      }}
      composerAccessory={
        <>
          {(offline || isSlow) && (
            <p role="status" className="py-2 text-center text-ds-muted text-ds-sm">
              {t(offline ? "chat.dm.offline" : "chat.room.disconnected")}
            </p>
          )}
          {typeof accessory === "function" ? accessory(jumpToLatest) : accessory}
        </>
      }
      composer={
        composer && {
          ...field,
          inputRef: draft.field,
          value: draft.draft,
          onChange: draft.setDraft,
          onSubmit: () => void draft.submit((text) => say("text", text)),
          onStickers: () => setPicking(true),
          messageDisabled: messageDisabled || offline,
          stickersDisabled: stickersDisabled || sendingSticker || offline,
          busy: draft.sending,
        }
      }
      layers={
        <>
          {composer && (
            <StickerPicker
              open={picking}
              onClose={() => setPicking(false)}
              onPick={(key) => void sendSticker(key)}
            />
          )}
          {layers}
        </>
      }
    >
      {lines.length === 0 ? (
        empty
      ) : (
        <>
          {older && (
            <LoadOlderButton
              busy={older.busy}
              disabled={older.disabled}
              onClick={() => {
                tail.keepPlace();
                older.load();
              }}
            />
          )}
          <ChatLog label={label} live={isLive}>
            {log}
          </ChatLog>
        </>
      )}
    </ChatRoom>
  );
}

/** After this time, a message that is still being sent gets a status line. */
const SLOW_MS = 2500;

/**
 * Older messages must not be read aloud when they load. Screen readers notice them a moment later,
 * so the log stays silent for this long afterwards.
 */
const SILENCE_MS = 1000;

/** True while `goesOn` has been true for `ms`. */
function useLasting(goesOn: boolean, ms: number): boolean {
  const [lasts, setLasts] = useState(false);
  useEffect(() => {
    if (!goesOn) return;
    const cancel = systemClock.after(ms, () => setLasts(true));
    return () => {
      cancel();
      setLasts(false);
    };
  }, [goesOn, ms]);
  return lasts;
}

const NO_COMPOSER: ConversationComposer = {
  send: async () => false,
  placeholder: "",
  sendLabel: "",
};
