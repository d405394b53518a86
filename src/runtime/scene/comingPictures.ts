/** Pictures on their way to a board. */
const coming = new Set<Promise<unknown>>();

export function notePicture(loading: Promise<unknown>): void {
  coming.add(loading);
  void loading.then(() => coming.delete(loading));
}

/** Resolves when no picture is on its way any more: what a board needs less can then be fetched. */
export async function picturesAtRest(): Promise<void> {
  while (coming.size > 0) {
    await Promise.all(coming);
    // Some ask for a less important one when the first have come.
    await new Promise((resolve) => setTimeout(resolve));
  }
}
