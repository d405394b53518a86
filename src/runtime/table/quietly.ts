/** For buzzes and sounds: a table goes on without them. */
export function quietly(action: () => void): void {
  try {
    action();
  } catch {
    // Nothing that a player could miss has failed.
  }
}
