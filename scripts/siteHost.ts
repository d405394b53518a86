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

/** The pages that have a file of their own, which their addresses don't name. */
export const PUBLIC_PAGES: Record<string, string> = {
  "/": "public-landing.html",
  "/terms": "public-terms.html",
  "/privacy": "public-privacy.html",
  "/contact": "public-contact.html",
  "/help/account-access": "public-accountHelp.html",
};

/** What other servers have behind the same address: only a sign of it is here. */
const ELSEWHERE = [
  { path: /^\/blog\/guides\.json$/, type: ".json", sign: '{"fa":[]}' },
  { path: /^\/blog(\/[^.]*)?$/, type: ".html", sign: signOf("وبلاگ") },
  { path: /^\/storage\/downloads\//, type: ".html", sign: signOf("بسته اندروید") },
];

function signOf(name: string): string {
  return `<!doctype html><html lang="fa" dir="rtl"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>${name}</title>
<p>${name} روی سرور دیگری است. <a href="/">بازگشت</a></p></html>`;
}

/** Answers as the product's host does with a built folder behind it; the platform's server is not its matter. */
export async function answerAsHost(
  folder: string,
  request: IncomingMessage,
  response: ServerResponse,
): Promise<void> {
  const path = pathOf(request.url);
  for (const [name, value] of Object.entries(HOST_HEADERS)) response.setHeader(name, value);
  response.setHeader("Cache-Control", "no-cache");
  const elsewhere = path !== null && ELSEWHERE.find((other) => other.path.test(path));
  if (elsewhere) {
    response.setHeader("Content-Type", TYPES[elsewhere.type]!);
    return void response.end(elsewhere.sign);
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

/** Asks for a file as it was when its content had this digest. */
const REVISED = /^\/v\/([0-9a-f]{16})(\/.+)$/;

/** Lets `npm run preview` answer like the product's host. */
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

/** A file that is asked for by name is there or not; every other address is a screen. */
export function fileFor(folder: string, path: string): string | null {
  const [, revision, stable = path] = REVISED.exec(path) ?? [];
  const file = join(folder, join("/", stable));
  if (isFile(file)) return !revision || digestOf(file).startsWith(revision) ? file : null;
  return extname(path) ? null : join(folder, PUBLIC_PAGES[path] ?? "index.html");
}

const digestOf = (file: string) => createHash("sha256").update(readFileSync(file)).digest("hex");
const isFile = (path: string) => existsSync(path) && statSync(path).isFile();
