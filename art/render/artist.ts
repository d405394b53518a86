import { fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { join } from "node:path";
import type { EaselAnswer, EaselRequest } from "./messages";

/** Client of the rendering process, which starts at the first request. */
export interface Artist {
  /** All pictures with their addresses, and errors of drawings that could not be loaded. */
  list(): Promise<Required<Pick<EaselAnswer, "pictures" | "faults">>>;
  /** The path of the rendered file. Renders the picture if it isn't cached. */
  file(address: string): Promise<string>;
  /** Ends the process. The next request starts a new one, which reads the drawings again. */
  stop(): void;
}

export function createArtist(root: string): Artist {
  let easel: Easel | undefined;
  const ask = (address?: string) => {
    easel ??= startEasel(root, () => {
      easel = undefined;
    });
    return easel.ask(address);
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
      easel?.retire();
      easel = undefined;
    },
  };
}

interface Easel {
  ask(address?: string): Promise<EaselAnswer>;
  /** Ends the process once all requests are answered. */
  retire(): void;
}

function startEasel(root: string, onLost: () => void): Easel {
  const child = fork(join(root, "art/render/easel.ts"), {
    cwd: root,
    execArgv: ["--import", "tsx"],
    env: { ...process.env, UV_THREADPOOL_SIZE: String(availableParallelism()) },
  });
  const waiting = new Map<number, (answer: EaselAnswer) => void>();
  let lastId = 0;
  let retired = false;

  /** An idle process must not keep a finished build or test run alive. */
  function settleDown() {
    if (waiting.size > 0) return;
    if (retired && child.connected) child.disconnect();
    child.unref();
    child.channel?.unref();
  }

  child.on("message", (answer: EaselAnswer) => {
    waiting.get(answer.id)?.(answer);
    waiting.delete(answer.id);
    settleDown();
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
      const request: EaselRequest = { id: ++lastId, address };
      return new Promise((resolve, reject) => {
        waiting.set(request.id, (answer) =>
          answer.error ? reject(new Error(answer.error)) : resolve(answer),
        );
        child.send(request);
      });
    },
    retire() {
      retired = true;
      settleDown();
    },
  };
}
