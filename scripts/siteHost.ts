import { createHash } from "node:crypto";
import { existsSync, readFileSync, statSync } from "node:fs";
import { readFile } from "node:fs/promises";
import type { IncomingMessage, ServerResponse } from "node:http";
import { extname, join, resolve } from "node:path";
import type { Plugin } from "vite";
import { HOST_HEADERS } from "./pagePolicy.ts";

const TYPES: Record<string, string> = {
  ".css": "text/css; charset=utf-8",
  ".html": "text/html; charset=utf-8",
  ".ico": "image/x-icon",
  ".js": "text/javascript; charset=utf-8",
  ".json": "application/json; charset=utf-8",
  ".mp3": "audio/mpeg",
  ".png": "image/png",
  ".jpg": "image/jpeg",
  ".svg": "image/svg+xml; charset=utf-8",
  ".txt": "text/plain; charset=utf-8",
  ".wav": "audio/wav",
  ".webmanifest": "application/manifest+json; charset=utf-8",
  ".webp": "image/webp",
  ".woff2": "font/woff2",
  ".xml": "application/xml; charset=utf-8",
};

/** Pages whose file has another name than their address. */
export const PUBLIC_PAGES: Record<string, string> = {
  "/": "public-landing.html",
  "/terms": "public-terms.html",
  "/privacy": "public-privacy.html",
  "/contact": "public-contact.html",
  "/help/account-access": "public-accountHelp.html",
};

/** Paths that other servers answer in production. Here they return placeholders. */
const OTHER_SERVERS = [
  { path: /^\/blog\/guides\.json$/, type: ".json", placeholder: '{"fa":[]}' },
  { path: /^\/blog(\/[^.]*)?$/, type: ".html", placeholder: placeholderPage("وبلاگ") },
  { path: /^\/storage\/downloads\//, type: ".html", placeholder: placeholderPage("بسته اندروید") },
];

function placeholderPage(name: string): string {
  return `<!doctype html><html lang="fa" dir="rtl"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${name}</title>
<p>${name} روی سرور دیگری است. <a href="/">بازگشت</a></p></html>`;
}

/**
 * Answers like the production host of the built files in `folder`, without the platform's server.
 */
export async function answerAsHost(
  folder: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const path = pathOf(request.url);
  for (const [name, value] of Object.entries(HOST_HEADERS)) response.setHeader(name, value);
  response.setHeader("Cache-Control", "no-cache");
  const elsewhere = path !== null && OTHER_SERVERS.find((other) => other.path.test(path));
  if (elsewhere) {
    response.setHeader("Content-Type", TYPES[elsewhere.type]!);
    return void response.end(elsewhere.placeholder);
  }
  const file = path === null ? null : fileFor(folder, path);
  if (!file) return void response.writeHead(404).end();

  response.setHeader("Content-Type", TYPES[extname(file)] ?? "application/octet-stream");
  const takesBrotli = /\bbr\b/.test(String(request.headers["accept-encoding"] ?? ""));
  const compressed = takesBrotli && existsSync(`${file}.br`);
  if (compressed) {
    response.setHeader("Content-Encoding", "br");
    response.setHeader("Vary", "Accept-Encoding");
  }
  response.end(await readFile(compressed ? `${file}.br` : file));
}

/** `/v/<digest>/<path>` returns the file only while its content has this digest. */
const REVISED = /^\/v\/([0-9a-f]{16})(\/.+)$/;

/** Makes `npm run preview` answer like the production host. */
export function siteHost(): Plugin {
  return {
    name: "site-host",
    configurePreviewServer({ middlewares, config }) {
      const folder = resolve(config.root, config.build.outDir);
      middlewares.use((request, response, next) => {
        answerAsHost(folder, request, response).catch(next);
      });
    },
  };
}

function pathOf(address = "/"): string | null {
  try {
    return decodeURIComponent(new URL(address, "http://host").pathname);
  } catch {
    return null;
  }
}

/**
 * A path with an extension must exist, otherwise the result is null. Every other path is a screen
 * of the application.
 */
export function fileFor(folder: string, path: string): string | null {
  const [, revision, stable = path] = REVISED.exec(path) ?? [];
  const file = join(folder, join("/", stable));
  if (isFile(file)) return !revision || digestOf(file).startsWith(revision) ? file : null;
  return extname(path) ? null : join(folder, PUBLIC_PAGES[path] ?? "index.html");
}

const digestOf = (file: string) => createHash("sha256").update(readFileSync(file)).digest("hex");
const isFile = (path: string) => existsSync(path) && statSync(path).isFile();
