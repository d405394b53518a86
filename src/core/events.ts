/** The server answered a request, whatever it said. */
export const API_REACHABLE_EVENT = "tarnivo.api-reachable";
/** A request got no answer: network failure or time-out. */
export const API_TRANSPORT_FAILED_EVENT = "tarnivo.api-transport-failed";
/** A write succeeded; the event's detail is the written path without its query. */
export const API_WROTE_EVENT = "tarnivo.api-wrote";
/** The server refuses this version of the application. */
export const UPDATE_REQUIRED_EVENT = "tarnivo.update-required";
/** The offline library download moved on. */
export const LIBRARY_UPDATED_EVENT = "qeb:library-cache-updated";
/** A rated match changed the player's standing. */
export const RANKING_UPDATED_EVENT = "tarnivo:ranking-updated";

/** Tells the whole page that something happened; silent where there is no page. */
export function raise(name: string, detail?: unknown): void {
  if (typeof window === "undefined") return;
  window.dispatchEvent(new CustomEvent(name, { detail }));
}

/** Listens to one of the page's events and answers how to stop. */
export function listenTo(
  target: EventTarget | undefined,
  name: string,
  listener: (event: Event) => void,
  capture = false,
): () => void {
  target?.addEventListener(name, listener, capture);
  return () => target?.removeEventListener(name, listener, capture);
}
