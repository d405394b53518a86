/*
 * Records in the shared `editedFields` map what each field held before its first edit, so that an
 * undone edit can be told from a real change. Focus and `beforeinput` note the value, the first
 * `input` or `change` puts it into the map, and a form reset takes the form's fields out again.
 */
import { listenTo } from "../events";
import { currentValue, editedFields } from "./editedFields";

const FIELDS =
  'input:not([type="hidden"]), textarea, select, [contenteditable]:not([contenteditable="false"])';

const valueAtFocus = new WeakMap<Element, string>();

/**
 * Tracks all fields of the page, and calls `changed` after every edit and reset. Returns a function
 * that stops it.
 */
export function trackEditedFields(changed: () => void): () => void {
  const remember = (event: Event) => {
    const field = fieldOf(event);
    if (field && !editedFields.has(field)) valueAtFocus.set(field, currentValue(field));
  };
  const record = (event: Event) => {
    const field = fieldOf(event);
    if (!field) return;
    // Later edits keep the first original; otherwise half-typed text would become the value to
    // compare with.
    if (!editedFields.has(field))
      editedFields.set(field, valueAtFocus.get(field) ?? originalOf(field));
    changed();
  };
  const forget = ({ target }: Event) => {
    for (const field of editedFields.keys()) {
      if (target instanceof Element && target.contains(field)) editedFields.delete(field);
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

/**
 * A select or contenteditable element has no `defaultValue`, so its fallback is empty.
 */
function originalOf(field: Element): string {
  return "defaultValue" in field ? String(field.defaultValue) : "";
}
