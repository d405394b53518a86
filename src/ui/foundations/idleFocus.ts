/** The player uses nothing yet: the focus is nowhere, or on the heading of a screen that has just come. */
export function isFocusIdle(): boolean {
  return document.activeElement?.matches("body, h1") ?? true;
}
