import type { PlayerCard } from "@/domain/people";
import type { PlayerId } from "@/runtime/rules/state";

export interface MatchSeat
  extends Pick<PlayerCard, "avatar" | "avatarUrl" | "appearance" | "username"> {
  /** The player id used in game states. */
  userId: PlayerId;
  /** 0-based. */
  seat: number;
  name: string;
  isBot?: boolean;
  /** Left or forfeited; the others may play on. */
  out?: boolean;
  /** Null or absent if the seat's player has no account. */
  publicId?: string | null;
  camp?: number;
  summit?: boolean;
}
