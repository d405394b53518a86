/** The server responded to a request, with any status. */
export const API_REACHABLE_EVENT = "tarnivo.api-reachable";
/** A request failed without a response: network error or timeout. */
export const API_TRANSPORT_FAILED_EVENT = "tarnivo.api-transport-failed";
/** A write succeeded. The event's detail is the request's path without its query. */
export const API_WROTE_EVENT = "tarnivo.api-wrote";
/** The server refuses this version of the application. */
export const UPDATE_REQUIRED_EVENT = "tarnivo.update-required";
/** The progress of the offline library's download has changed. */
export const LIBRARY_UPDATED_EVENT = "qeb:library-cache-updated";
/** A rated match has changed the player's rank. */
export const RANKING_UPDATED_EVENT = "tarnivo:ranking-updated";

/** Dispatches an event on `window`. Does nothing in workers. */
export function raise(name: string, detail?: unknown): void {
  if (typeof window === "undefined") return;
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Returns a function that removes the listener. */
export function listenTo(
  target: EventTarget | undefined,
  name: string,
  listener: (event: Event) => void,
  capture = false,
): () => void {
  target?.addEventListener(name, listener, capture);
  return () => target?.removeEventListener(name, listener, capture);
}
