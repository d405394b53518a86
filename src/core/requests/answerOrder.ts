/** Decides which of several overlapping responses may still be used. */
export interface AnswerOrder {
  /** Call this before each request for the same thing. */
  ask(): IsNews;
  /**
   * Call this before a request for something else, such as a new search word. Outdates all
   * earlier requests.
   */
  askAnew(): IsNews;
  /** Outdates all earlier requests, for example after a change, or when the component unmounts. */
  renew(): void;
}

/**
 * Returns whether this request's response may still be used. Pass `true` if the request succeeded:
 * that outdates all earlier requests.
 */
export type IsNews = (answered?: boolean) => boolean;

/**
 * For polling on a slow connection, where the next request often starts before the last response
 * arrives. A response is used unless a later request has already been answered. If only the latest
 * request counted, a connection slower than the polling interval would never show anything.
 *
 *     const isNews = order.ask();
 *     const { ok, data } = await apiRequest(path);
 *     if (!isNews(ok)) return;
 */
export function createAnswerOrder(): AnswerOrder {
  let asked = 0;
  let answered = 0;
  function ask(): IsNews {
    asked += 1;
    const mine = asked;
    return (isAnswered = false) => {
      if (mine < answered) return false;
      if (isAnswered) answered = mine;
      return true;
    };
  }
  function renew(): void {
    asked += 1;
    answered = asked;
  }
  return {
    ask,
    askAnew() {
      renew();
      return ask();
    },
    renew,
  };
}
