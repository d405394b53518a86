/*
 * Assigns a refused save of the alliance editor to the form fields it concerns, first by the error
 * key and then by the field names in the answer.
 */
import { fieldsOf } from "@/core/reading";

const EDITOR_FIELD_ERRORS = {
  name: "alliance.editor.nameInvalid",
  tag: "alliance.editor.tagRefused",
  description: "alliance.editor.descriptionInvalid",
} as const;

export type AllianceField = keyof typeof EDITOR_FIELD_ERRORS;

/** Returns error texts by field, or null if the error isn't about a field. */
export function editorFieldErrors(
  errorKey: string,
  body: unknown,
): Partial<Record<AllianceField, string>> | null {
  // These keys already describe the tag problem precisely, so they are returned unchanged.
  if (errorKey.startsWith("alliance.tag.") || errorKey === "alliance.errors.tag_cooldown") {
    return { tag: errorKey };
  }
  const errors = fieldsOf(fieldsOf(body).errors);
  const refused = Object.entries(EDITOR_FIELD_ERRORS).filter(([field]) => field in errors);
  return refused.length > 0 ? Object.fromEntries(refused) : null;
}
