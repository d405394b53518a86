import type { MatchHistoryPage } from "../../src/match/online/timeline/matchHistory";
import { readHistory } from "../matches/history";
import { createMatches, statusOf } from "../matches/matches";
import { type Platform, type RouteGroup, refuse, signedIn } from "../routeGroup";

const PAGE = 40;
const MAX_PAGE = 100;

export default function history(platform: Platform): RouteGroup {
  const matches = platform.part(createMatches);
  return {
    calls: {
      "GET /matches/:id/history": (call): MatchHistoryPage => {
        const { account } = signedIn(call);
        const match = matches.byId.get(call.params.id ?? "");
        const seat = match?.seats.findIndex((each) => each.account === account) ?? -1;
        if (!match || seat < 0) return refuse(403, { message: "matches.errors.forbidden" });
        const numberIn = (name: string) => Number(call.query.get(name)) || undefined;
        return {
          ...readHistory(match.history, seat, {
            before: numberIn("before") ?? Number.POSITIVE_INFINITY,
            limit: Math.min(Math.max(1, numberIn("limit") ?? PAGE), MAX_PAGE),
          }),
          archived: match.rated,
          status: statusOf(match),
        };
      },
    },
  };
}
