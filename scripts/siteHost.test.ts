import { createHash } from "node:crypto";
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterAll, beforeAll, expect, it } from "vitest";
import { crawlerTexts } from "./crawlerFiles";
import { answerAsHost } from "./siteHost";

const folder = mkdtempSync(join(tmpdir(), "host-"));
const files = {
  "index.html": "the application",
  "public-landing.html": "the landing page",
  "assets/a.js": "code",
  "robots.txt": "all",
};
const digest = createHash("sha256").update("all").digest("hex").slice(0, 16);
let server: Server;
let origin: string;

beforeAll(async () => {
  mkdirSync(join(folder, "assets"));
  for (const [name, text] of Object.entries(files)) writeFileSync(join(folder, name), text);
  server = createServer((request, response) => void answerAsHost(folder, request, response));
  await new Promise<void>((ready) => server.listen(0, "127.0.0.1", ready));
  origin = `http://127.0.0.1:${(server.address() as AddressInfo).port}`;
});

afterAll(() => {
  server.close();
  rmSync(folder, { recursive: true });
});

it.each([
  ["/?utm_source=paper", 200, "the landing page"],
  ["/g/chess?tab=ranking", 200, "the application"],
  ["/robots.txt", 200, "all"],
  [`/v/${digest}/robots.txt`, 200, "all"],
  ["/v/0123456789abcdef/robots.txt", 404, ""],
  ["/assets/gone.js", 404, ""],
  ["/..%2f..%2fetc/passwd.txt", 404, ""],
  ["/%", 404, ""],
])("%s answers %i", async (path, status, text) => {
  const answer = await fetch(origin + path);
  expect([answer.status, await answer.text()]).toEqual([status, text]);
  expect(answer.headers.get("x-content-type-options")).toBe("nosniff");
});

it.each([
  ["/blog/chess/", "وبلاگ"],
  ["/blog/guides.json", '{"fa":[]}'],
  ["/storage/downloads/android/tarnivo-direct-14.0.0.apk", "بسته اندروید"],
])("%s isn't part of the build, and the response says so", async (path, sign) => {
  expect(await (await fetch(origin + path)).text()).toContain(sign);
});

it("creates lists of pages for search engines only if the site's address is known", () => {
  expect(Object.keys(crawlerTexts("", ["/"]))).toEqual(["robots.txt"]);
  const texts = crawlerTexts("https://tarnivo.example", ["/", "/terms"]);
  expect(texts["robots.txt"]).toContain("\nSitemap: https://tarnivo.example/sitemap.xml\n");
  expect(texts["sitemap.xml"]).toContain("<loc>https://tarnivo.example/sitemap-pages.xml</loc>");
  expect(texts["sitemap-pages.xml"]?.match(/<loc>.*?<\/loc>/g)).toEqual([
    "<loc>https://tarnivo.example/</loc>",
    "<loc>https://tarnivo.example/terms</loc>",
  ]);
});
