import { type Clock, systemClock } from "@/core/clock";
import { isBrowserOffline } from "@/core/connection/connectivityContext";
import { newHexKey } from "@/core/hexKey";
import { isRetryable } from "@/core/requests/readRecovery";
import type { ApiResult } from "@/core/requests/request";
import { safeText } from "@/core/safeTexts";
import type { ChatMessage } from "./chatMessages";

/** The room that a line is for, as far as it tells whether the line has arrived. */
export interface ReceivingRoom {
  /** Reads its newest lines; answers the status of that. */
  read(): Promise<number>;
  lines(): readonly ChatMessage[];
  isMine(line: ChatMessage): boolean;
}

const WAITS_MS = [1000, 2000, 4000];
const LAST_WAIT_MS = 8000;

/**
 * Sends a line. Where the answer is lost, the line may have arrived all the same: then the room tells,
 * as soon as it can be read. Else its author would say it twice.
 */
export async function sendOnce<Line extends ChatMessage>(
  { kind, body }: Pick<ChatMessage, "kind" | "body">,
  /** Browsers repeat a request whose connection closed: by its key the server knows the line again. */
  post: (key: string) => Promise<ApiResult<Line>>,
  { read, lines, isMine }: ReceivingRoom,
  clock: Clock = systemClock,
): Promise<ApiResult<Line>> {
  const newest = lines().at(-1)?.seq ?? 0;
  const hadNetwork = !isBrowserOffline();
  const answer = await post(newHexKey());
  const isLost = isRetryable(answer.status) && answer.status !== REFUSED_FOR_NOW;
  if (answer.ok || !isLost || !hadNetwork) return answer;

  // It comes back without what could disturb the texts around it.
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

const REFUSED_FOR_NOW = 429;
