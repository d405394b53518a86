/**
 * Sends a message to the service worker. Returns its answer, or null after `limitMs` or without a
 * worker.
 */
export async function askWorker(message: object, limitMs: number): Promise<unknown> {
  const registration = await navigator.serviceWorker?.getRegistration();
  const worker = registration?.active;
  return worker ? askOne(worker, message, limitMs) : null;
}

export async function askOne(
  worker: Pick<ServiceWorker, "postMessage">,
  message: object,
  limitMs: number,
): Promise<unknown> {
  const { port1, port2 } = new MessageChannel();
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    return await new Promise((resolve) => {
      port1.onmessage = ({ data }) => resolve(data);
      timer = setTimeout(resolve, limitMs, null);
      worker.postMessage(message, [port2]);
    });
  } finally {
    clearTimeout(timer);
    port1.close();
  }
}
