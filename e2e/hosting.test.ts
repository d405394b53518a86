/*
 * Starts nginx with the project's own configuration and checks it against the app and against the
 * server that the other tests use. The configuration is adapted to this machine and written to a
 * temporary folder, where nginx also keeps its access log. One test reads that log to find out
 * what the app has requested. Where nginx isn't installed, the setup ends early and both tests are
 * skipped.
 */
import { type ChildProcess, spawn } from "node:child_process";
import { createHash } from "node:crypto";
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:net";
import { tmpdir } from "node:os";
import { join, resolve } from "node:path";
import { afterAll, beforeAll, expect, inject, it, vi } from "vitest";
import { BROTLI_MODULE, findNginx } from "../scripts/nginx.mjs";
import { HOME, launchBrowser, openPhone } from "./browser";

launchBrowser();

const nginx = findNginx();
/**
 * A minimal nginx configuration that includes the project's. Paths are relative to the server's
 * folder.
 */
const MAIN = `
  load_module ${BROTLI_MODULE};
  daemon off; master_process off; pid pid; error_log errors;
  events {}
  http {
    include /etc/nginx/mime.types;
    access_log log;
    client_body_temp_path body; proxy_temp_path proxy; fastcgi_temp_path fastcgi; uwsgi_temp_path uwsgi; scgi_temp_path scgi;
    include site.conf;
  }`;
const folder = mkdtempSync(join(tmpdir(), "nginx-"));
let server: ChildProcess;
let url: string;

beforeAll(async () => {
  if (!nginx) return;
  const port = await freePort();
  url = `http://127.0.0.1:${port}`;
  writeFileSync(join(folder, "site.conf"), siteOn(port));
  writeFileSync(join(folder, "nginx.conf"), MAIN);
  server = spawn(nginx, ["-p", folder, "-c", "nginx.conf"], { stdio: "inherit" });
  // Repeats the request until nginx accepts connections, for at most 20 seconds.
  await vi.waitFor(() => fetch(url), 20_000);
});

afterAll(() => {
  // There is no server if nginx wasn't found, but the folder exists in any case.
  server?.kill();
  rmSync(folder, { recursive: true });
});

/** The project's configuration with local addresses and without TLS. */
function siteOn(port: number): string {
  // Drops the block for port 80, which must not contain inner braces, because the pattern ends at
  // the first closing one. The pattern for certificates is global, as it has to remove the line of
  // the key too.
  const changes: [RegExp, string][] = [
    [/server \{\n {2}listen 80;[^}]*\}/, ""],
    [/listen 443 ssl http2;/, `listen 127.0.0.1:${port};`],
    [/ssl_certificate.*\n/g, "\n"],
    [/root \S+;/, `root ${resolve("dist")};`],
    [/server 127\.0\.0\.1:8000;/, `server ${new URL(inject("builtUrl")).host};`],
  ];
  return changes.reduce(
    (text, [place, here]) => {
      // If the configuration changes so that a pattern no longer fits, this fails instead of
      // starting nginx with a setting meant for the real host.
      expect(text).toMatch(place);
      return text.replace(place, here);
    },
    readFileSync("hosting/nginx.conf", "utf8"),
  );
}

async function freePort(): Promise<number> {
  const probe = createServer();
  // Port 0 lets the system choose a free port. The probe has to be closed before nginx can take
  // it.
  await new Promise<void>((ready) => probe.listen(0, "127.0.0.1", ready));
  const { port } = probe.address() as { port: number };
  await new Promise((closed) => probe.close(closed));
  return port;
}

/**
 * Reads the log afresh at each call. A line with "GET /terms HTTP/1.1" 200 gives the method GET,
 * the path /terms and the status 200; lines without a request, like the empty last one, are
 * dropped.
 */
const requests = () =>
  readFileSync(join(folder, "log"), "utf8")
    .split("\n")
    .map((line) => /"(\S+) (\S+) [^"]*" (\d+)/.exec(line))
    .filter((found) => found !== null)
    .map(([, method, path, status]) => ({ method, path: path!, status: Number(status) }));

it.skipIf(!nginx)(
  "every requested file exists, from the landing page to all downloaded games",
  async () => {
    const page = await openPhone(url);
    await page.goto(url + HOME);
    let before = 0;
    const isDone = () => {
      const now = requests().length;
      // Done when two polls in a row find the same number. With 800, 1450 and 1450 requests, the
      // third poll succeeds. The minimum of 1000 keeps an early pause from passing as the end.
      const isQuiet = now === before && now > 1000;
      before = now;
      return isQuiet;
    };
    await expect.poll(isDone, { interval: 2000 }).toBe(true);
    expect(requests().filter(({ status }) => status >= 400)).toEqual([]);
  },
);

it.skipIf(!nginx)("answers like the server that all other journeys use", async () => {
  const script = readdirSync("dist/assets").find((name) => name.endsWith(".js"));
  const sound = "/game-assets/snake/sfx-end.wav";
  const digest = createHash("sha256")
    .update(readFileSync(`dist${sound}`))
    .digest("hex");
  const paths = [
    "/",
    "/terms",
    "/help/account-access",
    "/g/chess?tab=ranking",
    `/assets/${script}`,
    `/v/${digest.slice(0, 16)}${sound}`,
  ];
  paths.push("/assets/gone.js", "/v/0123456789abcdef/gone.webp", "/sw.js", "/blog/guides.json");
  const answersOf = (origin: string) =>
    Promise.all(
      paths.map(async (path) => {
        const answer = await fetch(origin + path);
        // Bodies are compared for successful answers only; for errors the status is enough.
        return [path, answer.status, answer.ok && (await answer.text())];
      }),
    );
  expect(await answersOf(url)).toEqual(await answersOf(inject("builtUrl")));

  const headerOf = (name: string) => async (path: string) =>
    (await fetch(url + path)).headers.get(name);
  // Covers the paths from /g/chess to /sw.js, in this order. The two missing files must not get
  // the lasting cache header of the files that exist.
  expect(await Promise.all(paths.slice(3, 9).map(headerOf("cache-control")))).toEqual([
    "no-cache",
    "public, max-age=31536000, immutable",
    "public, max-age=31536000, immutable",
    null,
    null,
    "no-cache",
  ]);
  expect(await headerOf("content-type")(sound)).toBe("audio/wav");
  const guarded = ["/g/chess", "/blog/guides.json", "/storage/avatars/gone.png"];
  expect(await Promise.all(guarded.map(headerOf("content-security-policy")))).toEqual([
    "frame-ancestors 'none'",
    "script-src 'self'; frame-ancestors 'none'",
    "sandbox; default-src 'none'; frame-ancestors 'none'",
  ]);
});
