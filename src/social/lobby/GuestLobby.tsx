/*
 * Shows the public chat room read-only to guests, with a sign-in button in place of the composer.
 * An effect opens a preview for as long as the component is mounted, and its store drives the
 * rendering. App activity is passed on to the preview, and loading older messages and retrying are
 * calls back to it. `EmptyPreview` chooses what stands in for the messages when there are none to
 * show.
 */
import { type Ref, useEffect, useState } from "react";
import { subscribeAppActive } from "@/core/appActivity";
import { useOffline } from "@/core/connection/connectivityContext";
import { useSwitchedOff } from "@/core/connection/platformStatus";
import { sessionToken } from "@/core/session/sessionToken";
import { createStore } from "@/core/store";
import { useStore } from "@/core/useStore";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import { Conversation } from "../chat/Conversation";
import { MessageLine } from "../chat/MessageLine";
import { NEW_PREVIEW, openPreview, type Preview, type PreviewView } from "./preview";

/**
 * Gives `useStore` something to read until the effect has opened the preview. It is created once,
 * so renders before that get the same store.
 */
const NO_VIEW = createStore(NEW_PREVIEW);

interface GuestLobbyProps {
  onSignIn: () => void;
  onOpenProfile: (publicId: string) => void;
  /** Ref of the area with the sign-in button. */
  actionRef?: Ref<HTMLDivElement>;
}

/** The public chat room for guests, who can only read. */
export default function GuestLobby({ onSignIn, onOpenProfile, actionRef }: GuestLobbyProps) {
  const { t } = useTranslation();
  const offline = useOffline();
  const readOnly = useSwitchedOff("chat.global");
  const [preview, setPreview] = useState<Preview | null>(null);
  const view = useStore(preview?.view ?? NO_VIEW);
  const { hasOlder, loadingOlder, retryAvailable, failed, filling } = view;
  useEffect(() => {
    // The callback reads the token when it is called, so it also notices a sign-in that happens
    // after mounting.
    const opened = openPreview(() => sessionToken.get() === null);
    setPreview(opened);
    const stop = subscribeAppActive(opened.setActive);
    // The subscription ends first, so no change of activity reaches a preview that is already
    // closed.
    return () => {
      stop();
      opened.close();
    };
  }, []);

  // Offline, the held lines are replaced by an empty list, though the preview keeps them. A
  // failure with lines on hand is told beside the button, because `EmptyPreview` reports it just
  // for an empty room.
  return (
    <Conversation
      dock="drawer"
      label={t("chat.title")}
      className="ds-chat-room--global"
      lines={(!offline && view.lines) || []}
      filling={filling}
      older={
        hasOlder
          ? { load: () => preview?.loadOlder(), busy: loadingOlder, disabled: !retryAvailable }
          : null
      }
      empty={<EmptyPreview view={view} offline={offline} onRetry={() => preview?.retry()} />}
      accessory={
        <div ref={actionRef} className="ds-guest-chat-action">
          {failed && view.lines && view.lines.length > 0 && (
            <p role="status" className="flex items-center gap-2 text-ds-muted text-ds-xs">
              <Icon name="warning" size="sm" />
              {t("chat.preview.retrying")}
            </p>
          )}
          {readOnly ? (
            <p role="status" className="text-center text-ds-muted text-ds-sm">
              {t("chat.readOnly")}
            </p>
          ) : (
            <Button block icon={<Icon name="send" />} disabled={offline} onClick={onSignIn}>
              {t("chat.preview.signIn")}
            </Button>
          )}
        </div>
      }
    >
      {(line) => (
        <MessageLine key={line.id} line={line} mine={false} onOpenProfile={onOpenProfile} />
      )}
    </Conversation>
  );
}

interface EmptyPreviewProps {
  view: PreviewView;
  offline: boolean;
  onRetry: () => void;
}

/**
 * The order of the checks matters: being offline explains a failure, and a failure explains
 * missing lines, so each is tested before what it causes.
 */
function EmptyPreview({ view, offline, onRetry }: EmptyPreviewProps) {
  const { t } = useTranslation();
  const { lines, failed, retryAvailable } = view;
  if (offline) return <EmptyState icon="chat" title={t("chat.preview.offline")} />;
  if (failed) {
    // The retry button stays in place but disabled until `retryAvailable`, and the text changes
    // with it.
    return (
      <div role="status">
        <RetryState
          message={t(retryAvailable ? "chat.loadFailed" : "chat.preview.retrying")}
          disabled={!retryAvailable}
          onRetry={onRetry}
        />
      </div>
    );
  }
  // Null means that nothing has been loaded yet, while an empty array is a room without messages.
  if (lines === null) return <ChatSkeleton rows={3} />;
  return <EmptyState icon="chat" artwork="chat" tone="primary" title={t("chat.preview.empty")} />;
}
