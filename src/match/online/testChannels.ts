import type { ChannelLease, LeasedChannel } from "@/core/realtime/lease";

/** A lease whose channels say what the test says. */
export function createChannels() {
  const hears = new Map<string, (data: never) => void>();
  const open: string[] = [];
  const channel: LeasedChannel = {
    listen: (event, callback) => hear(event, callback),
    stopListening: () => channel,
    here: (callback) => hear("here", callback),
    joining: (callback) => hear("joining", callback),
    leaving: (callback) => hear("leaving", callback),
    error: () => channel,
  };
  function hear(event: string, callback: (data: never) => void) {
    hears.set(event, callback);
    return channel;
  }
  const enter = (name: string) => {
    open.push(name);
    return channel;
  };
  const echo: ChannelLease = {
    dead: false,
    connector: { socket: null },
    join: enter,
    private: enter,
    channel: enter,
    leave: (name) => open.splice(open.indexOf(name), 1),
    disconnect: () => {},
  };
  return { echo, open, say: (event: string, data?: unknown) => hears.get(event)!(data as never) };
}
