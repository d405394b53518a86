import { type Clock, systemClock } from "@/core/clock";
import { newHexKey } from "@/core/hexKey";
import { isRetryable } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { isLost } from "@/core/requests/writeRecovery";
import { safeText } from "@/core/safeTexts";
import type { ChatMessage } from "./chatMessages";

/** Used to find out whether a message has arrived. */
export interface ReceivingRoom {
  /** Loads the newest messages. Returns the HTTP status. */
  read(): Promise<number>;
  lines(): readonly ChatMessage[];
  isMine(line: ChatMessage): boolean;
}

const WAITS_MS = [1000, 2000, 4000];
const LAST_WAIT_MS = 8000;

/**
 * Sends a message without duplicates: if the answer is lost, it waits until the room's messages
 * show whether the message has arrived.
 */
export async function sendOnce<Line extends ChatMessage>(
  { kind, body }: Pick<ChatMessage, "kind" | "body">,
  /**
   * Browsers can repeat a request whose connection closed. The key lets the server recognise it.
   */
  post: (key: string) => Promise<ApiResult<Line>>,
  { read, lines, isMine }: ReceivingRoom,
  clock: Clock = systemClock,
): Promise<ApiResult<Line>> {
  const newest = lines().at(-1)?.seq ?? 0;
  const answer = await post(newHexKey());
  if (!isLost(answer)) return answer;

  // The server's copy comes back without control characters.
  const text = safeText(body);
  const arrived = () =>
    lines().find(
      (line) => line.seq > newest && line.kind === kind && line.body === text && isMine(line),
    );
  for (let tries = 0; !arrived(); tries += 1) {
    if (!isRetryable(await read())) break;
    await new Promise<void>((done) => clock.after(WAITS_MS[tries] ?? LAST_WAIT_MS, done));
  }
  const line = arrived();
  return line ? { ok: true, status: 200, data: line as Line } : answer;
}
