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
  /** What the room is called. */
  label: string;
  dock?: ChatDock;
  /** Over the lines, for rooms that name themselves. */
  header?: ReactNode;
  className?: string;
  /** Oldest first, as a `Transcript` keeps them. */
  lines: readonly Line[];
  /** Draws a line: a `MessageLine`, or a `ChatNotice` for what only happened. */
  children: (line: Line, index: number) => ReactNode;
  /** What stands there while there is no line: that they are coming, that they failed, how to begin. */
  empty: ReactNode;
  /** The way to lines that came before these, where there are any. */
  older?: OlderLines | null;
  /** When this changes the room was filled anew, and begins at its newest line. */
  filling?: number | string;
  /** A transcript's `setFollowing`: it keeps what is being read. */
  onFollowChange?: FollowChange;
  /** Absent where one can only read. */
  composer?: ConversationComposer;
  /** Between the lines and the field. What sends a line there leads to the newest one first. */
  accessory?: ReactNode | ((jumpToLatest: () => void) => ReactNode);
  /** Sheets and dialogs of the room. */
  layers?: ReactNode;
}

export interface OlderLines {
  load: () => void;
  busy: boolean;
  disabled?: boolean;
}

export interface ConversationComposer {
  /** Answers whether it was taken. If not, it has said why, and the text comes back into the field. */
  send: (kind: "text" | "sticker", body: string) => Promise<boolean>;
  /** For rooms that write into the field themselves, or keep what was typed while they are closed. */
  draft?: ComposerDraft;
  placeholder: string;
  sendLabel: string;
  disabled?: boolean;
  messageDisabled?: boolean;
  stickersDisabled?: boolean;
  stickerIcon?: IconName;
}

/**
 * What people say to each other, in whatever room: it keeps the reader's place, counts what is new
 * below it, and takes what is typed and the stickers that are picked.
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: each filling begins there.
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

  // What was typed stays, and can be sent once the connection is back.
  const offline = useOffline();
  const isSlow = useLasting(draft.sending || sendingSticker, SLOW_MS);
  // Typing must not draw all lines again.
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
        away: tail.away,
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
          <ChatLog label={label}>{log}</ChatLog>
        </>
      )}
    </ChatRoom>
  );
}

/** What is sent has left the field: by then its author wants to know where it is. */
const SLOW_MS = 2500;

/** Whether something has been going on for so long. */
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
