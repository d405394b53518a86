import { removeOldBuilds } from "./builds";
import { createLibrary } from "./library";
import { answerMessage } from "./messages";
import { type Asked, createAnswers, strategyFor } from "./routing";
import type { World } from "./site";
import { createTransfers } from "./transfers";

/** Written by the build. */
declare const __APP_ROUTES__: string[];

interface WorkerEvent {
  waitUntil(work: Promise<unknown>): void;
}

interface WorkerEvents {
  install: WorkerEvent;
  activate: WorkerEvent;
  fetch: WorkerEvent & Asked & { respondWith(response: Promise<Response>): void };
  message: WorkerEvent & MessageEvent & { source: { id?: string } | null };
}

interface WorkerScope {
  skipWaiting(): Promise<void>;
  clients: {
    claim(): Promise<void>;
    matchAll(which: object): Promise<{ id: string }[]>;
  };
  addEventListener<Name extends keyof WorkerEvents>(
    name: Name,
    listener: (event: WorkerEvents[Name]) => void,
  ): void;
}

const scope = globalThis as unknown as WorkerScope;
const world: World = {
  caches,
  fetch: (address, init) => fetch(address, init),
  origin: location.origin,
  // The build writes its token here when all of its files are there to be counted.
  build: "__QEB_BUILD_ID__",
  appRoutes: __APP_ROUTES__.map((route) => new RegExp(route)),
  now: () => performance.now(),
  async openTabs() {
    const tabs = await scope.clients.matchAll({ type: "window", includeUncontrolled: true });
    return tabs.map(({ id }) => id);
  },
};
const transfers = createTransfers(world);
const library = createLibrary(world, transfers);
const answers = createAnswers(world, transfers, library);

scope.addEventListener("install", (event) => {
  event.waitUntil(library.install().then(() => scope.skipWaiting()));
});

scope.addEventListener("activate", (event) => {
  event.waitUntil(removeOldBuilds(world).then(() => scope.clients.claim()));
});

scope.addEventListener("fetch", (event) => {
  const strategy = strategyFor(event.request, new URL(event.request.url), world);
  if (strategy !== "bypass") event.respondWith(answers[strategy](event));
});

scope.addEventListener("message", (event) => {
  const [port] = event.ports;
  const tab = event.source?.id ?? "";
  event.waitUntil(
    answerMessage(world, library, tab, event.data ?? {}).then((answer) => {
      if (answer !== undefined) port?.postMessage(answer);
    }),
  );
});
