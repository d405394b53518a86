import type { Clock } from "@/core/clock";
import type { LeasedChannel } from "@/core/realtime/lease";
import type { PlayerId } from "@/runtime/rules/state";
import type { MatchSnapshot } from "./records";

interface PresenceSetting {
  channel: LeasedChannel;
  snapshot: MatchSnapshot;
  myUserId: PlayerId | null;
  clock: Clock;
  /** The seats of players who are disconnected. */
  onSeatsChanged(seats: number[]): void;
}

/**
 * Players who haven't connected yet may still be loading the table. They are reported as missing
 * only after this time.
 */
const ARRIVAL_MS = 10_000;

/**
 * Reports which players are missing, starting with the channel's first list of members. Returns a
 * function that cancels the timer; the listeners end with the channel.
 */
export function followPresence(setting: PresenceSetting): () => void {
  const { channel, snapshot, myUserId, clock, onSeatsChanged } = setting;
  const expected = expectedPlayers(snapshot, myUserId);
  const arrived = new Set<PlayerId>();
  let present: Set<PlayerId> | null = null;
  let awaitsOthers = true;

  function report(): void {
    if (!present) return;
    const here = present;
    const missing = expected.filter(
      ({ userId }) => !here.has(userId) && (arrived.has(userId) || !awaitsOthers),
    );
    onSeatsChanged(missing.map(({ seat }) => seat));
  }

  function enter(members: readonly { id: PlayerId }[]): void {
    for (const { id } of members) {
      present?.add(id);
      arrived.add(id);
    }
    report();
  }

  channel
    .here<{ id: PlayerId }>((members) => {
      present = new Set();
      enter(members);
    })
    .joining<{ id: PlayerId }>((member) => enter([member]))
    .leaving<{ id: PlayerId }>(({ id }) => {
      present?.delete(id);
      report();
    });
  return clock.after(ARRIVAL_MS, () => {
    awaitsOthers = false;
    report();
  });
}

/** The other people at the table, in seat order. */
function expectedPlayers({ players, presenceSeats }: MatchSnapshot, myUserId: PlayerId | null) {
  const isExpected = ({ seat, isBot }: MatchSnapshot["players"][number]) =>
    presenceSeats ? presenceSeats.includes(seat) : isBot !== true;
  return players.filter((player) => player.userId !== myUserId && isExpected(player));
}
