/*
 * Turns the address of an online table into a `MatchStart` and hands it to the match screen,
 * together with the navigation for the ways out of it. The route guard supplies the game's
 * profile; on a return to a match, a profile that can be read at once stands in meanwhile.
 * `MatchRoute` then redirects unless the game and the seat count fit, and it compares the session
 * token with the one stored in `visit`, which outlives the components.
 */
import { useState } from "react";
import { keepPlace } from "@/catalog/lastPlace";
import { GameRouteGuard } from "@/catalog/online/GameRouteGuard";
import { type GameProfile, readGameProfiles } from "@/catalog/online/gameProfile";
import { paths, returnsToMatch, withoutSearch } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { sessionToken } from "@/core/session/sessionToken";
import { DEVICE_PROFILES } from "@/device/profiles";
import { Redirect } from "@/navigation/Redirect";
import { useAppHistory, useAppLocation, useRouteParams } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { takesBotLevel } from "../setup/botLevel";
import { OnlineMatchScreen } from "./OnlineMatchScreen";
import type { MatchStart } from "./onlinePlay";

/**
 * The last visit to an online table, and the session in which it began. Not a component's state,
 * because that is lost when another member signs in.
 */
let visit = { key: "", token: sessionToken.get() };

/** `/g/:gameId/quick`, `/room/new/:seats?` and `/room/:code`: online games. */
export default function GameMatchRoute() {
  const { search } = useAppLocation();
  const { gameId } = useRouteParams();
  // Keeps the value from the first render, so a connection that drops or comes back later doesn't
  // change `known`.
  const [offline] = useState(useOffline());
  const known =
    returnsToMatch(search) && !offline
      ? readGameProfiles({ games: [{ id: gameId }] })?.[0]
      : undefined;
  return (
    <GameRouteGuard meanwhile={known}>
      {(_, profile) => <MatchRoute profile={profile} />}
    </GameRouteGuard>
  );
}

function MatchRoute({ profile }: { profile: GameProfile }) {
  const history = useAppHistory();
  const { pathname, search, key } = useAppLocation();
  const { code, seats } = useRouteParams();
  const navigate = useAppNavigate();
  const signIn = useSignInRedirect();
  const { id: gameId } = profile;
  const hub = paths.game.hub(gameId);
  const start = startOfMode(pathname, search, { code, seats });
  // With `roomSeatCounts` of [2, 3], `/room/new/4` leads back to the hub, while `/room/new` passes
  // because it names no count.
  const hasSeats =
    start.kind !== "room-create" ||
    start.seats === undefined ||
    profile.roomSeatCounts.includes(start.seats);
  // The match screen looks up the device profile without a check, so games that have none must be
  // turned away here.
  const isForOne = DEVICE_PROFILES[gameId] === undefined;
  if (isForOne || !hasSeats) return <Redirect to={hub} />;
  const token = sessionToken.get();
  // A new location key starts a new visit with the current token. Under the same key the old token
  // stays, which is how the next check notices a change.
  if (visit.key !== key) visit = { key, token };
  // If another tab signs in another member, this screen opens again for them. It must not search for
  // opponents or join friends by itself.
  if (visit.token !== token) return <Redirect to={withoutSearch(paths.game.quick(gameId))} />;
  // The key gives each location its own screen, so no state of an earlier table carries over.
  return (
    <OnlineMatchScreen
      key={key}
      profile={profile}
      start={start}
      onExit={() => navigate(hub, { replace: true })}
      onChangeGame={() => navigate(paths.games, { replace: true })}
      onNeedLogin={() => signIn(pathname + search, { reason: "play" })}
      onResumeElsewhere={(other) => navigate(paths.game.resume(other), { replace: true })}
      onReturnTo={(matchId) => {
        const address = paths.game.resume(gameId, matchId);
        history.returnTo(key, address);
        keepPlace(address);
      }}
      onOpenParty={() => navigate(paths.party, { replace: true })}
      onLeaveParty={() => navigate(paths.party, { replace: true, state: { toLeave: true } })}
      onPlayBot={
        start.kind === "quick" && profile.modes.includes("bot")
          ? () => navigate(botTablePath(profile), { replace: true })
          : undefined
      }
    />
  );
}

/** Skips the setup if there is nothing to choose. */
function botTablePath({ id, botSeatCounts }: GameProfile): string {
  // A game without bot levels and with `botSeatCounts` of [2] goes straight to the table.
  const hasChoice = takesBotLevel(id) || botSeatCounts.length > 1;
  return hasChoice ? `${paths.game.hub(id)}?setup=bot` : paths.game.bot(id);
}

/**
 * The word must end there: `/room/newton` doesn't match.
 */
const ROOM_NEW = /\/room\/new(\/|$)/;

function startOfMode(
  pathname: string,
  search: string,
  { code = "", seats }: { code?: string; seats?: string },
): MatchStart {
  if (ROOM_NEW.test(pathname)) {
    return { kind: "room-create", ...(seats !== undefined && { seats: Number(seats) }) };
  }
  if (code) return { kind: "room-join", code: code.toUpperCase() };
  const query = new URLSearchParams(search);
  const resume = query.get("resume");
  // `?resume=1&match=77` gives `resume` and `hadMatch` true and `matchId` "77". With `?resume=0`,
  // `resume` is still true but `hadMatch` is false.
  return {
    kind: "quick",
    resume: resume !== null,
    hadMatch: resume === "1",
    matchId: query.get("match"),
  };
}
