/*
 * Plays the installed Android application as Vite middleware. `createShell` keeps one phone per
 * cookie id; `answer` handles addresses under `/__shell/` itself or through `act`, and passes
 * other requests of a browser with a phone to `show`. `run` puts a bundle on trial,
 * `notifyAppReady` confirms it, and `rollBackUnlessReady` returns to the last confirmed one.
 * Phones live in memory, and their files in a temporary folder that is removed when the preview
 * server closes.
 */
import { createHash, randomUUID } from "node:crypto";
import { mkdirSync, mkdtempSync, rmSync } from "node:fs";
import { readFile } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import type { Connect, Plugin } from "vite";
import { answerAsHost } from "../../scripts/siteHost.ts";
import type { ShellBundle } from "../../src/core/native/nativeShell.ts";
import { copyRelease, unpackRelease } from "./releases.ts";

/**
 * Simulates the Android application, with one phone per browser. `/__shell/start` installs and
 * starts it, `/__shell/remove` removes it. With `vite preview` it downloads, checks and installs
 * update bundles, and rolls back one that doesn't report that it has started. With the development
 * server it shows what that serves. The first start sets version code and channel:
 * `/__shell/start?versionCode=15&channel=direct`.
 */
export function androidShell(): Plugin {
  return {
    name: "android-shell",
    configureServer: ({ middlewares, config }) => {
      // With `null` as the build, no application files are copied and `show` leaves the answer to
      // Vite.
      middlewares.use(createShell(config.root, null).answer);
    },
    configurePreviewServer: ({ middlewares, config, httpServer }) => {
      const shell = createShell(config.root, join(config.root, config.build.outDir));
      middlewares.use(shell.answer);
      httpServer.once("close", shell.remove);
    },
  };
}

/** An installed application. */
interface Phone {
  identity: { channel: string; versionCode: number };
  /** Each is in a folder named by its id. */
  bundles: Map<string, ShellBundle>;
  /**
   * A key of `bundles`, or `BUILT_IN`, which has no entry there. The same goes for `lastGood` and
   * `staged`.
   */
  running: string;
  /** The running bundle has reported that it started. */
  ready: boolean;
  /** The last bundle that started successfully; rollbacks return to it. */
  lastGood: string;
  /**
   * Waits for the next `/__shell/start`; `run` clears it.
   */
  staged: string | null;
  failed: ShellBundle | null;
}

const BUILT_IN = "builtin";
/**
 * The id becomes a folder name, so only word characters and hyphens are taken. The first group
 * keeps cookies whose names merely end in `android-shell` from matching.
 */
const COOKIE = /(?:^|; )android-shell=([\w-]+)/;

