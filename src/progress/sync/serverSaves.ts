import { fields, integer, isText, listOf } from "@/core/checks";
import { fieldsOf } from "@/core/reading";
import type { ApiRequestOptions, ApiResult } from "@/core/requests/request";

const PATH = "/me/game-progress";

/** Browsers limit the size of `keepalive` requests. */
const MAX_KEPT_ALIVE = 32_000;

type Request = (path: string, options?: ApiRequestOptions) => Promise<ApiResult>;

/** One slot as stored in the account. */
export interface ServerSave {
  slot: string;
  /** Increases across all saves of the account. */
  revision: number;
  save: string;
}

interface SavesPage {
  /** The account's public id. */
  owner: string;
  saves: ServerSave[];
  more: boolean;
}

/**
 * The response to an upload. `conflict` is the server's save, if it has a newer one than this
 * device knows.
 */
export type PushAnswer =
  { stored: true; revision: number } | { stored: false; conflict: string; revision: number };

/** A request failed, or its response was invalid. */
export class SyncFailure extends Error {
  constructor(
    message: string,
    /** Seconds to wait before the next request. */
    readonly retryAfter = 0,
  ) {
    super(message);
  }
}

/** Returns the account's saves that are newer than this revision, oldest first. */
export async function pullSaves(request: Request, after: number): Promise<SavesPage> {
  const answer = await request(`${PATH}?after=${after}`);
  if (!answer.ok || !isPage(answer.data)) {
    throw new SyncFailure("Progress read failed", answer.retryAfter);
  }
  const { owner, saves } = answer.data;
  return { owner, saves, more: fieldsOf(answer.data).more === true };
}

/** `base` is the server's revision that the save is based on. */
export async function pushSave(
  request: Request,
  { slot, base, save }: { slot: string; base: number; save: string },
  leaving: boolean,
): Promise<PushAnswer> {
  const answer = await request(PATH, {
    method: "PUT",
    body: { slot, base, save },
    keepalive: leaving && save.length < MAX_KEPT_ALIVE,
  });
  const { revision, conflict } = fieldsOf(answer.data);
  if (integer(base + 1)(revision)) {
    if (answer.ok) return { stored: true, revision };
    if (answer.status === 409 && isText(conflict)) {
      return { stored: false, conflict, revision };
    }
  }
  throw new SyncFailure("Progress write failed", answer.retryAfter);
}

const isSave = fields({ slot: isText, revision: integer(1), save: isText });
const isPage = fields({ owner: isText, saves: listOf(isSave) });
