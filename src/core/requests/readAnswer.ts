import type { Reader } from "@/core/reading";
import type { ApiResult } from "./request";

/**
 * Validates the data of a successful response. Failed and empty responses are returned unchanged.
 */
export async function readAnswer<Of>(
  request: Promise<ApiResult>,
  read: Reader<Of | null>,
): Promise<ApiResult<Of>> {
  const answer = await request;
  if (!answer.ok) return answer;
  return { ...answer, data: answer.data === null ? null : read(answer.data) };
}
