import type { PlayerCard } from "@/domain/people";
import type { PlayerId } from "@/runtime/rules/state";

/** Who sits at a table: what its screens show of a player. */
export interface MatchSeat
  extends Pick<PlayerCard, "avatar" | "avatarUrl" | "appearance" | "username"> {
  /** The player id that the game's states use. */
  userId: PlayerId;
  /** 0-based. */
  seat: number;
  name: string;
  isBot?: boolean;
  /** Left or forfeited; the others may play on. */
  out?: boolean;
  /** Null or absent for a seat that no account plays. */
  publicId?: string | null;
  camp?: number;
  summit?: boolean;
}
