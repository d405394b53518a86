/*
 * Shows one direct conversation. The route supplies the partner's id, `useDirectThread` opens a
 * thread for it, and `threadRows` turns the thread's messages into layout marks that the render
 * callback looks up by index. Sending runs the other way: the composer calls `send`, and a
 * delivered message goes into the same thread instead of into local state. Pending counts are
 * refreshed after the first load and again when the hook reports newly loaded messages.
 */
import "./direct.css";
import { Fragment, useEffect, useMemo } from "react";
import { serverNow } from "@/core/connection/serverTime";
import { tehranDay } from "@/core/format";
import { useOfflineHold } from "@/core/update/foregroundHold";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useGoBack } from "@/navigation/useGoBack";
import { Avatar } from "@/ui/avatars/Avatar";
import { PresenceLine } from "@/ui/avatars/PlayerRow";
import { TaggedName } from "@/ui/avatars/TaggedName";
import { IconButton } from "@/ui/buttons/IconButton";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { ChatNotice } from "../chat/ChatLog";
import { Conversation } from "../chat/Conversation";
import { MessageLine } from "../chat/MessageLine";
import { PlayerProfileLink } from "../friends/PlayerProfileLink";
import { useOpenPlayerProfile } from "../friends/useOpenPlayerProfile";
import { useRoutePlayer } from "../friends/useRoutePlayer";
import { InviteToPlay } from "../invite/InviteToPlay";
import { refreshPending } from "../pending/pending";
import { NOT_ALLOWED, sendDirectMessage } from "./directMessages";
import { threadRows } from "./threadRows";
import { type DirectThreadState, useDirectThread } from "./useDirectThread";

/** `/dm/<code>`: messages between the player and a friend. */
export default function DirectMessagesPage() {
  const publicId = useRoutePlayer();
  // Remounts for another friend, so that the draft isn't carried over.
  return <DirectRoom key={publicId} partnerId={publicId} />;
}

function DirectRoom({ partnerId }: { partnerId: string }) {
  const { t } = useTranslation();
  const pushToast = useToast();
  // The callback isn't called for the first load, which shows only in `loading`; the effect below
  // covers that case.
  const state = useDirectThread(partnerId, () => refreshPending());
  const { thread, partner, messages, canSend, loading, failed, hasMore, reload } = state;
  // Both flags are needed: a failed first load sets `loading` to false and `failed` to true.
  // `canSend` is false in both states, so testing it alone would show the friends-only notice
  // before anything is known.
  const isRead = !loading && !failed;
  const offline = useOfflineHold(true);
  // Loading marks messages as read, so the counts can only be right after it. `reload` opens a new
  // thread that starts as loading, so this runs again when that one has loaded.
  useEffect(() => {
    if (isRead) refreshPending();
  }, [isRead]);
  // Has one row per message in the same order. Until the partner is loaded the id is null and no
  // row counts as `mine`. Depending on the id instead of the partner object avoids recalculating
  // when a read brings an equal partner in a new object.
  const rows = useMemo(
    () => threadRows(messages, partner?.publicId ?? null),
    [messages, partner?.publicId],
  );
  const isClosed = isRead && !canSend;

  // Resolves to true only if the message was delivered. Without an open thread it returns false
  // and shows no toast.
  async function send(kind: "text" | "sticker", body: string): Promise<boolean> {
    if (!thread) return false;
    const outcome = await sendDirectMessage(partnerId, body, kind, {
      read: thread.refresh,
      lines: thread.lines.get,
      // The partner's id is enough to tell the two sides apart, so the page doesn't need the
      // player's own.
      isMine: ({ user }) => user.publicId !== partnerId,
    });
    // `message` is null if the answer contained no readable message. There is nothing to adopt
    // then, so the thread is opened anew and reads the message from the server.
    if (outcome.kind === "delivered") {
      if (outcome.message) thread.adopt(outcome.message);
      else reload();
      return true;
    }
    // A 403 without a usable text key falls back to `NOT_ALLOWED`. The refresh then fetches the
    // current `canSend`, which disables the composer if the friendship has ended. It isn't
    // awaited, so the toast doesn't wait for it.
    const { messageKey } = outcome;
    if (messageKey === NOT_ALLOWED) void thread.refresh();
    pushToast({ icon: kind === "text" ? "send" : "emoji", messageKey, tone: "danger" });
    return false;
  }

  return (
    <PlayerPage pattern="messages" viewport className="ds-direct-page">
      <Conversation
        label={partner ? t("chat.dm.row", { name: partner.name }) : t("chat.dm.title")}
        header={<ThreadHead partner={partner} />}
        lines={messages}
        onFollowChange={thread?.lines.setFollowing}
        older={hasMore ? { load: state.loadOlder, busy: state.loadingOlder } : null}
        empty={
          failed ? (
            <RetryState message={t("chat.errors.loadFailed")} onRetry={reload} />
          ) : loading ? (
            <ChatSkeleton />
          ) : (
            <EmptyState icon="chat" tone="info" title={t("chat.dm.noMessages")} />
          )
        }
        composer={{
          send,
          placeholder: t("chat.dm.placeholder"),
          sendLabel: t("chat.dm.send"),
          disabled: !canSend || !isRead,
        }}
        accessory={
          isClosed &&
          !offline && (
            <p role="status" className="pb-2 text-center text-ds-muted text-ds-sm">
              {t("chat.dm.friendsOnly")}
            </p>
          )
        }
      >
        {(line, index) => {
          // `rows` is computed from the same `messages` array that is passed as `lines`, so a row
          // exists for each index.
          const { mine, opensDay, continues, goesOn } = rows[index]!;
          return (
            <Fragment key={line.id}>
              {opensDay && <DayNotice at={line.at} />}
              <MessageLine faceless line={line} mine={mine} continues={continues} goesOn={goesOn} />
            </Fragment>
          );
        }}
      </Conversation>
    </PlayerPage>
  );
}

