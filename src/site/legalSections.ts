import type { DocumentRoute } from "@/catalog/paths";

export type LegalDocument = Extract<DocumentRoute, "terms" | "privacy" | "accountHelp">;

/** The sections of each document, in order. Each has a title and a text. */
export const LEGAL_SECTIONS: Record<LegalDocument, readonly string[]> = {
  terms: [
    "service",
    "account",
    "conduct",
    "benefits",
    "moderation",
    "content",
    "availability",
    "changes",
  ],
  privacy: [
    "scope",
    "account",
    "activity",
    "messages",
    "purposes",
    "visibility",
    "providers",
    "storage",
    "retention",
    "controls",
    "security",
    "children",
    "changes",
  ],
  accountHelp: ["codes", "incorrect", "lost", "google", "outage", "interruption"],
};