function createShell(root: string, build: string | null) {
  const phones = new Map<string, Phone>();
  let storage: string | null = null;
  // The temporary folder is made on first use and then shared by all phones.
  const folderOf = (phone: string, bundle: string) => {
    storage ??= mkdtempSync(join(tmpdir(), "tarnivo-shell-"));
    return join(storage, phone, bundle);
  };

  async function install(name: string, query: URLSearchParams, host: string): Promise<Phone> {
    const { version } = JSON.parse(await readFile(join(root, "package.json"), "utf8"));
    // Without a `versionCode` in the query, the major version counts: "15.2.0" is parsed to 15.
    // The built-in bundle starts as ready and last good, so a rollback always has a target.
    const phone: Phone = {
      identity: {
        channel: query.get("channel") ?? "direct",
        versionCode: Number(query.get("versionCode") ?? Number.parseInt(version, 10)),
      },
      bundles: new Map(),
      running: BUILT_IN,
      ready: true,
      lastGood: BUILT_IN,
      staged: null,
      failed: null,
    };
    if (build) {
      // Asks this same server for its public key, which is then written into the copied build.
      const desk = await fetch(`http://${host}/__platform/android-update`);
      const { publicKey } = (await desk.json()) as { publicKey: string };
      await copyRelease(build, folderOf(name, BUILT_IN), { publicKey });
    }
    // Comes after the copy, so a failed installation leaves no phone without files.
    phones.set(name, phone);
    return phone;
  }

  /** Handles a call from the page. */
  async function act(
    name: string,
    phone: Phone,
    call: string,
    input: { id: string; url: string; version: string; checksum: string },
  ): Promise<unknown> {
    const { bundles, identity } = phone;
    switch (call) {
      case "getIdentity":
        return identity;
      case "current": {
        // The built-in bundle isn't in `bundles`, so the fallback applies to it.
        const version = bundles.get(phone.running)?.version ?? "";
        return { bundle: { id: phone.running, version }, native: `${identity.versionCode}.0.0` };
      }
      case "download": {
        const answer = await fetch(input.url);
        if (!answer.ok) throw new Error(`The download was answered with ${answer.status}`);
        const file = Buffer.from(await answer.arrayBuffer());
        const checksum = createHash("sha256").update(file).digest("hex");
        const bundle = { id: randomUUID(), version: input.version, checksum, status: "error" };
        // A wrong checksum is answered with status `error` instead of an exception. Nothing is
        // unpacked or registered, so this id can't be set or staged.
        if (checksum !== input.checksum) return bundle;
        const folder = folderOf(name, bundle.id);
        mkdirSync(folder, { recursive: true });
        await unpackRelease(file, folder);
        bundle.status = "success";
        // Registered only after unpacking, so that `known` refuses a bundle whose files are
        // incomplete.
        bundles.set(bundle.id, bundle);
        return bundle;
      }
      case "set":
        run(phone, input.id);
        return {};
      case "stage":
        phone.staged = known(phone, input.id);
        return {};
      case "getPending":
        // With nothing staged, `version` is undefined and JSON leaves it out.
        return { version: bundles.get(phone.staged ?? "")?.version };
      case "notifyAppReady":
        phone.ready = true;
        phone.lastGood = phone.running;
        return {};
      case "getFailedUpdate":
        return phone.failed && { bundle: phone.failed };
      case "rollBackUnlessReady":
        return rollBackUnlessReady(phone);
      default:
        throw new Error(`The shell has no ${call}`);
    }
  }

  async function answer(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    // `request.url` has no host, so a base is needed for parsing; its host is never used.
    const { pathname, searchParams } = new URL(request.url ?? "/", "http://shell");
    const name = COOKIE.exec(request.headers.cookie ?? "")?.[1];
    const held = phones.get(name ?? "");
    const call = /^\/__shell\/([\w.]+)$/.exec(pathname)?.[1];
    switch (call) {
      case undefined:
        return held ? show(name!, held, request, response) : false;
      case "start": {
        const id = name ?? randomUUID();
        // A phone that exists is kept, and the query is ignored.
        const phone = held ?? (await install(id, searchParams, request.headers.host!));
        // Must come before the staged bundle runs. `run` marks that bundle as not ready, so in the
        // reverse order it would be rolled back at once.
        rollBackUnlessReady(phone);
        if (phone.staged) run(phone, phone.staged);
        response.setHeader("Set-Cookie", `android-shell=${id}; Path=/; HttpOnly`);
        page(response, START_PAGE);
        return true;
      }
      case "remove":
        phones.delete(name ?? "");
        response.setHeader("Set-Cookie", "android-shell=; Path=/; Max-Age=0");
        response.writeHead(302, { Location: "/" }).end();
        return true;
      case "closed":
        page(response, CLOSED_PAGE);
        return true;
      case "page.js":
        response.setHeader("Content-Type", "text/javascript");
        response.end(await readFile(join(root, "devserver/android/page.js")));
        return true;
    }
    if (!held) return false;
    // An empty body would make `JSON.parse` throw, so it counts as an empty object.
    const input = JSON.parse((await text(request)) || "{}");
    // Errors become values here, so that the page gets status 500 with a message, which `call` in
    // `page.js` throws again.
    const given = await act(name!, held, call, input).catch((error: Error) => error);
    response.writeHead(given instanceof Error ? 500 : 200, { "Content-Type": "application/json" });
    response.end(JSON.stringify(given instanceof Error ? { message: given.message } : given));
    return true;
  }

  /** Serves the files of the running bundle, and adds the simulated shell to its pages. */
  async function show(
    name: string,
    phone: Phone,
    request: IncomingMessage,
    response: ServerResponse,
  ): Promise<boolean> {
    if (request.headers.accept?.includes("text/html")) {
      // The page must be sent completely and uncompressed, so that the script can be inserted.
      delete request.headers["accept-encoding"];
      // Otherwise the answer could be a 304 without a body, leaving no page to insert the script
      // into.
      delete request.headers["if-none-match"];
      const end = response.end.bind(response) as (content: unknown) => ServerResponse;
      const script = '<script src="/__shell/page.js"></script>';
      // The script goes first in the head, so that `qebShell` exists before the page's own scripts
      // run. The content may be a buffer, hence `String`.
      response.end = ((content: unknown) =>
        end(String(content).replace("<head>", `<head>${script}`))) as typeof response.end;
    }
    // Vite answers next, through the replaced `end` if this is a page.
    if (!build) return false;
    await answerAsHost(folderOf(name, phone.running), request, response);
    return true;
  }

  return {
    answer: ((request, response, next) => {
      // `next` runs without an argument if nobody answered, and with the error if the promise was
      // rejected.
      answer(request, response).then((answered) => answered || next(), next);
    }) satisfies Connect.NextHandleFunction,
    remove: () => storage && rmSync(storage, { recursive: true, force: true }),
  };
}

function known({ bundles }: Phone, id: string): string {
  if (id !== BUILT_IN && !bundles.has(id)) throw new Error("The shell has no such bundle");
  return id;
}

function run(phone: Phone, id: string): void {
  // `known` throws for an unknown id before anything changes. `lastGood` stays as it is until the
  // new bundle reports.
  phone.running = known(phone, id);
  phone.ready = false;
  phone.staged = null;
}

function rollBackUnlessReady(phone: Phone): boolean {
  if (phone.ready) return false;
  // Read before `running` changes. If B is silent after A was confirmed, `failed` becomes B and
  // `running` A; for the built-in bundle `failed` is `null`.
  phone.failed = phone.bundles.get(phone.running) ?? null;
  phone.running = phone.lastGood;
  // The target has started before, so it needn't report again.
  phone.ready = true;
  return true;
}

function page(response: ServerResponse, body: string): void {
  response.writeHead(200, { "Content-Type": "text/html; charset=utf-8" });
  response.end(`<!doctype html><meta name="viewport" content="width=device-width">${body}`);
}

/**
 * The Android application has no service worker. One that this browser has for the site would
 * answer its requests.
 */
const START_PAGE = `<script>
  (navigator.serviceWorker?.getRegistrations() ?? Promise.resolve([]))
    .then((all) => Promise.all(all.map((worker) => worker.unregister())))
    .finally(() => location.replace("/"));
</script>`;

/**
 * The link leads through `/__shell/start`, so opening the application again also applies a staged
 * bundle.
 */
const CLOSED_PAGE = '<p><a href="/__shell/start">Start the application</a></p>';
