/** True if nothing is focused except the heading of a new screen. */
export function isFocusIdle(): boolean {
  return document.activeElement?.matches("body, h1") ?? true;
}
