// @vitest-environment happy-dom
import { expect, it } from "vitest";
import { reportCrash, reportCrashesTo } from "@/core/reportCrash";
import { version } from "../../../package.json";
import { type CrashReport, createCrashReports, routeTemplateOf } from "./crashReports";

it("sends each crash once, including earlier ones, and at most twenty", () => {
  const sent: CrashReport[] = [];
  // Reported before there is a receiver, so it must be kept and passed on later.
  reportCrash(new TypeError("Importing a module script failed."), { boundary: "root" });
  reportCrashesTo(createCrashReports((report) => sent.push(report)));
  expect(sent).toMatchObject([
    { kind: "chunk_load", boundary: "root", route: "/", buildId: "dev" },
  ]);
  // Added only now: the first report found no build mark and says `dev`, the next ones contain the
  // build time.
  const stamp = 'name="qeb-build" content="0123456789ab" data-built="202612150129"';
  document.head.innerHTML = `<meta ${stamp}>`;
  for (const message of ["a", "a", ...Array.from({ length: 30 }, (_, each) => `crash ${each}`)]) {
    reportCrash(message, { boundary: "/g/chess/room/ABC123" });
  }
  // The early error, one "a" and 30 numbered messages are 32 different errors, so the last 12 are
  // dropped.
  expect(sent).toHaveLength(20);
  expect(sent[1]).toMatchObject({
    message: "a",
    kind: "crash",
    boundary: "/g/:gameId/room/:code",
    buildId: `${version}-202612150129`,
  });
});

// The third address matches no known pattern, so its number and UUID are replaced one by one. The
// last isn't a path and stays as it is.
it.each([
  ["/settings", "/settings"],
  ["/players/ab12cd?from=party", "/players/:publicId"],
  ["/x/123/0b0f1c2d-0000-4000-8000-0123456789ab", "/x/:n/:id"],
  ["promise", "promise"],
])("removes names of players and rooms: %s", (path, template) => {
  expect(routeTemplateOf(path)).toBe(template);
});
