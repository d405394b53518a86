import { REPORT_REASONS } from "../src/domain/vocabulary";
import { type Account, playerBy } from "./accounts";
import { serverClock } from "./clock";
import { textOf } from "./fields";
import { createFriendships, type Friendships, isBlocked } from "./friendships";
import { createQueueBots, type QueueBots } from "./matches/queueBots";
import { type Call, type Platform, refuse, signedIn } from "./routeGroup";

/** Limits how often players can send reports. The reports themselves are not stored. */
export interface ReportDesk {
  friendships: Friendships;
  bots: QueueBots;
  /** Times of each player's reports (epoch ms). */
  filed: Map<Account, number[]>;
}

const REPORTS_PER_HOUR = 10;
const HOUR_MS = 3_600_000;

export function createReportDesk(platform: Platform): ReportDesk {
  return {
    friendships: platform.part(createFriendships),
    bots: platform.part(createQueueBots),
    filed: new Map(),
  };
}

/** Accepts the caller's report of a player or of one of their messages. */
export function fileReport(desk: ReportDesk, call: Call, publicId?: string | null): void {
  const { account } = signedIn(call);
  if (desk.bots.by(publicId)) return;
  const them = playerBy(desk.friendships.accounts, publicId);
  if (!them) refuse(404, { message: "report.errors.generic" });
  if (them === account) refuse(422, { message: "reports.errors.self" });
  if (isBlocked(desk.friendships, account, them))
    refuse(422, { message: "reports.errors.blocked" });
  takeReport(desk, call);
}

/** Accepts a report that isn't about a single player. */
export function takeReport({ filed }: ReportDesk, call: Call): void {
  const { account } = signedIn(call);
  if (!(REPORT_REASONS as readonly string[]).includes(textOf(call.body.reason))) {
    refuse(422, { message: "report.errors.generic" });
  }

  const now = serverClock.now();
  const recent = (filed.get(account) ?? []).filter((at) => at > now - HOUR_MS);
  if (recent.length >= REPORTS_PER_HOUR) refuse(429, { message: "report.errors.tooMany" });
  filed.set(account, [...recent, now]);
}
