import { tehranDay } from "@/core/format";
import type { ChatMessage } from "../chat/chatMessages";

/** How a message is displayed, depending on the ones before and after it. */
export interface ThreadRow {
  mine: boolean;
  /** The first message of a day. */
  opensDay: boolean;
  /** The previous message is recent and has the same author. */
  continues: boolean;
  /** The next message follows soon and has the same author. */
  goesOn: boolean;
}

const RUN_S = 300;

/** Returns one row per message, oldest first. */
export function threadRows(lines: readonly ChatMessage[], partnerId: string | null): ThreadRow[] {
  const isMine = ({ user }: ChatMessage) =>
    partnerId !== null && user.publicId !== null && user.publicId !== partnerId;
  const continues = (line: ChatMessage, before: ChatMessage | undefined) =>
    before !== undefined &&
    before.user.publicId === line.user.publicId &&
    line.at - before.at <= RUN_S &&
    dayOf(line) === dayOf(before);
  return lines.map((line, index) => {
    const [before, after] = [lines[index - 1], lines[index + 1]];
    return {
      mine: isMine(line),
      opensDay: before === undefined || dayOf(before) !== dayOf(line),
      continues: continues(line, before),
      goesOn: after !== undefined && continues(after, line),
    };
  });
}

/** Cached, because calendar calculations are slow. */
const days = new WeakMap<ChatMessage, number>();

function dayOf(line: ChatMessage): number {
  const day = days.get(line) ?? tehranDay(line.at * 1000);
  days.set(line, day);
  return day;
}
