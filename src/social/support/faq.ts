/*
 * Defines the FAQ as groups of question ids and searches it. The entries hold no texts: `faqKey`
 * turns an entry into a key prefix, and `findQuestions` translates the keys with the given `t`, so
 * the search works in the current language.
 */
import { matchesSearch } from "@/catalog/searchText";

/** The button below an answer. */
export type FaqAction = "bug" | "report" | "history" | "feedback" | "game_request";

export interface FaqQuestion {
  id: string;
  /** The texts are those of the website's FAQ. */
  site?: boolean;
  action?: FaqAction;
  guestsOnly?: boolean;
}

/**
 * Order here is display order. `satisfies` checks the entries but keeps the literal keys, from
 * which `FaqGroupId` is derived.
 */
export const FAQ_GROUPS = {
  account: [{ id: "code" }, { id: "progress", site: true }],
  play: [
    { id: "offline", site: true },
    { id: "reconnect" },
    { id: "friends", site: true },
    { id: "bug", action: "bug" },
  ],
  safety: [{ id: "chat" }, { id: "player", action: "report" }],
  requests: [
    { id: "tracking", action: "history" },
    { id: "guest", action: "feedback", guestsOnly: true },
    { id: "game", action: "game_request" },
  ],
} satisfies Record<string, readonly FaqQuestion[]>;

export type FaqGroupId = keyof typeof FAQ_GROUPS;
export type FaqChip = "all" | FaqGroupId;
export const FAQ_GROUP_IDS = Object.keys(FAQ_GROUPS) as FaqGroupId[];

/** Returns the prefix of a question's text keys. */
export const faqKey = ({ id, site }: FaqQuestion): string =>
  `${site ? "website.faq.items" : "support.faq.items"}.${id}`;

export interface FaqGroup {
  id: FaqGroupId;
  questions: readonly FaqQuestion[];
}

/** Returns the questions whose texts contain all words of the query. */
export function findQuestions(
  query: string,
  chip: FaqChip,
  isMember: boolean,
  t: (key: string) => string,
): FaqGroup[] {
  // An empty query gives `[""]`, one empty word, so showing the whole FAQ relies on
  // `matchesSearch` accepting it.
  const words = query.trim().split(/\s+/);
  const isFound = (question: FaqQuestion) => {
    const key = faqKey(question);
    const texts = [`${key}.question`, `${key}.answer`, `support.faq.terms.${question.id}`].map(t);
    return words.every((word) => matchesSearch(word, texts));
  };
  return FAQ_GROUP_IDS.filter((id) => chip === "all" || chip === id)
    .map((id) => {
      // Widened to `FaqQuestion` because the literal types of some groups have no `guestsOnly`.
      const questions: readonly FaqQuestion[] = FAQ_GROUPS[id];
      return {
        id,
        questions: questions.filter((each) => !(isMember && each.guestsOnly) && isFound(each)),
      };
    })
    .filter(({ questions }) => questions.length > 0);
}
