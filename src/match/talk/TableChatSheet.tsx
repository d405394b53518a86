import { useEffect, useId, useState } from "react";
import { createAnswerOrder } from "@/core/requests/answerOrder";
import { useTranslation } from "@/i18n/useTranslation";
import { useComposerDraft } from "@/social/chat/useComposerDraft";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { Sheet } from "@/ui/overlays/Sheet";
import type { TableExpression } from "./expressions";
import { QuickChatPanel } from "./QuickChatPanel";
import { ReactionTray } from "./ReactionTray";
import { TableChatThread, type ThreadSetting } from "./TableChatThread";

export type TalkTab = "thread" | "expressions";

interface TableChatSheetProps {
  open: boolean;
  onClose: () => void;
  onSend: (expression: TableExpression) => boolean | Promise<boolean>;
  /** Absent at tables without a chat. */
  chat?: ThreadSetting & { view: TalkTab; onViewChange: (view: TalkTab) => void };
  disabled?: boolean;
  reactionsOnly?: boolean;
  /** Replaces the default text that explains what a tap does. */
  hint?: string;
}

export function TableChatSheet({
  open,
  onClose,
  onSend,
  chat,
  disabled = false,
  reactionsOnly = false,
  hint,
}: TableChatSheetProps) {
  const { t } = useTranslation();
  const titleId = useId();
  const composer = useComposerDraft();
  const [failed, setFailed] = useState(false);
  const [sending, setSending] = useState(false);
  const [threadKept, setThreadKept] = useState(false);
  const view = chat?.view ?? "expressions";
  const inThread = view === "thread";
  const [order] = useState(createAnswerOrder);
  // biome-ignore lint/correctness/useExhaustiveDependencies: resets with each opening and each view.
  useEffect(() => {
    setFailed(false);
    setSending(false);
    return order.outdateAll;
  }, [open, view, order]);
  // Once opened, the thread stays mounted behind the reactions, to keep its draft and scroll
  // position.
  if (open && inThread && !threadKept) setThreadKept(true);

  async function send(expression: TableExpression): Promise<void> {
    if (sending || disabled) return;
    const isUsable = order.begin();
    setSending(true);
    setFailed(false);
    const sent = await Promise.resolve(onSend(expression)).catch(() => false);
    if (!isUsable()) return;
    setSending(false);
    if (!sent) setFailed(true);
    else if (!inThread) onClose();
  }
  const sendQuick = (body: string) => void send({ kind: "quick", body });

  const closeButton = (
    <IconButton
      icon="close"
      label={t("match.backToMatch")}
      title={t("match.backToMatch")}
      onClick={onClose}
    />
  );
  const expressions = (
    <div className="flex flex-col gap-ds-row" aria-busy={sending || undefined}>
      <p className="text-ds-muted text-ds-sm">{hint ?? t("match.social.tapToSend")}</p>
      <ReactionTray
        disabled={sending || disabled}
        onReact={(body) => void send({ kind: "reaction", body })}
      />
      {!reactionsOnly && <QuickChatPanel disabled={sending || disabled} onSend={sendQuick} />}
    </div>
  );
  const failure = failed && (
    <p role="alert" className="text-ds-danger text-ds-sm">
      {t("match.social.retry")}
    </p>
  );

  return (
    <Sheet
      open={open}
      onClose={onClose}
      onClosed={() => setThreadKept(false)}
      labelledBy={titleId}
      dismissLabel={null}
      fitKeyboard={chat !== undefined}
    >
      {chat ? (
        <>
          <h2 id={titleId} className="sr-only">
            {t("match.social.tableChat")}
          </h2>
          <div className="game-talk__head">
            <Tabs
              className="flex-1"
              value={`table-${view}`}
              label={t("match.social.tableChat")}
              tabs={[
                {
                  value: "table-thread",
                  label: t("match.social.tableChat"),
                  icon: <Icon name="chat" size="sm" />,
                },
                {
                  value: "table-expressions",
                  label: t("match.social.react"),
                  icon: <Icon name="emoji" size="sm" />,
                },
              ]}
              onChange={(tab) =>
                chat.onViewChange(tab === "table-thread" ? "thread" : "expressions")
              }
            />
            {closeButton}
          </div>
          {failure}
          {(inThread || threadKept) && (
            <div
              role="tabpanel"
              id={tabPanelId("table-thread")}
              aria-labelledby={tabId("table-thread")}
              hidden={!inThread}
              className="game-talk__thread"
            >
              <TableChatThread
                {...chat}
                composer={composer}
                {...(!disabled &&
                  !reactionsOnly && { quickReplies: { onSend: sendQuick, busy: sending } })}
              />
            </div>
          )}
          {!inThread && (
            <div
              role="tabpanel"
              id={tabPanelId("table-expressions")}
              aria-labelledby={tabId("table-expressions")}
            >
              {expressions}
            </div>
          )}
        </>
      ) : (
        <>
          <div className="game-talk__head">
            <Icon name="emoji" size="lg" />
            <h2 id={titleId} className="ds-sheet__title flex-1">
              {t("match.social.react")}
            </h2>
            {closeButton}
          </div>
          {failure}
          {expressions}
        </>
      )}
    </Sheet>
  );
}
