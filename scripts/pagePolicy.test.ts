/*
 * Reads single directives back out of the page that withPolicy returns and compares their source
 * lists.
 */
import { expect, it } from "vitest";
import { withPolicy } from "./pagePolicy";

/**
 * The policy goes in after the charset tag; without that tag, directive would find nothing.
 */
const PAGE = `<meta charset="utf-8" /><script>go()</script><script type="application/ld+json">{}</script>`;
const directive = (name: string, env = {}) =>
  new RegExp(`${name} ([^;"]*)`).exec(withPolicy(PAGE, env))?.[1]?.split(" ");

it("allows the page's own inline scripts and the configured servers", () => {
  // The one hash covers exactly the text go(), as the JSON-LD block is skipped.
  expect(directive("script-src")).toEqual([
    "'self'",
    "'sha256-5KYv+PUboo5h+0+YAtGRPbwv5d/QxzHslP4YGnUaxRw='",
  ]);
  expect(directive("connect-src")).toEqual(["'self'"]);
  const api = "https://api.tarnivo.example/";
  // With no realtime host set, the socket source falls back to the API's hostname.
  expect(directive("connect-src", { VITE_API_ORIGIN: api })).toEqual([
    "'self'",
    "https://api.tarnivo.example",
    "wss://api.tarnivo.example:*",
  ]);
  const live = { VITE_API_ORIGIN: api, VITE_REALTIME_HOST: "live.tarnivo.example" };
  expect(directive("connect-src", live)?.at(-1)).toBe("wss://live.tarnivo.example:*");
});
