import { forgetChangedBy } from "./readCache";
import { isRetryable, readWithRetries } from "./readRecovery";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "./request";

/**
 * Returns what the response to a write must have contained, or true if that doesn't matter. A falsy
 * value means that the server hasn't processed the write.
 */
type Recall<Read, Data = unknown> = (now: Read) => Data | false;

/**
 * Sends a write. If its response gets lost, `read` loads the changed data, and `recall` tells from
 * it whether the write has been processed.
 *
 *     sendAndVerify(path, { method: "DELETE" }, readMembers, (members) => !members.includes(id))
 */
export async function sendAndVerify<Read>(
  path: string,
  options: ApiRequestOptions,
  read: () => Promise<ApiResult<Read>>,
  recall: Recall<Read>,
): Promise<ApiResult> {
  const result = await apiRequest(path, options);
  if (!isLost(result)) return result;
  forgetChangedBy(path);
  return verifyWrite(result, read, recall);
}

/** Returns the result of a failed write, or a successful one if it turns out to be processed. */
export async function verifyWrite<Read, Data>(
  failed: ApiResult<Data>,
  read: () => Promise<ApiResult<Read>>,
  recall: Recall<Read, Data>,
): Promise<ApiResult<Data>> {
  if (failed.unsent) return failed;
  const now = await readWithRetries(async () => {
    const { ok, data } = await read();
    return ok ? data : null;
  });
  const data = now !== null && recall(now);
  return data ? { ok: true, status: 200, data } : failed;
}

/** True if the server may have processed a write in spite of this result. */
export function isLost({ status, unsent }: ApiResult): boolean {
  return !unsent && isRetryable(status) && status !== TOO_MANY;
}

const TOO_MANY = 429;
