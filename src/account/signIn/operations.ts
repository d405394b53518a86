import type { SignInForm } from "./signInForm";

/** What the form does with the server: one thing at a time. */
export interface Operations {
  isRunning(): boolean;
  /** Runs one; whatever is thrown in it counts as a broken connection. */
  run(operation: (isCurrent: () => boolean) => Promise<void>): Promise<void>;
  /** What the operation under way still brings is dropped. */
  drop(): void;
}

export function createOperations(form: SignInForm, session: () => string | null): Operations {
  /** Names the operation under way. */
  let generation = 0;
  let running = false;

  return {
    isRunning: () => running,
    async run(operation) {
      generation += 1;
      running = true;
      const mine = generation;
      const owner = session();
      const isCurrent = () => mine === generation && owner === session();
      form.change({ busy: true, error: null });
      try {
        await operation(isCurrent);
      } catch {
        if (isCurrent()) form.fail({ where: "form", key: "auth.network" });
      } finally {
        if (mine === generation) {
          running = false;
          form.change({ busy: false });
        }
      }
    },
    drop() {
      generation += 1;
      running = false;
      form.change({ busy: false });
    },
  };
}
