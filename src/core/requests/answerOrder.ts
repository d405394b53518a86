/** Decides which of several overlapping responses may still be used. */
export interface AnswerOrder {
  /** Call this before each request for the same thing. */
  begin(): IsUsable;
  /**
   * Call this before a request for something else, such as a new search word. Outdates all
   * earlier requests.
   */
  beginNew(): IsUsable;
  /** Outdates all earlier requests, for example after a change, or when the component unmounts. */
  outdateAll(): void;
}

/**
 * Returns whether this request's response may still be used. Pass `true` if the request succeeded:
 * that outdates all earlier requests.
 */
export type IsUsable = (answered?: boolean) => boolean;

/**
 * For polling on a slow connection, where the next request often starts before the last response
 * arrives. A response is used unless a later request has already been answered. If only the latest
 * request counted, a connection slower than the polling interval would never show anything.
 *
 *     const isUsable = order.begin();
 *     const { ok, data } = await apiRequest(path);
 *     if (!isUsable(ok)) return;
 */
export function createAnswerOrder(): AnswerOrder {
  let latest = 0;
  let answered = 0;
  function begin(): IsUsable {
    latest += 1;
    const mine = latest;
    return (isAnswered = false) => {
      if (mine < answered) return false;
      if (isAnswered) answered = mine;
      return true;
    };
  }
  function outdateAll(): void {
    latest += 1;
    answered = latest;
  }
  return {
    begin,
    beginNew() {
      outdateAll();
      return begin();
    },
    outdateAll,
  };
}
