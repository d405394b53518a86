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
  /** All that the centre offers. */
  | "menu"
  | "faq"
  | "report"
  /** Asks a guest to sign in. */
  | "account"
  /** A request being written. */
  | "ticket"
  | "sent"
  | "history"
  /** One request of the history. */
  | "detail";

/** Where somebody is in the support centre, and what they have begun to write. */
export interface SupportPlace {
  view: SupportView;
  /** The way back leads to the questions. */
  fromFaq: boolean;
  /** What is searched for among the questions. */
  query: string;
  topic: SupportTopic;
  /** The form asks for the topic. */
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

/** Whoever finds that a suggestion is criticism after all has not written it for nothing. */
const draftKey = (topic: SupportTopic) => (isFeedback(topic) ? "feedback" : topic);

export const draftOf = ({ drafts, topic }: SupportPlace): SupportDraft =>
  drafts[draftKey(topic)] ?? NO_DRAFT;

export function writeDraft(place: SupportPlace, draft: SupportDraft): SupportPlace {
  return { ...place, drafts: { ...place.drafts, [draftKey(place.topic)]: draft } };
}

/** Opens the form: for this topic, or for any that the player then chooses. */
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

/** Whoever types in the menu wants to see questions. */
export function search(place: SupportPlace, query: string): SupportPlace {
  const looks = place.view === "menu" && query.trim() !== "";
  return { ...place, query, view: looks ? "faq" : place.view };
}

export function goBack(place: SupportPlace): SupportPlace {
  if (place.view === "detail") return { ...place, view: "history" };
  if (place.fromFaq) return { ...place, fromFaq: false, view: "faq" };
  return { ...place, query: "", view: "menu" };
}

/** What the menu and the questions lead to. */
export type SupportAction = FaqAction | "write";

export function begin(place: SupportPlace, action: SupportAction, isMember: boolean): SupportPlace {
  if (action === "report" || action === "history") return { ...place, view: action };
  if (action === "feedback") return openForm(place, place.lastFeedback);
  if (action !== "write") return openForm(place, action);
  // Whoever has no account cannot be answered.
  return isMember ? openForm(place) : { ...place, view: "account" };
}

/** The request has arrived; guests get none back. */
export function showSent(place: SupportPlace, ticket: SupportTicket | null): SupportPlace {
  const { [draftKey(place.topic)]: _, ...drafts } = place.drafts;
  return { ...place, drafts, ticket, fromFaq: false, query: "", view: "sent" };
}
