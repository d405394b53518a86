import { fork } from "node:child_process";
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
    rest() {
      easel?.retire();
      easel = undefined;
    },
  };
}

interface Easel {
  ask(address?: string): Promise<EaselAnswer>;
  /** Ends the process as soon as nobody waits for it. */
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

  /** An idle easel never keeps a finished build or test run alive. */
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
