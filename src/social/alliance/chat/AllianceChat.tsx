/*
 * Renders the alliance room on top of the shared conversation view and keeps the state of whatever
 * is being done to one message. Pressing a message stores it and opens the action sheet, from
 * which the player can reply, report or remove. Replying only remembers an id that the next send
 * uses, while removing goes through a confirmation first. Messages, connection state and requests
 * come from the chat hook. Failures of sending and removing share one error line above the
 * composer.
 */
import { useCallback, useEffect, useMemo, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { ActionRow } from "@/ui/navigation/ActionRow";
import { ActionSheet } from "@/ui/navigation/ActionSheet";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { Badge } from "@/ui/surfaces/Badge";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Conversation } from "../../chat/Conversation";
import type { LinePress } from "../../chat/MessageLine";
import { loadStickerCatalog } from "../../chat/stickers";
import { useComposerDraft } from "../../chat/useComposerDraft";
import { useLineReport } from "../../chat/useLineReport";
import { useOpenPlayerProfile } from "../../friends/useOpenPlayerProfile";
import { reportApi } from "../../reports/reports";
import { AllianceLineRow, quotedText } from "./AllianceLineRow";
import type { AllianceLine } from "./allianceLines";
import { useAllianceChat } from "./useAllianceChat";
import "./allianceChat.css";

interface AllianceChatProps {
  allianceId: string;
  /** The player's own public id. */
  me: string | null;
  /** Called with each new message of others. */
  onIncomingMessage: (line: AllianceLine) => void;
  /** By default, opens the profile page. */
  onOpenProfile?: (publicId: string) => void;
}

/** The selected message with its visible text. */
interface PressedLine {
  line: AllianceLine;
  /**
   * Title of the action sheet, also inserted into the text of the delete confirmation.
   */
  name: string;
  text: string;
}

