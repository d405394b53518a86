/*
 * Accepts WebSocket connections, tracks which channels they are in, and passes events to them and
 * to listeners inside the process. A client connects, receives its id, has it signed through
 * `authorise`, and subscribes with that signature. Members of presence channels are not stored as
 * a list: `membersOf` works them out from connections and polling players. Joining and leaving
 * therefore compare the members before or after a change to decide whether to announce it.
 */
import { createHmac, randomBytes, randomInt, timingSafeEqual } from "node:crypto";
import type { IncomingMessage } from "node:http";
import type { Duplex } from "node:stream";
import { type WebSocket, WebSocketServer } from "ws";
import { serverClock } from "./clock";
import { textOf } from "./fields";

/** The publish/subscribe service. Uses the wire protocol of the client library. */
export interface Realtime {
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): void;
  /** Sends an event to all subscribers of the channel. */
  publish(channel: string, event: string, data: unknown): void;
  /** Subscribes from inside this process. Returns a function that unsubscribes. */
  listen(channel: string, callback: ChannelListener): () => void;
  /** Signs the permission for one connection to enter one private or presence channel. */
  authorise(socketId: string, channel: string, member?: Member): { auth: string };
  /**
   * Counts a player as present although they have no live connection, because they poll instead.
   * The presence ends when the polling stops.
   */
  attend(channel: string, member: Member): void;
  /** Removes a player from a presence channel, on all their devices. */
  expel(channel: string, userId: string): void;
  /** Closes the connections with these ids. */
  cut(ids: ReadonlySet<string>): void;
  /** Closes all connections. */
  drop(): void;
}

/** How a player appears to the other members of a presence channel. */
export interface Member {
  user_id: string;
  user_info: Record<string, unknown>;
}

export type ChannelListener = (event: string, data: unknown) => void;

interface Connection {
  id: string;
  socket: WebSocket;
  /** Subscribed channels; the member is null except in presence channels. */
  channels: Map<string, Member | null>;
}

/** A player who is present by polling. */
interface PollingMember {
  channel: string;
  member: Member;
  /** Cancels the timer that ends the presence. */
  cancel(): void;
}

/** A parsed client message. Missing or invalid parts are empty strings. */
interface Message {
  event: string;
  channel: string;
  auth: string;
  memberText: string;
}

/** Clients send a ping after this long without a message. */
const ACTIVITY_SECONDS = 30;
/** Tables poll every three seconds; one request may get lost. */
const POLL_TIMEOUT_MS = 8000;
const MAX_MESSAGE_BYTES = 64 * 1024;
const UNKNOWN_APP = 4001;
const UNAUTHORISED = 4009;

