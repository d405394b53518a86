import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { createServer } from "node:net";

/*
 * Drives WebKit, the engine of iPhones, as packaged by Debian. Uses plain WebDriver requests, with
 * a virtual display for each phone.
 */

/** A phone with WebKit. Each `open` starts without stored data. */
export interface WebKitPhone {
  open(url: string): Promise<void>;
  /** Runs a function in the page. Arguments and result must be serialisable. */
  evaluate<Args extends unknown[], Result>(
    run: (...args: Args) => Result,
    ...args: Args
  ): Promise<Awaited<Result>>;
  /** Presses the points one after the other. */
  press(points: readonly Point[]): Promise<void>;
  screenshot(): Promise<Buffer>;
  close(): void;
}

export interface Point {
  x: number;
  y: number;
}

const WIDTH = 360;
const HEIGHT = 740;
/**
 * Timeout for requests to windows that stop responding, which happens now and then. A new window is
 * opened then.
 */
const SILENT_MS = 30_000;
const PRESS_MS = 40;

const BROWSER_OPTIONS = {
  pageLoadStrategy: "eager",
  // In full screen there is no toolbar, which would need more width than a phone has.
  "webkitgtk:browserOptions": { args: ["--automation", "--full-screen"] },
};

export async function startWebKit(): Promise<WebKitPhone> {
  // One display per window, so that every window has the focus.
  const screen = start("Xvfb", [
    "-displayfd",
    "3",
    "-screen",
    "0",
    `${WIDTH}x${HEIGHT}x24`,
    "-nolisten",
    "tcp",
  ]);
  const [display] = await once(screen.stdio[3]!, "data");
  const port = await freePort();
  const driver = start("WebKitWebDriver", [`--port=${port}`, "--replace-on-new-session"], {
    DISPLAY: `:${String(display).trim()}`,
    // GPU rendering gives wrong pictures here.
    WEBKIT_SKIA_ENABLE_CPU_RENDERING: "1",
    // Otherwise each window leaves a message bus process running.
    DBUS_SESSION_BUS_ADDRESS: "disabled:",
    NO_AT_BRIDGE: "1",
  });
  let session = "";

  async function ask<Answer>(method: string, path: string, body?: object): Promise<Answer> {
    const answer = await fetch(`http://127.0.0.1:${port}/session${path}`, {
      method,
      body: body && JSON.stringify(body),
      signal: AbortSignal.timeout(SILENT_MS),
    });
    const { value } = (await answer.json()) as { value: Answer & { error?: string } };
    if (!answer.ok) throw new Error(`${method} ${path}: ${value.error}`);
    return value;
  }

  const phone: WebKitPhone = {
    async open(url) {
      const { sessionId } = await ask<{ sessionId: string }>("POST", "", {
        capabilities: { alwaysMatch: BROWSER_OPTIONS },
      });
      session = `/${sessionId}`;
      await ask("POST", `${session}/window/rect`, { x: 0, y: 0, width: WIDTH, height: HEIGHT });
      await ask("POST", `${session}/url`, { url });
    },
    evaluate: (run, ...args) =>
      ask("POST", `${session}/execute/sync`, {
        script: `return (${run})(...arguments)`,
        args,
      }),
    async press(points) {
      const actions = points.flatMap(({ x, y }) => [
        { type: "pointerMove", duration: 0, x: Math.round(x), y: Math.round(y) },
        { type: "pointerDown", button: 0 },
        { type: "pause", duration: PRESS_MS },
        { type: "pointerUp", button: 0 },
      ]);
      await ask("POST", `${session}/actions`, {
        actions: [{ type: "pointer", id: "finger", parameters: { pointerType: "mouse" }, actions }],
      });
    },
    screenshot: async () =>
      Buffer.from(await ask<string>("GET", `${session}/screenshot`), "base64"),
    close() {
      end(driver);
      end(screen);
    },
  };
  return phone;
}

function start(program: string, args: string[], env: Record<string, string> = {}): ChildProcess {
  return spawn(program, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "ignore", "ignore", "pipe"],
    // In a process group of its own, so that `end` can stop all its child processes.
    detached: true,
  });
}

function end({ pid }: ChildProcess): void {
  if (pid) process.kill(-pid);
}

async function freePort(): Promise<number> {
  const server = createServer().listen(0, "127.0.0.1");
  await once(server, "listening");
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}
