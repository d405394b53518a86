import { listenTo } from "../events";

const FIELDS =
  'input:not([type="hidden"]), textarea, select, [contenteditable]:not([contenteditable="false"])';

/** Edited fields, with their value before the edit. */
const edited = new Map<Element, string>();
const valueAtFocus = new WeakMap<Element, string>();

/** True if a reload would lose typed text. A field that has its old value again doesn't count. */
export function editedFieldsChanged(): boolean {
  for (const field of edited.keys()) if (!field.isConnected) edited.delete(field);
  return [...edited].some(([field, before]) => currentValue(field) !== before);
}

/**
 * Tracks all fields of the page, and calls `changed` after every edit and reset. Returns a function
 * that stops it.
 */
export function trackEditedFields(changed: () => void): () => void {
  const remember = (event: Event) => {
    const field = fieldOf(event);
    if (field && !edited.has(field)) valueAtFocus.set(field, currentValue(field));
  };
  const record = (event: Event) => {
    const field = fieldOf(event);
    if (!field) return;
    if (!edited.has(field)) edited.set(field, valueAtFocus.get(field) ?? originalOf(field));
    changed();
  };
  const forget = ({ target }: Event) => {
    for (const field of edited.keys()) {
      if (target instanceof Element && target.contains(field)) edited.delete(field);
    }
    changed();
  };

  const followed: [string, (event: Event) => void][] = [
    ["focusin", remember],
    ["beforeinput", remember],
    ["input", record],
    ["change", record],
    ["reset", forget],
  ];
  const stops = followed.map(([name, listener]) => listenTo(document, name, listener, true));
  return () => {
    for (const stop of stops) stop();
  };
}

function fieldOf({ target }: Event): Element | null {
  return target instanceof Element ? target.closest(FIELDS) : null;
}

function currentValue(field: Element): string {
  if (field instanceof HTMLInputElement && /^(checkbox|radio)$/.test(field.type)) {
    return String(field.checked);
  }
  return "value" in field ? String(field.value) : (field.textContent ?? "");
}

function originalOf(field: Element): string {
  return "defaultValue" in field ? String(field.defaultValue) : "";
}
