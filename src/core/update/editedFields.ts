/** Edited fields, with their value before the edit. */
export const editedFields = new Map<Element, string>();

/** True if a reload would lose typed text. A field that has its old value again doesn't count. */
export function editedFieldsChanged(): boolean {
  for (const field of editedFields.keys()) if (!field.isConnected) editedFields.delete(field);
  return [...editedFields].some(([field, before]) => currentValue(field) !== before);
}

export function currentValue(field: Element): string {
  if (field instanceof HTMLInputElement && /^(checkbox|radio)$/.test(field.type)) {
    return String(field.checked);
  }
  return "value" in field ? String(field.value) : (field.textContent ?? "");
}
