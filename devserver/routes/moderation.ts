import { REPORT_REASONS } from "@/core/vocabulary";
import type { Account } from "../accounts";
import { serverClock } from "../clock";
import { type Family, type Platform, refuse, signedIn } from "../family";
import { textOf } from "../fields";
import { createFriendships, isBlocked } from "../friendships";

const REPORTS_PER_HOUR = 10;
const HOUR_MS = 3_600_000;

/** Reports of players. Nobody reads them here. */
export default function moderation(platform: Platform): Family {
  const friendships = platform.part(createFriendships);
  const filed = new Map<Account, number[]>();

  return {
    calls: {
      "POST /users/:publicId/report": (call) => {
        const { account } = signedIn(call);
        const them = friendships.accounts.byPublicId.get(call.params.publicId?.toUpperCase() ?? "");
        if (!them) refuse(404, { message: "report.errors.generic" });
        if (!(REPORT_REASONS as readonly string[]).includes(textOf(call.body.reason))) {
          refuse(422, { message: "report.errors.generic" });
        }
        if (them === account) refuse(422, { message: "reports.errors.self" });
        if (isBlocked(friendships, account, them)) {
          refuse(422, { message: "reports.errors.blocked" });
        }

        const now = serverClock.now();
        const recent = (filed.get(account) ?? []).filter((at) => at > now - HOUR_MS);
        if (recent.length >= REPORTS_PER_HOUR) refuse(429, { message: "report.errors.tooMany" });
        filed.set(account, [...recent, now]);
      },
    },
  };
}
