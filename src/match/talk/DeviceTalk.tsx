import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { useSettings } from "@/account/settings/useSettings";
import type { BotPlayed } from "@/device/botSeats";
import { useTranslation } from "@/i18n/useTranslation";
import { outcomeFor } from "../shell/result/outcomeFor";
import type { SeatHolder } from "../shell/seats/seatView";
import type { TalkTable } from "../shell/talkTable";
import {
  type ExpressionNotice,
  type ExpressionSender,
  expressionText,
  type TableExpression,
  tableReaction,
} from "./expressions";
import { TableTalk } from "./TableTalk";
import { useBotChatter } from "./useBotChatter";
import { useLocalExpressions } from "./useLocalExpressions";

interface DeviceTalkProps {
  mode: "bot" | "local";
  table: TalkTable;
  /** Null until the game has loaded. */
  session: { onBotPlayed(listener: (played: BotPlayed) => void): () => void } | null;
  /** Pause after a move before a bot comments on it. */
  handoverMs: number;
  /** True while something covers the board. */
  disabled: boolean;
}

/** Reactions and quick messages at a table on this device. Bots reply to them. */
export function DeviceTalk({ mode, ...props }: DeviceTalkProps) {
  return mode === "bot" ? <BotTalk {...props} /> : <LocalTalk {...props} />;
}

function LocalTalk({ table, session, disabled }: Omit<DeviceTalkProps, "mode">) {
  const { t } = useTranslation();
  return (
    <Expressions
      table={table}
      session={session}
      disabled={disabled}
      hint={t("match.social.localHint")}
    />
  );
}

const ENDINGS = { win: "won", loss: "lost", draw: "drawn" } as const;

function BotTalk({ table, session, handoverMs, disabled }: Omit<DeviceTalkProps, "mode">) {
  const { t } = useTranslation();
  const { settings } = useSettings();
  const { seats, outcome } = table;
  const mayTalk = settings.audio.botChatter;
  const bots = seats.filter(({ isBot }) => isBot);
  const nameFor = (seat: number) => seats.find(({ playerId }) => playerId === seat)?.name ?? "";
  const chatter = useBotChatter(mayTalk, nameFor, session);

  const remark = useEffectEvent((played: BotPlayed) => chatter.onPlayed(played, handoverMs));
  useEffect(() => session?.onBotPlayed((played) => remark(played)), [session]);

  const sendClosingLine = useEffectEvent(() => {
    const best = outcome?.ranking.find((player) => bots.some((bot) => bot.playerId === player));
    const ending = outcome && best !== undefined && outcomeFor(outcome, best);
    // No delay: the animations have finished, and the result opens together with this line.
    if (ending) chatter.onEnded(best, ENDINGS[ending], 0);
  });
  /** A saved game that was already over gets no closing line. */
  const wasRunning = useRef(false);
  const isRunning = seats.length > 0 && outcome === null;
  const isOver = outcome !== null;
  useEffect(() => {
    if (isOver && wasRunning.current) sendClosingLine();
    wasRunning.current = isRunning;
  }, [isRunning, isOver]);

  return (
    <Expressions
      table={table}
      session={session}
      disabled={disabled}
      hint={t(mayTalk ? "match.social.botHint" : "match.social.botMuted")}
      others={chatter}
      onSent={(said) => bots[0] && chatter.onReceived(bots[0].playerId, said)}
    />
  );
}

interface ExpressionsProps extends Pick<DeviceTalkProps, "table" | "session" | "disabled"> {
  hint: string;
  others?: { notices: readonly ExpressionNotice[]; dismiss: (noticeId: string) => void };
  onSent?: (expression: TableExpression) => void;
}

const NOBODY = { notices: [], dismiss: () => {} };

function Expressions({
  table,
  session,
  disabled,
  hint,
  others = NOBODY,
  onSent,
}: ExpressionsProps): ReactNode {
  const { t } = useTranslation();
  const own = useLocalExpressions(session);
  const { anchor, seats } = table;
  const last = own.notices.at(-1) ?? others.notices.at(-1);
  useLastWord(table, last);

  const sender: ExpressionSender =
    anchor && !anchor.isBot
      ? senderOf(anchor)
      : { publicId: null, name: t("match.social.localSender") };
  const notices = [...own.notices, ...others.notices].sort((a, b) => a.at! - b.at!);
  return (
    <TableTalk
      table={table}
      notices={notices}
      disabled={disabled || seats.every(({ isBot }) => isBot)}
      hint={hint}
      onSend={(expression) => {
        const sent = own.send(expression, sender);
        if (sent) onSent?.(expression);
        return sent;
      }}
      onDismiss={(noticeId) => {
        own.dismiss(noticeId);
        others.dismiss(noticeId);
      }}
    />
  );
}

function senderOf({ playerId, name, avatar, avatarUrl, appearance }: SeatHolder): ExpressionSender {
  return { publicId: null, playerId, name, avatar, avatarUrl, appearance };
}

/** Passes messages sent after the end to the result, which keeps the last one visible. */
function useLastWord(table: TalkTable, notice: ExpressionNotice | undefined): void {
  const { t } = useTranslation();
  const passOn = useEffectEvent((said: ExpressionNotice) => {
    const seat = table.seats.find(({ playerId }) => playerId === said.from.playerId);
    table.onLastWord({
      name: seat?.name ?? said.from.name,
      emoji: tableReaction(said)?.emoji,
      text: expressionText(said, t),
    });
  });
  const isOver = table.outcome !== null;
  useEffect(() => {
    if (isOver && notice) passOn(notice);
  }, [isOver, notice]);
}
