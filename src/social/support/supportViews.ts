import type { FaqAction } from "./faq";
import {
  type FeedbackKind,
  type GeneralTopic,
  isFeedback,
  type SupportDraft,
  type SupportTicket,
  type SupportTopic,
} from "./support";

export type SupportView =
  /** The main menu. */
  | "menu"
  | "faq"
  | "report"
  /** Asks guests to sign in. */
  | "account"
  /** The form for a new request. */
  | "ticket"
  | "sent"
  | "history"
  /** A single request. */
  | "detail";

/** State of the support centre, including drafts. */
export interface SupportPlace {
  view: SupportView;
  /** Back returns to the FAQ. */
  fromFaq: boolean;
  /** Search text for the FAQ. */
  query: string;
  topic: SupportTopic;
  /** The form includes the selection of topics. */
  general: boolean;
  lastGeneral: GeneralTopic;
  lastFeedback: FeedbackKind;
  drafts: Readonly<Record<string, SupportDraft>>;
  ticket: SupportTicket | null;
}

export const SUPPORT_START: SupportPlace = {
  view: "menu",
  fromFaq: false,
  query: "",
  topic: "account",
  general: false,
  lastGeneral: "account",
  lastFeedback: "suggestion",
  drafts: {},
  ticket: null,
};

const NO_DRAFT: SupportDraft = { subject: "", message: "" };

/** Suggestion and criticism share a draft, so that the text is kept when switching. */
const draftKey = (topic: SupportTopic) => (isFeedback(topic) ? "feedback" : topic);

export const draftOf = ({ drafts, topic }: SupportPlace): SupportDraft =>
  drafts[draftKey(topic)] ?? NO_DRAFT;

export function writeDraft(place: SupportPlace, draft: SupportDraft): SupportPlace {
  return { ...place, drafts: { ...place.drafts, [draftKey(place.topic)]: draft } };
}

/** Opens the form for a topic, or with a selection of topics. */
export function openForm(place: SupportPlace, topic?: SupportTopic): SupportPlace {
  return {
    ...place,
    view: "ticket",
    general: topic === undefined,
    topic: topic ?? place.lastGeneral,
  };
}

export function chooseTopic(place: SupportPlace, topic: GeneralTopic | FeedbackKind): SupportPlace {
  const last = isFeedback(topic) ? { lastFeedback: topic } : { lastGeneral: topic };
  return { ...place, ...last, topic };
}

/** Typing in the menu opens the FAQ. */
export function search(place: SupportPlace, query: string): SupportPlace {
  const looks = place.view === "menu" && query.trim() !== "";
  return { ...place, query, view: looks ? "faq" : place.view };
}

export function goBack(place: SupportPlace): SupportPlace {
  if (place.view === "detail") return { ...place, view: "history" };
  if (place.fromFaq) return { ...place, fromFaq: false, view: "faq" };
  return { ...place, query: "", view: "menu" };
}

export type SupportAction = FaqAction | "write";

export function begin(place: SupportPlace, action: SupportAction, isMember: boolean): SupportPlace {
  if (action === "report" || action === "history") return { ...place, view: action };
  if (action === "feedback") return openForm(place, place.lastFeedback);
  if (action !== "write") return openForm(place, action);
  // Guests can't get a reply.
  return isMember ? openForm(place) : { ...place, view: "account" };
}

/** Called after sending; `ticket` is null for guests. */
export function showSent(place: SupportPlace, ticket: SupportTicket | null): SupportPlace {
  const { [draftKey(place.topic)]: _, ...drafts } = place.drafts;
  return { ...place, drafts, ticket, fromFaq: false, query: "", view: "sent" };
}
