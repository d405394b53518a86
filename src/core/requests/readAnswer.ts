import type { Reader } from "@/core/reading";
import type { ApiResult } from "./request";

/** What was asked for, read by its table. A refusal stays as it came, and so does an empty answer. */
export async function readAnswer<Of>(
  asked: Promise<ApiResult>,
  read: Reader<Of | null>,
): Promise<ApiResult<Of>> {
  const answer = await asked;
  if (!answer.ok) return answer;
  return { ...answer, data: answer.data === null ? null : read(answer.data) };
}