/**
 * Shows the general title until the partner is known; the back button is there in both cases.
 */
function ThreadHead({ partner }: Pick<DirectThreadState, "partner">) {
  const { t } = useTranslation();
  const goBack = useGoBack();
  const openProfile = useOpenPlayerProfile();
  return (
    <header className="ds-thread-head">
      {partner ? (
        <>
          <h1 className="sr-only">{partner.name}</h1>
          <PlayerProfileLink
            publicId={partner.publicId}
            name={partner.name}
            onOpen={openProfile}
            className="flex min-w-0 flex-1 items-center gap-3"
          >
            <Avatar
              url={partner.avatarUrl}
              avatar={partner.avatar}
              appearance={partner.appearance}
              mark={partner}
              className="size-10"
            />
            <span className="flex min-w-0 flex-col items-start">
              <TaggedName player={partner} className="max-w-full truncate font-extrabold">
                {partner.name}
              </TaggedName>
              <PresenceLine card={partner} />
            </span>
          </PlayerProfileLink>
          <div className="ds-thread-head__invite">
            <InviteToPlay publicId={partner.publicId} name={partner.name} />
          </div>
        </>
      ) : (
        <h1 className="flex-1 font-extrabold text-ds-lg">{t("chat.dm.title")}</h1>
      )}
      <IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />
    </header>
  );
}

function DayNotice({ at }: { at: number }) {
  const { t } = useTranslation();
  const date = useDateTimeFormat({ day: "numeric", month: "long", year: "numeric" });
  // `at` is in seconds and `tehranDay` takes milliseconds. Calendar days are compared, not elapsed
  // time: a message from 23:50 in Tehran that is viewed at 00:10 gives 1, "yesterday", after only
  // 20 minutes. A negative result, for a message dated after the server's current day, shows the
  // full date.
  const daysAgo = tehranDay(serverNow()) - tehranDay(at * 1000);
  return (
    <ChatNotice>
      {daysAgo === 0 && t("chat.dm.today")}
      {daysAgo === 1 && t("chat.dm.yesterday")}
      {(daysAgo < 0 || daysAgo > 1) && date.format(at * 1000)}
    </ChatNotice>
  );
}
