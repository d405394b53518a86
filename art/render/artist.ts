import { type ChildProcess, fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { join } from "node:path";
import type { EaselAnswer, EaselRequest } from "./messages";

/** The front of the rendering process. It starts on the first question. */
export interface Artist {
  /** All pictures with their addresses, and the drawings that could not be read. */
  list(): Promise<Required<Pick<EaselAnswer, "pictures" | "faults">>>;
  /** The file that holds the picture of an address, rendered now unless it is kept. */
  file(address: string): Promise<string>;
  /** Ends the process; the next question starts one that reads the drawings anew. */
  rest(): void;
}

export function createArtist(root: string): Artist {
  let easel: ChildProcess | undefined;
  let lastId = 0;
  const waiting = new Map<number, (answer: EaselAnswer) => void>();

  function start(): ChildProcess {
    const child = fork(join(root, "art/render/easel.ts"), {
      cwd: root,
      execArgv: ["--import", "tsx"],
      env: { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) },
    });
    child.on("message", (answer: EaselAnswer) => {
      waiting.get(answer.id)?.(answer);
      waiting.delete(answer.id);
      if (waiting.size === 0) letGo(child);
    });
    child.on("exit", () => {
      if (easel !== child) return;
      easel = undefined;
      for (const [id, settle] of waiting) settle({ id, error: "the rendering process ended" });
      waiting.clear();
    });
    return child;
  }

  function ask(address?: string): Promise<EaselAnswer> {
    easel ??= start();
    const child = easel;
    child.ref();
    child.channel?.ref();
    const request: EaselRequest = { id: ++lastId, address };
    return new Promise((resolve, reject) => {
      waiting.set(request.id, (answer) =>
        answer.error ? reject(new Error(answer.error)) : resolve(answer),
      );
      child.send(request);
    });
  }

  return {
    async list() {
      const { pictures = [], faults = [] } = await ask();
      return { pictures, faults };
    },
    async file(address) {
      return (await ask(address)).file!;
    },
    rest() {
      const child = easel;
      easel = undefined;
      // Whoever still waits for this process is answered before it goes.
      if (waiting.size === 0) child?.disconnect();
      else child?.on("message", () => waiting.size === 0 && child.connected && child.disconnect());
    },
  };
}

/** An idle easel never keeps a finished build or test run alive. */
function letGo(child: ChildProcess): void {
  child.unref();
  child.channel?.unref();
}
