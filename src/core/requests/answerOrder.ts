/** Says which of several answers are still news. */
export interface AnswerOrder {
  /**
   * The same question again: earlier answers count as long as no later one has come. Call it before
   * each request, and what it returns with whether an answer came; without that, it changes nothing.
   */
  ask(): IsNews;
  /** Another question, such as a new search word: answers to all questions before it count no more. */
  askAnew(): IsNews;
  /** Things have changed, or nobody waits any more: whatever was asked until now counts no more. */
  renew(): void;
}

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
