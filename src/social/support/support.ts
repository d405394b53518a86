/*
 * Sends support requests and guest feedback to the server and reads stored requests back as
 * checked objects. Both sending calls post a draft just as they get it, so `readyToSend` has to
 * trim and check it first. Answers pass through `readTicket`, either alone or for each entry of
 * the player's list, which replaces unusable fields with defaults. For a failed call,
 * `supportErrorKey` picks the text to show from the status and the answer's body.
 */
import { isNumber, isText, oneOf } from "@/core/checks";
import { fieldsOf, itemsOf, lenientReader, or, type Reader, strictReader } from "@/core/reading";
import { pathSegment } from "@/core/requests/pathSegment";
import { readAnswer } from "@/core/requests/readAnswer";
import { type ApiResult, apiRequest } from "@/core/requests/request";
import { sendAndVerify } from "@/core/requests/writeRecovery";
import { safeLocaleKey } from "@/i18n/texts";
import type { ArtworkKey } from "@/ui/artwork/artworkTable";
import type { IconName } from "@/ui/icons/iconRegistry";

/** Topics of the general form. */
export const GENERAL_TOPICS = ["account", "gameplay", "other"] as const;
/**
 * Kept apart from the general topics, because `isFeedback` and the way a subject is found depend
 * on this list.
 */
export const FEEDBACK_KINDS = ["suggestion", "criticism"] as const;

export type GeneralTopic = (typeof GENERAL_TOPICS)[number];
export type FeedbackKind = (typeof FEEDBACK_KINDS)[number];
export type SupportTopic = GeneralTopic | FeedbackKind | "bug" | "abuse" | "game_request";

export interface SupportTicket {
  id: string;
  topic: SupportTopic;
  subject: string;
  /** Can be empty. */
  message: string;
  status: "open" | "resolved" | "closed";
  /** The reply; empty or undefined until then. */
  resolution?: string;
  /** Date strings. */
  createdAt: string;
  handledAt?: string;
}

export interface SupportTicketsOverview {
  tickets: readonly SupportTicket[];
  /** Number of unanswered requests and its limit; 0 means no limit. */
  open: number;
  maxOpen: number;
}

/** The text of a request. */
export interface SupportDraft {
  subject: string;
  message: string;
}

/**
 * A ticket needs a usable id, while the other fields have fallbacks: an unknown topic is read as
 * "other" and an unknown status as "open".
 */
const readTicket: Reader<SupportTicket | null> = strictReader(
  { id: (id): id is string | number => isText(id) || isNumber(id) },
  {
    // Numbers become text, so 17 turns into "17", which `show` can put into a path.
    id: (id) => `${id}`,
    topic: or(oneOf(...GENERAL_TOPICS, ...FEEDBACK_KINDS, "bug", "abuse", "game_request"), "other"),
    subject: or(isText, ""),
    message: or(isText, ""),
    status: or(oneOf("open", "resolved", "closed"), "open"),
    resolution: or(isText, undefined),
    createdAt: or(isText, ""),
    handledAt: or(isText, undefined),
  },
);

const readTickets = lenientReader<SupportTicketsOverview>({
  tickets: itemsOf(readTicket),
  open: or(isNumber, 0),
  maxOpen: or(isNumber, 0),
});

const TICKETS_PATH = "/support/tickets";
const readMyTickets = () => readAnswer(apiRequest(TICKETS_PATH), readTickets);

export const supportApi = {
  /** For guests, who can't get a reply. */
  feedback: (topic: SupportTopic, draft: SupportDraft) =>
    apiRequest("/support/feedback", { auth: false, body: { topic, ...draft } }),
  // Gives `sendAndVerify` a way to look for the request in the player's own list. A ticket counts
  // as this one if it is open and has the same topic and exactly the same texts; false means that
  // there is none.
  open: (topic: SupportTopic, draft: SupportDraft) =>
    sendAndVerify(
      TICKETS_PATH,
      { body: { topic, ...draft } },
      readMyTickets,
      ({ tickets }) =>
        tickets.find(
          (each) =>
            each.status === "open" &&
            each.topic === topic &&
            each.subject === draft.subject &&
            each.message === draft.message,
        ) ?? false,
    ),
  mine: readMyTickets,
  show: (id: string) => readAnswer(apiRequest(`${TICKETS_PATH}/${pathSegment(id)}`), readTicket),
};

export const isFeedback = (topic: SupportTopic): topic is FeedbackKind =>
  FEEDBACK_KINDS.some((kind) => kind === topic);

/** Returns the stored request, or null for guests. */
export const ticketIn = ({ data }: ApiResult) => readTicket(data);

/**
 * HTTP's "Too Many Requests".
 */
const TOO_MANY = 429;

/** Returns the text key of an error. */
export function supportErrorKey(status: number, data: unknown): string {
  const { message } = fieldsOf(data);
  const fallback = status === TOO_MANY ? "support.errors.rate_limit" : "support.errors.generic";
  // Other messages, such as "Bad gateway", aren't text keys, so they become false below and leave
  // only the fallback.
  const isOurs = isText(message) && message.startsWith("support.");
  return safeLocaleKey(isOurs && message, fallback);
}

/**
 * Counted in code points and applied to subjects taken from feedback; `readyToSend` doesn't
 * shorten a typed subject.
 */
export const MAX_SUBJECT = 160;

/**
 * Returns the data to send, or null if something is missing. Feedback has no subject, so its first
 * line is used.
 */
export function readyToSend(topic: SupportTopic, draft: SupportDraft): SupportDraft | null {
  const message = draft.message.trim();
  // Spreading splits by code points, so the cut can't divide an emoji's surrogate pair. A first
  // line of 200 letters gives 160.
  const firstLine = [...(message.split("\n")[0] ?? "")].slice(0, MAX_SUBJECT).join("");
  // Trimmed again, because the first line can end in spaces, also after the cut.
  const subject = isFeedback(topic) ? firstLine.trim() : draft.subject.trim();
  // A game request can consist of its subject alone; other topics need a message too.
  const isComplete = subject !== "" && (message !== "" || topic === "game_request");
  return isComplete ? { subject, message } : null;
}

/** Pictures of topics and actions. */
export const SUPPORT_ART = {
  feedback: ["supportFeedback", "chat"],
  criticism: ["supportFeedback", "chat"],
  suggestion: ["supportFeedback", "chat"],
  report: ["supportReport", "flag"],
  abuse: ["supportReport", "flag"],
  game_request: ["supportGameRequest", "games"],
  bug: ["supportBug", "warning"],
  account: ["supportAccount", "profile"],
  faq: ["supportFaq", "info"],
  history: ["supportHistory", "mail"],
  gameplay: ["supportGameplay", "dice"],
  other: ["supportDesk", "mailQuestion"],
} satisfies Record<SupportTopic | string, readonly [ArtworkKey, IconName]>;

/**
 * `satisfies` keeps the literal keys, so this is a union of the names above instead of any string.
 */
export type SupportSubject = keyof typeof SUPPORT_ART;
