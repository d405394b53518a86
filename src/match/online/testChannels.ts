/*
 * Replaces the realtime client in tests. Entering a channel records its name and gathers the
 * callbacks registered on it, and `say` runs the callbacks of one event. The code under test gets
 * `echo`, while the test reads `open` and calls `say`; both sides share the same array and map.
 */
import type { ChannelLease, LeasedChannel } from "@/core/realtime/lease";
import type { RealtimeSocket } from "@/core/realtime/protocol";

type Listener = { event: string; callback: (data: never) => void };

/** A fake live connection, whose events are sent by the test. */
export function createChannels(socket: RealtimeSocket | null = null) {
  const open: string[] = [];
  const listeners = new Map<string, Listener[]>();

  function enter(name: string): LeasedChannel {
    const heard: Listener[] = [];
    const hear = (event: string) => (callback: Listener["callback"]) => {
      heard.push({ event, callback });
      return channel;
    };
    const channel: LeasedChannel = {
      listen: (event, callback) => hear(event)(callback),
      stopListening: () => channel,
      here: hear("here"),
      joining: hear("joining"),
      leaving: hear("leaving"),
      error: () => channel,
    };
    open.push(name);
    listeners.set(name, heard);
    return channel;
  }

  const echo: ChannelLease = {
    dead: false,
    connector: { socket },
    join: enter,
    private: enter,
    channel: enter,
    leave(name) {
      open.splice(open.indexOf(name), 1);
      listeners.delete(name);
    },
    disconnect: () => {},
  };
  return {
    echo,
    open,
    say(event: string, data?: unknown) {
      // `flat` copies the callbacks of all channels into a new array, so a callback can enter or
      // leave a channel without disturbing this loop.
      for (const listener of [...listeners.values()].flat()) {
        if (listener.event === event) listener.callback(data as never);
      }
    },
  };
}
