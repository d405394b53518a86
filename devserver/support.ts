/*
 * Keeps each account's support tickets in memory and answers them automatically. Raw fields pass
 * through `readSupportRequest`, whose result `openTicket` stores if the account is below its
 * limit. A timer on the server clock later resolves that stored ticket in place.
 */
import { randomUUID } from "node:crypto";
import type { Account } from "./accounts";
import { serverClock } from "./clock";
import { textOf } from "./fields";
import { refuse } from "./routeGroup";

/**
 * The account object itself is the key, so a lookup needs the same instance, not an equal copy.
 */
export interface SupportDesk {
  /** Newest first. */
  tickets: Map<Account, SupportTicket[]>;
}

export interface SupportTicket extends SupportRequest {
  id: string;
  status: "open" | "resolved" | "closed";
  createdAt: string;
  resolution?: string;
  handledAt?: string;
}

export interface SupportRequest {
  topic: string;
  subject: string;
  message: string;
}

/**
 * The topics open to guests; the ones added in `TOPICS` need an account.
 */
const FEEDBACK = ["bug", "suggestion", "criticism", "game_request"];
const TOPICS = [...FEEDBACK, "account", "gameplay", "other", "abuse"];
const SUBJECT_LENGTH = 160;
const MESSAGE_LENGTH = 2000;
export const MAX_OPEN = 3;
const REPLY_AFTER_MS = 20_000;

const REPLIES = {
  fa: "سلام! این پاسخ را سرور محلی نوشته است. پیامت را گرفتیم و درخواستت رسیدگی شد.",
  en: "Hello! The local server wrote this reply. We have read your request and taken care of it.",
};

export function createSupportDesk(): SupportDesk {
  return { tickets: new Map() };
}

/** Reads and checks a support request. Guests can only send feedback. */
export function readSupportRequest(
  fields: Record<string, unknown>,
  isMember: boolean,
): SupportRequest {
  const [topic, subject, message] = [fields.topic, fields.subject, fields.message].map(textOf);
  const fault = (code: string) => refuse(422, { message: `support.errors.${code}` });
  if (!topic || !TOPICS.includes(topic)) return fault("generic");
  if (!isMember && !FEEDBACK.includes(topic)) return fault("member_topic");
  // A game request may consist of a subject alone.
  if (!subject || (!message && topic !== "game_request")) return fault("empty");
  // Spreading counts code points, so an emoji such as 😀 counts as 1 here but as 2 in the message's
  // `length`.
  if ([...subject].length > SUBJECT_LENGTH) return fault("subject_too_long");
  if (message!.length > MESSAGE_LENGTH) return fault("too_long");
  return { topic, subject, message: message! };
}

/** Stores the request; an automatic reply in the player's language follows. */
export function openTicket(
  { tickets }: SupportDesk,
  account: Account,
  request: SupportRequest,
  locale: keyof typeof REPLIES,
): SupportTicket {
  const own = tickets.get(account) ?? [];
  // Resolved tickets don't count: with three open, a fourth is refused until a reply frees a
  // place.
  if (openCount(own) >= MAX_OPEN) refuse(422, { message: "support.errors.too_many_open" });
  const createdAt = new Date(serverClock.now()).toISOString();
  const ticket: SupportTicket = { id: randomUUID(), ...request, status: "open", createdAt };
  tickets.set(account, [ticket, ...own]);
  // Changes the object that is already in the list, so later reads see the reply without another
  // `set`.
  serverClock.after(REPLY_AFTER_MS, () => {
    ticket.status = "resolved";
    ticket.resolution = REPLIES[locale];
    ticket.handledAt = new Date(serverClock.now()).toISOString();
  });
  return ticket;
}

export function openCount(tickets: readonly SupportTicket[]): number {
  return tickets.filter(({ status }) => status === "open").length;
}
