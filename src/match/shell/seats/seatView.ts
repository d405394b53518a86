import type { SeatPresentation } from "@/runtime/contract";
import type { PlayerId } from "@/runtime/rules/state";
import type { MatchSeat } from "../../matchSeat";

export type SeatConnection = "online" | "reconnecting" | "disconnected" | "bot";

/** Whose side a seat is on, as seen by the viewer, in a team game. */
export type SeatSide = "self" | "partner" | "rival";

export interface SeatView
  extends Pick<MatchSeat, "avatar" | "avatarUrl" | "appearance" | "camp" | "summit">,
    Omit<SeatPresentation, "playerId"> {
  playerId: PlayerId;
  publicId: string | null;
  name: string;
  isBot: boolean;
  isYou: boolean;
  connection: SeatConnection;
  active: boolean;
  /** A bot is choosing the move, for itself or in a turn that the player has missed. */
  thinking: boolean;
  missedTurns: number;
  /** Has won the finished game. */
  won: boolean;
  /** Left the table while the others play on. */
  out: boolean;
  /** Null without teams, and for viewers without a team. */
  side: SeatSide | null;
}

/** The part of a seat that doesn't change from move to move. */
export type SeatHolder = Omit<
  SeatView,
  "active" | "thinking" | "missedTurns" | "metric" | "detail" | "pieces"
>;

export function seatHolder({
  active,
  thinking,
  missedTurns,
  metric,
  detail,
  pieces,
  ...holder
}: SeatView): SeatHolder {
  return holder;
}

interface SeatSources {
  roster: readonly MatchSeat[];
  presentation: readonly SeatPresentation[];
  activeSeats: readonly number[];
  absentSeats: readonly number[];
  connection: "live" | "degraded";
  myUserId: PlayerId | null;
  missedTurns: Readonly<Record<PlayerId, number>>;
  /** The name of a seat whose player has none. */
  fallbackName: (seat: number, isBot: boolean) => string;
  thinking?: readonly PlayerId[];
  winners?: readonly PlayerId[];
}

/** Returns the seats in table order. */
export function buildSeatViews(sources: SeatSources): SeatView[] {
  const { roster, presentation, activeSeats, myUserId, thinking = [], winners = [] } = sources;
  const shownOf = (seat: number) => presentation.find((shown) => shown.seat === seat);
  const me = roster.find((player) => player.userId === myUserId);
  const myTeam = me && shownOf(me.seat)?.team?.id;

  return [...roster]
    .sort((a, b) => a.seat - b.seat)
    .map((player) => {
      const { seat, userId } = player;
      const isBot = player.isBot === true;
      const isYou = myUserId !== null && userId === myUserId;
      const active = activeSeats.includes(seat);
      const shown = shownOf(seat);
      const { pieces, role, ...plain } = shown ?? {};
      return {
        ...plain,
        ...(pieces?.items.length && { pieces }),
        ...(role && { role }),
        seat,
        playerId: userId,
        publicId: player.publicId ?? null,
        name: player.name || sources.fallbackName(seat, isBot),
        avatar: player.avatar,
        avatarUrl: player.avatarUrl,
        appearance: player.appearance,
        camp: player.camp,
        summit: player.summit,
        isBot,
        isYou,
        connection: connectionOf(isBot, sources.absentSeats.includes(seat), sources.connection),
        active,
        thinking: active && thinking.includes(userId),
        missedTurns: sources.missedTurns[userId] ?? 0,
        won: winners.includes(userId),
        out: player.out === true,
        side: sideOf(isYou, shown?.team?.id, myTeam),
      };
    });
}

/** Bots run on this device or on the server, so they can't lose the connection. */
function connectionOf(isBot: boolean, absent: boolean, table: "live" | "degraded"): SeatConnection {
  if (isBot) return "bot";
  if (absent) return "disconnected";
  return table === "degraded" ? "reconnecting" : "online";
}

function sideOf(isYou: boolean, team?: string, myTeam?: string): SeatSide | null {
  if (team === undefined || myTeam === undefined) return null;
  if (isYou) return "self";
  return team === myTeam ? "partner" : "rival";
}
