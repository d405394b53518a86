import { tehranDay } from "@/core/format";
import type { ChatMessage } from "../chat/chatMessages";

/** How a line stands among its neighbours. */
export interface ThreadRow {
  mine: boolean;
  /** It is the first of its calendar day. */
  opensDay: boolean;
  /** The same author goes on, soon after the line before. */
  continues: boolean;
  /** The same author goes on, soon after this line. */
  goesOn: boolean;
}

const RUN_S = 300;

/** One row for each line, oldest first. */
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

/** Reading a calendar takes long, and a line keeps its day. */
const days = new WeakMap<ChatMessage, number>();

function dayOf(line: ChatMessage): number {
  const day = days.get(line) ?? tehranDay(line.at * 1000);
  days.set(line, day);
  return day;
}
