import { isFile, isRevision, matchesRevision, type World } from "./site";

/** Limits the number of parallel downloads, and shares running ones. */
export interface Transfers {
  /** Downloads a file or page of this site. Rejects if there is no network, or after a timeout. */
  download(address: string): Promise<Response>;
  /**
   * Downloads a file whose name stays the same when its content changes. `revision` is the digest
   * of the content that is wanted.
   */
  downloadStable(path: string, revision: string | undefined): Promise<Response>;
}

const AT_ONCE = 4;
const LIMIT_MS = 60_000;
/** Files in these folders never change. */
const HASHED = /^\/(assets|v)\//;

export function createTransfers(world: World): Transfers {
  const running = new Map<string, Promise<Response>>();
  const queue: (() => void)[] = [];
  let free = AT_ONCE;
  /**
   * Whether the host supports addresses with a revision (`/v/…`). Null until the first one was
   * tried.
   */
  let supportsRevisions: boolean | null = null;
  let probe: Promise<unknown> | null = null;

  async function download(address: string): Promise<Response> {
    const { href, pathname } = new URL(address, world.origin);
    let transfer = running.get(href);
    if (!transfer) {
      transfer = inTurn(() => fetchWhole(world, href, HASHED.test(pathname)));
      running.set(href, transfer);
      const forget = () => running.delete(href);
      transfer.then(forget, forget);
    }
    return (await transfer).clone();
  }

  async function inTurn<Result>(work: () => Promise<Result>): Promise<Result> {
    if (free > 0) free -= 1;
    else await new Promise<void>((next) => queue.push(next));
    try {
      return await work();
    } finally {
      const next = queue.shift();
      if (next) next();
      else free += 1;
    }
  }

  async function atRevision(path: string, revision: string): Promise<Response | null> {
    const response = await download(`/v/${revision.slice(0, 16)}${path}`);
    const isPage = response.status === 200 && !isFile(response);
    supportsRevisions = !isPage;
    return isFile(response) && (await matchesRevision(response, revision)) ? response : null;
  }

  return {
    download,
    async downloadStable(path, revision) {
      if (isRevision(revision)) {
        if (supportsRevisions === null) await probe?.catch(() => {});
        if (supportsRevisions !== false) {
          const attempt = atRevision(path, revision);
          if (supportsRevisions === null && !probe) {
            probe = attempt;
            const settled = () => {
              probe = null;
            };
            attempt.then(settled, settled);
          }
          const response = await attempt;
          if (response) return response;
        }
      }
      return download(path);
    },
  };
}

async function fetchWhole(world: World, address: string, hashed: boolean): Promise<Response> {
  const abort = new AbortController();
  const timer = setTimeout(() => abort.abort(), LIMIT_MS);
  const ask = async (cache: RequestCache) =>
    readFully(await world.fetch(address, { cache, signal: abort.signal }));
  try {
    const response = await ask(hashed ? "default" : "no-cache");
    // The HTTP cache may contain a page that the host once sent instead of the file.
    return hashed && !isFile(response) ? await ask("no-cache") : response;
  } finally {
    clearTimeout(timer);
  }
}

/**
 * Reads the whole body. The new response can also be used for navigations, unlike a redirected one.
 */
async function readFully(response: Response): Promise<Response> {
  const body = await response.arrayBuffer();
  const headers = new Headers(response.headers);
  // The body is already decompressed.
  headers.delete("content-encoding");
  headers.delete("content-length");
  const { status, statusText } = response;
  return new Response(body.byteLength > 0 ? body : null, { status, statusText, headers });
}
