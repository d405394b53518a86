import type { Page } from "playwright-core";
import { expect, inject } from "vitest";
import { call, type Player, phoneOf } from "./players";

/**
 * A phone that receives push messages. Browsers can't subscribe to push services without the
 * internet, so this uses a mailbox of the local server, and passes its messages on to the real
 * service worker.
 */
export interface PushPhone {
  page: Page;
  /** How often the page has asked for permission to show notifications. */
  asked(): number;
  /**
   * Waits for at least one message, delivers all that have arrived, and waits until they are shown.
   */
  receive(): Promise<void>;
  /** Delivers the last message again. */
  receiveAgain(): Promise<void>;
  /** The notifications that the phone currently shows. */
  shown(): Promise<string[]>;
  /** Taps on the first notification. */
  tap(): Promise<void>;
}

const url = inject("builtUrl");

export async function openPushPhone(player: Player, path: string): Promise<PushPhone> {
  const page = await phoneOf(player);
  const context = page.context();
  let asked = 0;
  let last: unknown = null;
  await context.exposeFunction("answerAsPlayer", async () => {
    asked += 1;
    await context.grantPermissions(["notifications"]);
  });
  await context.addInitScript(subscribeToMailbox);
  const comesUp = context.waitForEvent("serviceworker");
  await page.goto(url + path);
  const worker = await comesUp;
  await worker.evaluate(countShown);
  const countNow = () =>
    worker.evaluate(() => (globalThis as unknown as ServiceWorkerGlobal).count);

  const devtools = await context.newCDPSession(page);
  const registered = new Promise<string>((resolve) => {
    devtools.on("ServiceWorker.workerRegistrationUpdated", ({ registrations: [first] }) => {
      if (first) resolve(first.registrationId);
    });
  });
  await devtools.send("ServiceWorker.enable");
  const registrationId = await registered;
  const deliver = (message: unknown) =>
    devtools.send("ServiceWorker.deliverPushMessage", {
      origin: new URL(url).origin,
      registrationId,
      data: JSON.stringify(message),
    });

  return {
    page,
    asked: () => asked,
    async receive() {
      const id = await page.evaluate(() => JSON.parse(localStorage.getItem("mailbox")!).id);
      for (;;) {
        const { messages } = await call<{ messages: unknown[] }>(
          "GET",
          `/__platform/mailboxes/${id}`,
        );
        const before = await countNow();
        for (const message of messages) {
          last = message;
          await deliver(message);
        }
        if (messages.length > 0) {
          return expect.poll(countNow).toBe(before + messages.length);
        }
        await page.waitForTimeout(50);
      }
    },
    receiveAgain: async () => void (await deliver(last)),
    shown: () =>
      worker.evaluate(async () => {
        const { registration } = globalThis as unknown as ServiceWorkerGlobal;
        return (await registration.getNotifications()).map(({ body }) => body);
      }),
    tap: () =>
      worker.evaluate(async () => {
        const { registration, dispatchEvent, NotificationEvent } =
          globalThis as unknown as ServiceWorkerGlobal;
        const [notification] = await registration.getNotifications();
        dispatchEvent(new NotificationEvent("notificationclick", { notification }));
      }),
  };
}

interface ServiceWorkerGlobal {
  /** Number of notifications shown so far. */
  count: number;
  registration: ServiceWorkerRegistration;
  dispatchEvent(event: Event): boolean;
  NotificationEvent: new (type: string, init: object) => Event;
}

/**
 * Counts calls instead of using `getNotifications()`: calling that while a notification is being
 * shown makes the browser lose it.
 */
function countShown(): void {
  const scope = globalThis as unknown as ServiceWorkerGlobal;
  const { registration } = scope;
  const show = registration.showNotification.bind(registration);
  scope.count = 0;
  registration.showNotification = async (...given) => {
    await show(...given);
    scope.count += 1;
  };
}

/** Runs in the page before its own scripts. */
function subscribeToMailbox(): void {
  if (location.protocol === "about:") return;
  const KEY = "mailbox";
  const call = (method: string, path = "", body?: object) =>
    fetch(`/__platform/mailboxes${path}`, {
      method,
      headers: { "Content-Type": "application/json" },
      body: body && JSON.stringify(body),
    });
  function held() {
    const box = JSON.parse(localStorage.getItem(KEY) ?? "null");
    if (!box) return null;
    const key = atob(box.sender.replace(/-/g, "+").replace(/_/g, "/"));
    return {
      options: { applicationServerKey: Uint8Array.from(key, (mark) => mark.charCodeAt(0)).buffer },
      toJSON: () => ({ endpoint: box.endpoint, keys: box.keys }),
      async unsubscribe() {
        localStorage.removeItem(KEY);
        return (await call("DELETE", `/${box.id}`)).ok;
      },
    };
  }
  Object.assign(PushManager.prototype, {
    getSubscription: async () => held(),
    async subscribe({ applicationServerKey: sender }: { applicationServerKey: string }) {
      const box = await (await call("POST", "", { sender })).json();
      localStorage.setItem(KEY, JSON.stringify({ ...box, sender }));
      return held();
    },
  });
  const { answerAsPlayer } = globalThis as unknown as { answerAsPlayer(): Promise<void> };
  Notification.requestPermission = () => answerAsPlayer().then(() => "granted");
}