export function createRealtime(key: string): Realtime {
  // New for each server, so a signature from an earlier run is not accepted.
  const secret = randomBytes(32);
  const connections = new Set<Connection>();
  const pollingMembers = new Map<string, PollingMember>();
  const listeners = new Set<{ channel: string; callback: ChannelListener }>();
  // Has no port of its own: the host server passes its upgrade requests to `upgrade`.
  const sockets = new WebSocketServer({ noServer: true, maxPayload: MAX_MESSAGE_BYTES });

  function accept(socket: WebSocket, request: IncomingMessage): void {
    // Without a listener, an error event on the socket would be thrown and could end the process.
    socket.on("error", () => socket.terminate());
    if (!request.url?.startsWith(`/app/${key}?`)) {
      send(socket, "pusher:error", { code: UNKNOWN_APP, message: "Unknown application key" });
      socket.close(UNKNOWN_APP);
      return;
    }
    // Two numbers joined by a dot, such as "123.456", the form of id that the protocol uses.
    const id = `${randomInt(1e9)}.${randomInt(1e9)}`;
    const connection: Connection = { id, socket, channels: new Map() };
    connections.add(connection);
    socket.on("message", (message) => receive(connection, String(message)));
    socket.on("close", () => {
      // Must come first. Otherwise `leave` would still count the channels not yet left, and a
      // player's other entries could not be told apart from this one.
      connections.delete(connection);
      // `leave` deletes from the map during the loop, which a Map permits.
      for (const channel of connection.channels.keys()) leave(connection, channel);
    });
    const greeting = { socket_id: id, activity_timeout: ACTIVITY_SECONDS };
    send(socket, "pusher:connection_established", greeting);
  }

  // Messages that can't be parsed are null here and are ignored, as are events with other names.
  function receive(connection: Connection, text: string): void {
    const message = readMessage(text);
    if (message?.event === "pusher:ping") send(connection.socket, "pusher:pong", {});
    if (message?.event === "pusher:subscribe") join(connection, message);
    if (message?.event === "pusher:unsubscribe") leave(connection, message.channel);
  }

  function join(connection: Connection, { channel, auth, memberText }: Message): void {
    // A repeated subscription gets no second welcome and no second announcement.
    if (!channel || connection.channels.has(channel)) return;
    // The signature covers the connection id, the channel and the member text, so it can't be
    // reused for another connection, channel or player.
    if (needsSignature(channel) && !same(auth, sign(connection.id, channel, memberText))) {
      const message = `Not allowed into ${channel}`;
      send(connection.socket, "pusher:error", { code: UNAUTHORISED, message });
      return;
    }
    // Parsed only after the signature check, so the text is one that `authorise` wrote.
    const member = isPresence(channel) && memberText ? (JSON.parse(memberText) as Member) : null;
    // Must be worked out before the member is added below. A player who joins with a second device
    // is already present and is not announced again.
    const isNew = member && !membersOf(channel).has(member.user_id);
    connection.channels.set(channel, member);
    // Read again, so that the welcome also lists the newcomer.
    const members = membersOf(channel);
    const presence = {
      count: members.size,
      ids: [...members.keys()],
      hash: Object.fromEntries(members),
    };
    const welcome = member ? { presence } : {};
    send(connection.socket, "pusher_internal:subscription_succeeded", welcome, channel);
    // The new connection is left out, because its welcome already lists the player.
    if (isNew) publish(channel, "pusher_internal:member_added", member, connection);
  }

  function leave(connection: Connection, channel: string): void {
    // Read before the deletion, as it is needed for the announcement.
    const member = connection.channels.get(channel);
    connection.channels.delete(channel);
    if (member) announceLeaving(channel, member);
  }

  function announceLeaving(channel: string, { user_id }: Member): void {
    // The player may still be present with another device or by polling. Callers must remove the
    // entry first, or this would find it and announce nothing.
    if (membersOf(channel).has(user_id)) return;
    publish(channel, "pusher_internal:member_removed", { user_id });
  }

  // Call this on each poll. The first one announces the player, and later ones only extend the
  // presence: after polls at 0, 3 and 6 seconds it ends at 14.
  function attend(channel: string, member: Member): void {
    const { user_id } = member;
    // A live connection already makes the player present, so no timer is needed.
    const listens = [...connections].some(
      ({ channels }) => channels.get(channel)?.user_id === user_id,
    );
    if (listens) return;
    const key = `${channel} ${user_id}`;
    const before = pollingMembers.get(key);
    before?.cancel();
    const cancel = serverClock.after(POLL_TIMEOUT_MS, () => {
      // Deleted before the announcement, which is skipped while the player still counts as a
      // member.
      pollingMembers.delete(key);
      announceLeaving(channel, member);
    });
    pollingMembers.set(key, { channel, member, cancel });
    if (!before) publish(channel, "pusher_internal:member_added", member);
  }

  // Takes the channel away from the player's connections but leaves them open. They are no longer
  // subscribed when the announcement goes out, so only the others receive it.
  function expel(channel: string, userId: string): void {
    const held = [...connections].filter(
      ({ channels }) => channels.get(channel)?.user_id === userId,
    );
    // All entries belong to the same player, so the first one is enough. It must be read before
    // the loop deletes it.
    const member = held[0]?.channels.get(channel);
    for (const { channels } of held) channels.delete(channel);
    if (member) announceLeaving(channel, member);
  }

  /** Keyed by player, because one player can be connected with several devices. */
  function membersOf(channel: string): Map<string, Member["user_info"]> {
    const members = new Map<string, Member["user_info"]>();
    for (const { channels } of connections) {
      const member = channels.get(channel);
      if (member) members.set(member.user_id, member.user_info);
    }
    // Polling players come second, so their info replaces that of a connection with the same user
    // id.
    for (const { channel: memberChannel, member } of pollingMembers.values()) {
      if (memberChannel === channel) members.set(member.user_id, member.user_info);
    }
    return members;
  }

  // Reaches the subscribed connections first, then the listeners in this process. `except` applies
  // to connections only.
  function publish(channel: string, event: string, data: unknown, except?: Connection): void {
    for (const connection of connections) {
      if (connection === except || !connection.channels.has(channel)) continue;
      send(connection.socket, event, data, channel);
    }
    for (const listener of listeners)
      if (listener.channel === channel) listener.callback(event, data);
  }

  function sign(socketId: string, channel: string, memberText = ""): string {
    // Empty parts are dropped, so a private channel signs "1.2:private-x" without a trailing
    // colon, while a presence channel adds the member text.
    const signed = [socketId, channel, memberText].filter(Boolean).join(":");
    return `${key}:${createHmac("sha256", secret).update(signed).digest("hex")}`;
  }

  return {
    // Wrapped so that callers outside can't pass `except`.
    publish: (channel, event, data) => publish(channel, event, data),
    listen(channel, callback) {
      // A new object for each call, so the same callback can listen twice and each subscription
      // ends separately.
      const listener = { channel, callback };
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    upgrade: (request, socket, head) =>
      sockets.handleUpgrade(request, socket, head, (opened) => accept(opened, request)),
    authorise(socketId, channel, member) {
      if (!member) return { auth: sign(socketId, channel) };
      // The client must send back exactly this text as `channel_data`. Writing the same object
      // differently would change the signature.
      const text = JSON.stringify(member);
      return { auth: sign(socketId, channel, text), channel_data: text };
    },
    attend,
    expel,
    cut(ids) {
      // Ids without an open connection are ignored. The `close` handler in `accept` then removes
      // the connection and announces the player's leaving.
      for (const { id, socket } of connections) if (ids.has(id)) socket.terminate();
    },
    drop() {
      for (const { socket } of connections) socket.terminate();
    },
  };
}

/** Whether subscribing needs a signature. */
function needsSignature(channel: string): boolean {
  return channel.startsWith("private-") || isPresence(channel);
}

export function isPresence(channel: string): boolean {
  return channel.startsWith("presence-");
}

function send(socket: WebSocket, event: string, data: unknown, channel?: string): void {
  // The protocol carries `data` as JSON text inside the JSON message. An undefined `channel` is
  // left out by `stringify`.
  socket.send(JSON.stringify({ event, channel, data: JSON.stringify(data) }));
}

function readMessage(text: string): Message | null {
  try {
    const { event, data } = JSON.parse(text);
    // Clients may send `data` as an object or as JSON text.
    const said = typeof data === "string" ? JSON.parse(data) : data;
    return {
      event: textOf(event),
      channel: textOf(said?.channel),
      auth: textOf(said?.auth),
      memberText: textOf(said?.channel_data),
    };
  } catch {
    return null;
  }
}

function same(given: string, right: string): boolean {
  const [one, other] = [Buffer.from(given), Buffer.from(right)];
  // `timingSafeEqual` throws if the lengths differ, so they are compared first.
  return one.length === other.length && timingSafeEqual(one, other);
}
