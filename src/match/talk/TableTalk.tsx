/*
 * Joins the buttons, the current notice and the chat sheet of a table. Opening the sheet from a
 * button or a notice goes through `show`, which picks the tab and reports the change to the
 * parent. Notices are a queue owned by the parent: the first is shown, and `onDismiss` must remove
 * it before the next can appear. The same first notice also feeds a hidden status line for screen
 * readers.
 */
import "./talk.css";
import { type ReactNode, useState } from "react";
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { IconButton } from "@/ui/buttons/IconButton";
import { TopbarNotice } from "@/ui/hud/TopbarNotice";
import { NavIcon } from "@/ui/navigation/NavIcon";
import type { TalkTable } from "../shell/talkTable";
import {
  type ExpressionNotice,
  expressionText,
  type TableExpression,
  tableReaction,
} from "./expressions";
import type { TalkTab } from "./TableChatSheet";
import type { ThreadSetting } from "./TableChatThread";
import { TableNotice } from "./TableNotice";

/**
 * The import is dynamic, so the sheet isn't among this module's static imports. The last argument
 * tells `latePart` from the props whether the sheet is open.
 */
const TableChatSheet = latePart(
  withTexts(() => import("./TableChatSheet"), "chat", "sheets"),
  "TableChatSheet",
  ({ open }) => open,
);

interface TableTalkProps {
  table: Pick<TalkTable, "seats" | "seatColors" | "outcome">;
  /** Recent messages, shown one after the other. */
  notices: readonly ExpressionNotice[];
  onDismiss: (noticeId: string) => void;
  onSend: (expression: TableExpression) => boolean | Promise<boolean>;
  /**
   * Without it there is no chat button, and notices can lead to the expressions at most.
   */
  chat?: ThreadSetting;
  disabled?: boolean;
  reactionsOnly?: boolean;
  hint?: string;
  onOpenChange?: (open: boolean) => void;
}

export function TableTalk({
  table,
  notices,
  onDismiss,
  onSend,
  chat,
  disabled = false,
  reactionsOnly = false,
  hint,
  onOpenChange,
}: TableTalkProps): ReactNode {
  const { t } = useTranslation();
  const [open, changeOpen] = useState(false);
  const [view, setView] = useState<TalkTab>("expressions");
  const { seats, seatColors, outcome } = table;

  // Use this instead of `changeOpen`, which would leave the parent uninformed.
  const setOpen = (next: boolean) => {
    changeOpen(next);
    onOpenChange?.(next);
  };
  const show = (next: TalkTab) => {
    setView(next);
    setOpen(true);
  };
  // The notice is rendered with its id as key, so each one starts with fresh state. Without the
  // key, the next notice would inherit the closed state of the last.
  const [notice] = notices;
  const seat = notice && seats.find((one) => saidBy(notice, one));
  // Bot lines and known reactions lead to the expressions; text, quick messages and stickers lead
  // to the thread if there is one.
  const opensThread = Boolean(chat && notice && notice.kind !== "bot" && !tableReaction(notice));
  // `disabled` blocks the expressions but not the thread, so a text message can still be opened
  // while reactions are off.
  const mayOpen = opensThread || !disabled;

  // Stays silent once the game has an outcome, while the sheet is open, and for the user's own
  // messages. A sender without a seat is still announced, under the name in the notice.
  const isNews = notice && !notice.aside && !outcome && !open && !seat?.isYou;
  return (
    <>
      <p role="status" className="sr-only">
        {isNews && `${seat?.name ?? notice.from.name}: ${expressionText(notice, t)}`}
      </p>
      {chat && (
        <IconButton
          emblem={<NavIcon name="tableChat" caption={t("match.social.chat")} />}
          label={t("match.social.tableChat")}
          title={t("match.tools.table")}
          expanded={open && view === "thread"}
          className="game-action"
          onClick={() => show("thread")}
        />
      )}
      <IconButton
        emblem={<NavIcon name="emoji" caption={t("match.social.react")} />}
        label={t("match.social.react")}
        title={t(reactionsOnly ? "match.reactions" : "match.social.expressions")}
        expanded={open && view === "expressions"}
        disabled={disabled}
        className="game-action"
        onClick={() => show("expressions")}
      />
      {notice && !outcome && (
        <TopbarNotice hidden={open}>
          <TableNotice
            key={notice.id}
            notice={notice}
            seat={seat}
            color={seat && seatColors[seat.seat]}
            onDismiss={onDismiss}
            opensThread={opensThread}
            {...(mayOpen && { onOpen: () => show(opensThread ? "thread" : "expressions") })}
          />
        </TopbarNotice>
      )}
      <TableChatSheet
        open={open}
        onClose={() => setOpen(false)}
        onSend={onSend}
        disabled={disabled}
        reactionsOnly={reactionsOnly}
        hint={hint}
        {...(chat && { chat: { ...chat, view, onViewChange: setView } })}
      />
    </>
  );
}

/**
 * Without accounts `publicId` is null, so the seat is matched by `playerId` instead.
 */
function saidBy({ from }: ExpressionNotice, seat: TalkTable["seats"][number]): boolean {
  return from.publicId === null ? seat.playerId === from.playerId : seat.publicId === from.publicId;
}
