import { sessionToken } from "../session/sessionToken";
import { createRealtimeClient } from "./client";
import {
  CHANNEL_SIGNALS,
  type RealtimeClient,
  type RealtimeSocket,
  type Subscription,
} from "./protocol";
import { trackSocketTrust } from "./socketTrust";

/** A share of the one live connection, which all its users have in common. */
export interface ChannelLease {
  /** True after `disconnect`, or when another session has replaced this one. */
  readonly dead: boolean;
  readonly connector: { readonly socket: RealtimeSocket | null };
  /** A presence channel, which knows its members. */
  join(name: string): LeasedChannel;
  private(name: string): LeasedChannel;
  channel(name: string): LeasedChannel;
  /** Unsubscribes from one channel. Other leases keep theirs. */
  leave(name: string): void;
  /** Ends the lease. The last one closes the connection. */
  disconnect(): void;
}

/**
 * Event names are the server's, with a leading dot. Listeners are removed when the lease leaves the
 * channel.
 */
export interface LeasedChannel {
  // biome-ignore lint/suspicious/noExplicitAny: each listener declares its event's type.
  listen(event: string, callback: (data: any) => void): LeasedChannel;
  /** Without a callback, removes all listeners of this lease for the event. */
  // biome-ignore lint/suspicious/noExplicitAny: as above.
  stopListening(event: string, callback?: (data: any) => void): LeasedChannel;
  /**
   * Calls back with the current members now, if already subscribed, and after every new
   * subscription.
   */
  here<Member = unknown>(callback: (members: Member[]) => void): LeasedChannel;
  joining<Member = unknown>(callback: (member: Member) => void): LeasedChannel;
  leaving<Member = unknown>(callback: (member: Member) => void): LeasedChannel;
  /** Calls back if the server refuses the subscription. */
  error(callback: (problem: unknown) => void): LeasedChannel;
}

/** Takes a lease on the current session's connection, and opens it if there is none. */
export const leaseRealtime = createLeasing(
  (token) => {
    const client = createRealtimeClient(token);
    if (client.socket) trackSocketTrust(client.socket);
    return client;
  },
  () => sessionToken.get() ?? "",
);

interface RealtimeConnection {
  client: RealtimeClient;
  token: string;
  leases: number;
  channels: Map<string, SharedChannel>;
}

interface SharedChannel {
  subscription: Subscription;
  holders: Set<Holder>;
  listeners: Listener[];
}

interface Holder {
  released: boolean;
}

interface Listener {
  holder: Holder;
  event: string;
  callback: (data: never) => void;
}

/** `open` creates the connections. At most one is open at a time. */
export function createLeasing(
  open: (token: string) => RealtimeClient,
  currentToken: () => string,
): () => ChannelLease {
  let current: RealtimeConnection | null = null;

  function release(owner: RealtimeConnection, holder: Holder): void {
    const dead = holder.released || owner !== current;
    holder.released = true;
    if (dead) return;
    owner.leases -= 1;
    if (owner.leases > 0) {
      for (const name of owner.channels.keys()) dropHold(owner, holder, name);
    } else {
      current = null;
      owner.client.disconnect();
    }
  }

  return () => {
    const token = currentToken();
    if (current && current.token !== token) {
      const replaced = current;
      current = null;
      replaced.client.disconnect();
    }
    current ??= { client: open(token), token, leases: 0, channels: new Map() };
    const owner = current;
    owner.leases += 1;

    const holder: Holder = { released: false };
    const isDead = () => holder.released || owner !== current;
    const take = (prefix: string) => (name: string) =>
      isDead() ? INERT_CHANNEL : hold(owner, holder, name, prefix);
    return {
      get dead() {
        return isDead();
      },
      get connector() {
        return isDead() ? INERT_CONNECTOR : owner.client;
      },
      join: take("presence-"),
      private: take("private-"),
      channel: take(""),
      leave(name) {
        if (!isDead()) dropHold(owner, holder, name);
      },
      disconnect: () => release(owner, holder),
    };
  };
}

const INERT_CONNECTOR = Object.freeze({ socket: null });

const INERT_CHANNEL: LeasedChannel = {
  listen: () => INERT_CHANNEL,
  stopListening: () => INERT_CHANNEL,
  here: () => INERT_CHANNEL,
  joining: () => INERT_CHANNEL,
  leaving: () => INERT_CHANNEL,
  error: () => INERT_CHANNEL,
};

function hold(
  owner: RealtimeConnection,
  holder: Holder,
  name: string,
  prefix: string,
): LeasedChannel {
  const shared = owner.channels.get(name) ?? subscribe(owner, name, prefix);
  shared.holders.add(holder);

  const add = (event: string, callback: Listener["callback"]) => {
    if (shared.holders.has(holder)) shared.listeners.push({ holder, event, callback });
    return leased;
  };
  const leased: LeasedChannel = {
    listen: (event, callback) => add(wireEvent(event), callback),
    stopListening(event, callback) {
      shared.listeners = shared.listeners.filter(
        (entry) =>
          entry.holder !== holder ||
          entry.event !== wireEvent(event) ||
          (callback !== undefined && entry.callback !== callback),
      );
      return leased;
    },
    here(callback) {
      add(CHANNEL_SIGNALS.subscribed, callback);
      queueMicrotask(() => {
        const members = shared.holders.has(holder) ? shared.subscription.members() : null;
        if (members) callback(members as never);
      });
      return leased;
    },
    joining: (callback) => add(CHANNEL_SIGNALS.joining, callback),
    leaving: (callback) => add(CHANNEL_SIGNALS.leaving, callback),
    error: (callback) => add(CHANNEL_SIGNALS.error, callback),
  };
  return leased;
}

function subscribe(owner: RealtimeConnection, name: string, prefix: string): SharedChannel {
  const shared: SharedChannel = {
    holders: new Set(),
    listeners: [],
    subscription: owner.client.subscribe(prefix + name, (event, data) => {
      for (const entry of shared.listeners) {
        if (entry.event === event) entry.callback(data as never);
      }
    }),
  };
  owner.channels.set(name, shared);
  return shared;
}

function dropHold(owner: RealtimeConnection, holder: Holder, name: string): void {
  const shared = owner.channels.get(name);
  if (!shared?.holders.delete(holder)) return;
  shared.listeners = shared.listeners.filter((entry) => entry.holder !== holder);
  if (shared.holders.size > 0) return;
  owner.channels.delete(name);
  shared.subscription.leave();
}

/** The leading dot marks event names without a namespace. The protocol itself has no dot. */
function wireEvent(event: string): string {
  return event.replace(/^\./, "");
}