/** The chat room of an alliance's members. */
export function AllianceChat({
  allianceId,
  me,
  onIncomingMessage,
  onOpenProfile,
}: AllianceChatProps) {
  const { t } = useTranslation();
  const openProfile = useOpenPlayerProfile();
  // The hook above runs even when the caller passes its own handler, because React needs the same
  // hooks in each render.
  const visit = onOpenProfile ?? openProfile;
  const chat = useAllianceChat(allianceId, onIncomingMessage);
  const offline = useOffline();
  const { room, messages, status, connected, canModerate, hasMore } = chat;
  // Shared by the composer and the action sheet, which uses the draft's field reference to move
  // the focus back to the input.
  const draft = useComposerDraft();
  const report = useLineReport(({ id }, reason) =>
    reportApi.allianceMessage(allianceId, id, reason),
  );
  // Stays set after the sheet closes, since the confirmation, the removal and the report still
  // read it. Only `choosing` decides whether the sheet is open.
  const [pressed, setPressed] = useState<PressedLine | null>(null);
  const [choosing, setChoosing] = useState(false);
  // Null means no confirmation is open; "confirming" shows it, and "running" keeps it open but
  // busy until the server has answered.
  const [removing, setRemoving] = useState<"confirming" | "running" | null>(null);
  // Holds the id instead of the line, so the reply preview follows the current messages and
  // disappears if the line does.
  const [replyId, setReplyId] = useState<string | null>(null);
  // Written by both send and remove. A success of either writes null and so clears an earlier
  // error.
  const [errorKey, setErrorKey] = useState<string | null>(null);
  // Null if the message has been deleted meanwhile.
  const replyTo = messages.find(({ id }) => id === replyId);

  // Renders again when the stickers' names have loaded.
  const [, setNamed] = useState(false);
  // `void` makes the arrow function return undefined. React would otherwise take the promise for a
  // cleanup function.
  useEffect(() => void loadStickerCatalog().then(() => setNamed(true)), []);

  // Created once, because the rows are memoized and compare this object by reference. The empty
  // dependency list is enough, since the state setters never change.
  const press = useMemo<LinePress>(
    () => ({
      label: "chat.room.messageActions",
      onAll: true,
      onPress(line, said) {
        setPressed({ line: line as AllianceLine, ...said });
        setChoosing(true);
      },
    }),
    [],
  );
  // Conversation gets this function as its child. Its identity changes only with the listed
  // dependencies. While `me` is null no line counts as the player's own, even one whose author has
  // no public id either.
  const row = useCallback(
    (line: AllianceLine) => (
      <AllianceLineRow
        key={line.id}
        line={line}
        mine={me !== null && line.user.publicId === me}
        press={press}
        onOpenProfile={visit}
      />
    ),
    [me, press, visit],
  );

  // Resolves to true only if the message was sent. After a failure the reply target stays, so that
  // another attempt still answers the same message.
  async function send(kind: "text" | "sticker", body: string): Promise<boolean> {
    // Taken from the line found, not from `replyId`, so a message that has disappeared meanwhile
    // is no longer cited. It is read before the wait because the choice can change during it.
    const answered = replyTo?.id;
    const problem = await chat.send(kind, body, answered);
    setErrorKey(problem);
    // Clears the reply only if it is still the one just sent. If the player answers message "5"
    // and picks "7" while the request runs, "7" remains selected.
    if (problem === null) setReplyId((now) => (now === answered ? null : now));
    return problem === null;
  }

  // Deletes the pressed message. The dialog closes after a failure too, which leaves the error
  // line above the composer visible.
  async function remove(): Promise<void> {
    if (!pressed) return;
    setRemoving("running");
    setErrorKey(await chat.remove(pressed.line));
    setRemoving(null);
  }

  // Wraps an action of the sheet: the returned click handler first closes the sheet, then runs the
  // action. `pressed` isn't cleared, so the action can still use it.
  const closing = (act: () => void) => () => {
    setChoosing(false);
    act();
  };
  // Decides which rows the sheet has: own messages can't be reported, and they can be removed
  // without moderation rights. While `me` is null, only moderators get the remove row.
  const isOwn = pressed !== null && me !== null && pressed.line.user.publicId === me;

  // The status picks what an empty list shows: a retry button, a skeleton or the empty state. It
  // also keeps the composer disabled until the first page has loaded. The connection badge is left
  // out while the app is offline, and `older` becomes null once there is nothing more to load.
  return (
    <Conversation<AllianceLine>
      dock="drawer"
      className="ds-chat-room--alliance"
      label={t("chat.room.title")}
      header={
        !connected &&
        !offline && (
          <div role="status" className="flex justify-center p-2">
            <Badge icon={<Icon name="offline" size="sm" />}>{t("chat.room.disconnected")}</Badge>
          </div>
        )
      }
      lines={messages}
      filling={allianceId}
      onFollowChange={room?.lines.setFollowing}
      older={hasMore ? { load: () => void chat.loadOlder(), busy: chat.loadingOlder } : null}
      empty={
        status === "failed" ? (
          <RetryState
            message={t("chat.room.failed")}
            retryLabel={t("chat.room.retry")}
            onRetry={() => room?.refresh()}
          />
        ) : status === "loading" ? (
          <ChatSkeleton />
        ) : (
          <EmptyState
            icon="alliance"
            artwork="allianceBenefitChat"
            tone="special"
            title={t("chat.room.empty")}
          />
        )
      }
      composer={{
        send,
        draft,
        placeholder: t("chat.room.placeholder"),
        sendLabel: t("chat.room.send"),
        disabled: status !== "ready",
      }}
      accessory={
        <>
          {errorKey && (
            <p role="alert" className="px-3 py-2 text-ds-danger text-ds-sm">
              {t(errorKey)}
            </p>
          )}
          {replyTo && (
            <div className="ds-chat-reply">
              <Icon name="reply" size="sm" />
              <span className="min-w-0 flex-1">
                <span className="block truncate font-bold">
                  {t("chat.room.replyingTo", { name: isolateText(replyTo.user.name) })}
                </span>
                <bdi className="block truncate text-ds-muted">
                  {quotedText(replyTo.body, t("chat.stickers.one"))}
                </bdi>
              </span>
              <IconButton
                icon="close"
                size="sm"
                label={t("chat.room.cancelReply")}
                onClick={() => setReplyId(null)}
              />
            </div>
          )}
        </>
      }
      layers={
        <>
          <ActionSheet
            open={choosing}
            title={<bdi>{pressed?.name}</bdi>}
            onClose={() => setChoosing(false)}
            onClosed={() => {
              // Moves the focus to the composer only if the pressed message is the one being
              // answered, so closing the sheet for a report or a removal normally leaves the focus
              // alone. `preventScroll` keeps the browser from scrolling to the field.
              if (replyTo && replyId === pressed?.line.id)
                draft.field.current?.focus({ preventScroll: true });
            }}
          >
            <ActionRow
              icon={<Icon name="reply" />}
              label={t("chat.room.reply")}
              onClick={closing(() => setReplyId(pressed?.line.id ?? null))}
            />
            {!isOwn && (
              <ActionRow
                icon={<Icon name="flag" />}
                label={t("chat.room.report")}
                onClick={closing(() => pressed && report.press.onPress(pressed.line, pressed))}
              />
            )}
            {(isOwn || canModerate) && (
              <ActionRow
                icon={<Icon name="trash" />}
                tone="danger"
                label={t("chat.room.remove")}
                onClick={closing(() => setRemoving("confirming"))}
              />
            )}
          </ActionSheet>
          <ConfirmModal
            open={removing !== null}
            title={t("chat.room.removeConfirm")}
            description={t("chat.room.removeBody", { name: isolateText(pressed?.name ?? "") })}
            confirmLabel={t("chat.room.remove")}
            busy={removing === "running"}
            onConfirm={() => void remove()}
            onClose={() => setRemoving(null)}
          />
          {report.dialog}
        </>
      }
    >
      {row}
    </Conversation>
  );
}
