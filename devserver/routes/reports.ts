import { randomBytes } from "node:crypto";
import { type Call, type Handler, type RouteGroup, signedIn } from "../routeGroup";

/** A report that a client sent. */
interface Report {
  /** The call that it came with. */
  call: string;
  /** Public id of the signed-in player, or null for anonymous reports. */
  player: string | null;
  body: Call["body"];
}

const MAX_REPORTS = 5000;

/** Stores clients' reports of errors, visits and first steps. Only a control reads them. */
export default function reports(): RouteGroup {
  const kept: Report[] = [];
  const keep = (call: string): [string, Handler] => [
    call,
    (from) => {
      const isOwn = call.includes("/me/");
      const session = isOwn ? signedIn(from) : from.session;
      kept.push({ call, player: session?.account.publicId ?? null, body: from.body });
      if (kept.length > MAX_REPORTS) kept.shift();
    },
  ];
  return {
    calls: {
      "POST /auth/journey": () => ({ attempt: randomBytes(32).toString("hex") }),
      ...Object.fromEntries(
        [
          "POST /auth/journey/events",
          "POST /auth/journey/local-play",
          "POST /client-errors",
          "POST /acquisition/events",
          "POST /journey/events",
          "POST /me/acquisition",
          "POST /me/acquisition/heard",
        ].map(keep),
      ),
    },
    controls: {
      /** Returns all reports, or those of one player. */
      "GET /reports": ({ query }) => {
        const player = query.get("player");
        return kept.filter((report) => player === null || report.player === player);
      },
    },
  };
}
