/** Decides which of several answers may still be used. */
export interface AnswerOrder {
  /** To be called before each request for the same thing. */
  ask(): IsNews;
  /** To be called before a request for something else, such as a new search word: outdates all earlier ones. */
  askAnew(): IsNews;
  /** Outdates all earlier requests: things have changed, or nobody waits for an answer any more. */
  renew(): void;
}

/**
 * Whether the answer to this request may still be used. With `true`, for a request that has succeeded, it
 * also outdates all earlier ones.
 */
export type IsNews = (answered?: boolean) => boolean;

/**
 * On a slow line a question is often asked again before its answer is there. An answer counts until a
 * later question has been answered: if only the last one did, a line slower than the polling would
 * never bring anything.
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
