import { createAnswerOrder } from "@/core/requests/answerOrder";
import type { SignInForm } from "./signInForm";

/** Runs the form's requests one at a time. */
export interface Operations {
  isRunning(): boolean;
  /** Exceptions are treated as a network error. */
  run(operation: (isCurrent: () => boolean) => Promise<void>): Promise<void>;
  /** Ignores the result of the running operation. */
  drop(): void;
}

export function createOperations(form: SignInForm, session: () => string | null): Operations {
  const order = createAnswerOrder();
  let running = false;

  return {
    isRunning: () => running,
    async run(operation) {
      const isUsable = order.beginNew();
      running = true;
      const owner = session();
      const isCurrent = () => isUsable() && owner === session();
      form.change({ busy: true, error: null });
      try {
        await operation(isCurrent);
      } catch {
        if (isCurrent()) form.fail({ where: "form", key: "auth.network" });
      } finally {
        if (isUsable()) {
          running = false;
          form.change({ busy: false });
        }
      }
    },
    drop() {
      order.outdateAll();
      running = false;
      form.change({ busy: false });
    },
  };
}
