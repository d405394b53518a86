import type { PushPayload } from "@/push/pushMessage";

/** The service worker's record: the registration whose messages it may show, and the last tap. */
export interface PushWorkerRecord {
  /**
   * Changes with every new registration, so that late messages of an earlier one can be ignored.
   */
  revision: string;
  marker: PushMarker | null;
  /** A tap that no page has handled yet. `at` is in epoch milliseconds. */
  pending: { payload: PushPayload; at: number } | null;
}

/** A registration with the server, and the session that created it. */
export interface PushMarker {
  v: 1;
  sessionRef: string;
  generation: string;
}

export interface PushRecords {
  read(): Promise<PushWorkerRecord>;
  /** Stores the changed record if `change` returns true. Resolves to the same value. */
  change(change: (record: PushWorkerRecord) => boolean): Promise<boolean>;
}

const DATABASE = "tarnivo-push";
const STORE = "intent";
const KEY = "current";
const NEW_RECORD: PushWorkerRecord = { revision: "initial", marker: null, pending: null };

export function openPushRecords(factory: IDBFactory): PushRecords {
  let opened: Promise<IDBDatabase> | null = null;

  function database(): Promise<IDBDatabase> {
    opened ??= open(factory).catch((error) => {
      opened = null;
      throw error;
    });
    return opened;
  }

  /** Resolves when the transaction has been written. */
  async function transact<Result>(
    mode: IDBTransactionMode,
    run: (record: PushWorkerRecord, store: IDBObjectStore) => Result,
  ): Promise<Result> {
    const transaction = (await database()).transaction(STORE, mode);
    return new Promise((resolve, reject) => {
      let result: Result;
      const store = transaction.objectStore(STORE);
      const held = store.get(KEY);
      held.onsuccess = () => {
        result = run({ ...NEW_RECORD, ...held.result }, store);
      };
      transaction.oncomplete = () => resolve(result);
      transaction.onerror = () => reject(new Error("push_storage"));
      transaction.onabort = () => reject(new Error("push_storage"));
    });
  }

  return {
    read: () => transact("readonly", (record) => record),
    change: (change) =>
      transact("readwrite", (record, store) => {
        const isChanged = change(record);
        if (isChanged) store.put(record, KEY);
        return isChanged;
      }),
  };
}

function open(factory: IDBFactory): Promise<IDBDatabase> {
  return new Promise((resolve, reject) => {
    const request = factory.open(DATABASE, 1);
    request.onupgradeneeded = () => request.result.createObjectStore(STORE);
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(new Error("push_storage"));
    request.onblocked = () => reject(new Error("push_storage"));
  });
}
