import { isFile, isRevision, matchesRevision, type World } from "./site";

/** Downloads in flight: few at a time, and each file once, whoever asks for it. */
export interface Transfers {
  /** A file or page of this site. Fails without a network, and when it takes too long. */
  download(address: string): Promise<Response>;
  /** A file whose name outlives its content, as the build with this revision of it has it. */
  downloadStable(path: string, revision: string | undefined): Promise<Response>;
}

const AT_ONCE = 4;
const LIMIT_MS = 60_000;
/** What stands here never changes. */
const HASHED = /^\/(assets|v)\//;

export function createTransfers(world: World): Transfers {
  const running = new Map<string, Promise<Response>>();
  const queue: (() => void)[] = [];
  let free = AT_ONCE;
  /** Whether the host knows addresses that name a file's revision. */
  let knowsRevisions: boolean | null = null;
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
    const page = response.status === 200 && !isFile(response);
    knowsRevisions = !page;
    return isFile(response) && (await matchesRevision(response, revision)) ? response : null;
  }

  return {
    download,
    async downloadStable(path, revision) {
      if (isRevision(revision)) {
        if (knowsRevisions === null) await probe?.catch(() => {});
        if (knowsRevisions !== false) {
          const attempt = atRevision(path, revision);
          if (knowsRevisions === null && !probe) {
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
    whole(await world.fetch(address, { cache, signal: abort.signal }));
  try {
    const response = await ask(hashed ? "default" : "no-cache");
    // The browser may have kept a page that a host once sent in the file's place.
    return hashed && !isFile(response) ? await ask("no-cache") : response;
  } finally {
    clearTimeout(timer);
  }
}

/** Reads the body to its end. The copy can also answer a navigation that was redirected. */
async function whole(response: Response): Promise<Response> {
  const body = await response.arrayBuffer();
  const headers = new Headers(response.headers);
  // The body is no longer compressed.
  headers.delete("content-encoding");
  headers.delete("content-length");
  const { status, statusText } = response;
  return new Response(body.byteLength > 0 ? body : null, { status, statusText, headers });
}
