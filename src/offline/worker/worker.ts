/*
 * Connects the parts of the service worker with the browser. It wraps the browser's caches,
 * network, clock and tabs in one `World`, builds the downloads, the library, the answers and the
 * push handling on it, and then registers the listeners. They are registered while the script
 * first runs, because the browser expects that in order to wake the worker for an event. The
 * listeners hand their promises to the event, since the browser may otherwise stop the worker
 * before the work is done.
 */
import { removeOldBuilds } from "./builds";
import { createLibrary } from "./library";
import { answerMessage } from "./messages";
import { createPush, type PushScope } from "./push";
import { openPushRecords } from "./pushRecord";
import { createAnswers, type FetchEventParts, strategyFor } from "./routing";
import type { World } from "./site";
import { createTransfers } from "./transfers";

/** Replaced during the build. */
declare const __APP_ROUTES__: string[];

interface WorkerEvent {
  waitUntil(work: Promise<unknown>): void;
}

interface WorkerEvents {
  install: WorkerEvent;
  activate: WorkerEvent;
  fetch: WorkerEvent & FetchEventParts & { respondWith(response: Promise<Response>): void };
  message: WorkerEvent & MessageEvent & { source: { id?: string; url?: string } | null };
  push: WorkerEvent & { data: { json(): unknown } | null };
  notificationclick: WorkerEvent & { notification: Notification };
  pushsubscriptionchange: WorkerEvent;
}

type Tab = Awaited<ReturnType<PushScope["windows"]>>[number];

interface WorkerScope {
  skipWaiting(): Promise<void>;
  clients: {
    claim(): Promise<void>;
    matchAll(which: object): Promise<(Tab & { id: string })[]>;
    openWindow(path: string): Promise<unknown>;
  };
  registration: ServiceWorkerRegistration;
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
  // The build replaces this by its token, once all files exist and their digest is known.
  build: "__QEB_BUILD_ID__",
  appRoutes: __APP_ROUTES__.map((route) => new RegExp(route)),
  // Unlike `Date.now`, this clock doesn't jump when the device's time is changed. Push gets
  // `Date.now`, because its records hold epoch milliseconds.
  now: () => performance.now(),
  // `tabs` is declared further down, which works because this runs only when it is called.
  openTabs: async () => (await tabs()).map(({ id }) => id),
};
/**
 * Includes tabs that this worker doesn't control yet, such as those opened under an earlier one.
 */
const tabs = () => scope.clients.matchAll({ type: "window", includeUncontrolled: true });
const transfers = createTransfers(world);
const library = createLibrary(world, transfers);
const answers = createAnswers(world, transfers, library);
const push = createPush({
  records: openPushRecords(indexedDB),
  windows: tabs,
  openWindow: (path) => scope.clients.openWindow(path),
  show: (title, options) => scope.registration.showNotification(title, options),
  async closeShown() {
    for (const shown of await scope.registration.getNotifications()) shown.close();
  },
  async unsubscribe() {
    // Without a push manager or a subscription there is nothing to cancel, and the call simply
    // resolves.
    const subscription = await scope.registration.pushManager?.getSubscription();
    await subscription?.unsubscribe();
  },
  now: Date.now,
});

scope.addEventListener("install", (event) => {
  // `skipWaiting` runs only after a complete installation. If that rejects, the browser discards
  // this worker and keeps the earlier one.
  event.waitUntil(library.install().then(() => scope.skipWaiting()));
});

scope.addEventListener("activate", (event) => {
  event.waitUntil(removeOldBuilds(world).then(() => scope.clients.claim()));
});

scope.addEventListener("fetch", (event) => {
  const strategy = strategyFor(event.request, new URL(event.request.url), world);
  // `respondWith` must be called before the listener returns, so the strategy is chosen without
  // waiting. If it isn't called, the browser sends the request itself.
  if (strategy !== "bypass") event.respondWith(answers[strategy](event));
  // When a page closes, the browser drops its `keepalive` requests unless the worker sends them.
  else if (event.request.keepalive) event.respondWith(fetch(event.request));
});

scope.addEventListener("message", (event) => {
  const [port] = event.ports;
  // A message without a source gets an empty `url`, so its push requests are answered with
  // `false`.
  const { id = "", url = "" } = event.source ?? {};
  const message = event.data ?? {};
  const isPush = String(message.type).startsWith("PUSH_");
  // Other service workers can also send messages. They have no `url`, and must not control
  // notifications.
  const answer = !isPush
    ? answerMessage(world, library, id, message)
    : url.startsWith(`${location.origin}/`)
      ? push.answer(message)
      : Promise.resolve(false);
  event.waitUntil(
    answer.then((said) => {
      // `undefined` means that there is no reply, while `false` is sent. Senders that passed no
      // port get nothing.
      if (said !== undefined) port?.postMessage(said);
    }),
  );
});

scope.addEventListener("push", (event) => event.waitUntil(push.received(event.data)));

scope.addEventListener("notificationclick", (event) =>
  event.waitUntil(push.clicked(event.notification)),
);

scope.addEventListener("pushsubscriptionchange", (event) => event.waitUntil(push.lost()));
