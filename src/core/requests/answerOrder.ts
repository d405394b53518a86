/** Says which of several answers to the same question are still news. */
export interface AnswerOrder {
  /** Call it before each request, and what it returns with whether an answer came. */
  ask(): (answered: boolean) => boolean;
  /** Things have changed: whatever was asked until now saw them as they were. */
  renew(): void;
}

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
  return {
    ask() {
      asked += 1;
      const mine = asked;
      return (isAnswered) => {
        if (mine < answered) return false;
        if (isAnswered) answered = mine;
        return true;
      };
    },
    renew() {
      asked += 1;
      answered = asked;
    },
  };
}
