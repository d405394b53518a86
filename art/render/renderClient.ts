import { fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { join } from "node:path";
import type { RenderAnswer, RenderRequest } from "./messages";

/** Client of the rendering process, which starts at the first request. */
export interface RenderClient {
  /** All pictures with their addresses, and errors of drawings that could not be loaded. */
  list(): Promise<Required<Pick<RenderAnswer, "pictures" | "faults">>>;
  /** The path of the rendered file. Renders the picture if it isn't cached. */
  file(address: string): Promise<string>;
  /** Ends the process. The next request starts a new one, which reads the drawings again. */
  stop(): void;
}

export function createRenderClient(root: string): RenderClient {
  let running: RenderProcess | undefined;
  const ask = (address?: string) => {
    running ??= startProcess(root, () => {
      running = undefined;
    });
    return running.ask(address);
  };
  return {
    async list() {
      const { pictures = [], faults = [] } = await ask();
      return { pictures, faults };
    },
    async file(address) {
      return (await ask(address)).file!;
    },
    stop() {
      running?.retire();
      running = undefined;
    },
  };
}

interface RenderProcess {
  ask(address?: string): Promise<RenderAnswer>;
  /** Ends the process once all requests are answered. */
  retire(): void;
}

function startProcess(root: string, onLost: () => void): RenderProcess {
  const child = fork(join(root, "art/render/renderProcess.ts"), {
    cwd: root,
    execArgv: ["--import", "tsx"],
    env: { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) },
  });
  const waiting = new Map<number, (answer: RenderAnswer) => void>();
  let lastId = 0;
  let retired = false;

  /** An idle process must not keep a finished build or test run alive. */
  function releaseIfIdle() {
    if (waiting.size > 0) return;
    if (retired && child.connected) child.disconnect();
    child.unref();
    child.channel?.unref();
  }

  child.on("message", (answer: RenderAnswer) => {
    waiting.get(answer.id)?.(answer);
    waiting.delete(answer.id);
    releaseIfIdle();
  });
  child.on("exit", () => {
    if (!retired) onLost();
    for (const [id, settle] of waiting) settle({ id, error: "the rendering process ended" });
    waiting.clear();
  });

  return {
    ask(address) {
      child.ref();
      child.channel?.ref();
      const request: RenderRequest = { id: ++lastId, address };
      return new Promise((resolve, reject) => {
        waiting.set(request.id, (answer) =>
          answer.error ? reject(new Error(answer.error)) : resolve(answer),
        );
        child.send(request);
      });
    },
    retire() {
      retired = true;
      releaseIfIdle();
    },
  };
}
