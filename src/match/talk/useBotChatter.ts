/*
 * Turns the lines a chatter picks for the bots into notices that appear after a delay. Each event
 * callback asks the chatter for a line, which may be null, and hands it to `showLater`, whose
 * timer appends the notice to the state. `pending` holds the stop functions of timers that haven't
 * fired yet, so a new game, an unmount or a hidden page can cancel them along with the visible
 * notices.
 */
import { useEffect, useRef, useState } from "react";
import { systemClock } from "@/core/clock";
import type { BotPlayed } from "@/device/botSeats";
import { useTranslation } from "@/i18n/useTranslation";
import type { PlayerId } from "@/runtime/rules/state";
import { type ChatterLine, createBotChatter, type EndMood, REPLY } from "./botChatter";
import { appendNotice, type ExpressionNotice, type TableExpression } from "./expressions";
import { useWhenHidden } from "./useWhenHidden";

const REPLY_MS = 800;
/**
 * Added at random to `REPLY_MS`, so a reply waits 800 to 1299 ms.
 */
const REPLY_SPREAD_MS = 500;

/** Messages of the bots on this device. None unless `enabled`. */
export function useBotChatter(
  enabled: boolean,
  nameFor: (seat: PlayerId) => string,
  resetKey: unknown,
) {
  const { t } = useTranslation();
  const [chatter] = useState(() => createBotChatter());
  const [notices, setNotices] = useState<readonly ExpressionNotice[]>([]);
  const [pending] = useState(() => new Set<() => void>());
  // Not reset for another game, so ids stay unique for as long as the component is mounted.
  const count = useRef(0);

  function cancelPending(): void {
    for (const stop of pending) stop();
    pending.clear();
  }
  function clearMessages(): void {
    cancelPending();
    setNotices([]);
  }

  function showLater(line: ChatterLine | null, delayMs: number): void {
    if (!line) return;
    const { playerId, key, mood } = line;
    const stop = systemClock.after(Math.max(0, delayMs), () => {
      // A timer that has fired leaves the set, so `cancelPending` only stops those still waiting.
      pending.delete(stop);
      count.current += 1;
      const id = `bot-${count.current}`;
      const from = { publicId: null, playerId, name: nameFor(playerId) };
      const aside = mood !== REPLY;
      const notice = { id, at: systemClock.now(), kind: "bot", body: t(key), from, aside };
      setNotices((held) => appendNotice(held, notice));
    });
    pending.add(stop);
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: another game starts without messages.
  useEffect(() => {
    chatter.reset();
    return clearMessages;
  }, [enabled, resetKey]);
  useWhenHidden(clearMessages);

  return {
    notices,
    onPlayed(played: BotPlayed, delayMs: number): void {
      if (enabled) showLater(chatter.onDecision(played), delayMs);
    },
    onEnded(bot: PlayerId, mood: EndMood, delayMs: number): void {
      if (!enabled) return;
      // Runs even if the chatter has no closing line: remarks about moves must not turn up after
      // the end.
      cancelPending();
      showLater(chatter.onEnded(bot, mood), delayMs);
    },
    onReceived(bot: PlayerId, said: TableExpression): void {
      if (!enabled || document.hidden) return;
      const reply = chatter.onReceived(bot, said);
      // Returning before `cancelPending` keeps the lines already waiting when the bot has no
      // reply.
      if (!reply) return;
      cancelPending();
      showLater(reply, REPLY_MS + Math.floor(Math.random() * REPLY_SPREAD_MS));
    },
    dismiss: (noticeId: string) => setNotices((held) => held.filter(({ id }) => id !== noticeId)),
  };
}
