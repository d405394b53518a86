/*
 * Turns the route into a table for several people on one device, or into a redirect. Names and
 * avatars are made from the seat numbers, once for the host of the table and again on each render
 * for the screen. The view of the table adds who has forfeited and when the device changes hands.
 */
import { useOffline } from "@/core/connection/connectivityContext";
import { numberFormat } from "@/core/format";
import { useStore } from "@/core/useStore";
import { type Translation, translation } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { builtInAvatars } from "@/ui/avatars/builtInAvatars";
import { localTables } from "../device/localPlay";
import type { MatchSeat } from "../matchSeat";
import { readLocalAddress } from "./localAddress";
import { PrivacyHandoff } from "./PrivacyHandoff";
import { hostPlayers, seatsUpTo } from "./roster";
import { SeatedScreen } from "./SeatedScreen";
import type { LocalAddress } from "./tableAddress";
import { useTableExits } from "./tableExits";
import { useSeatedTable } from "./useSeatedTable";

/** `/g/:gameId/local/:players`: several people share one device. */
export default function GameLocalRoute() {
  const address = readLocalAddress(useRouteParams(), useOffline());
  if ("redirectTo" in address) return <Redirect to={address.redirectTo} />;
  // Another game or number of players mounts a new LocalTable, so no state carries over from the
  // table before.
  return <LocalTable key={`${address.profile.id}:${address.seats}`} {...address} />;
}

/**
 * Replaces the text for the "unsupported" status alone; it is handed on as statusTexts.
 */
const STATUS_TEXTS = { unsupported: "device.status.localUnsupported" };

function LocalTable({ profile, seats }: LocalAddress) {
  const shown = useTranslation();
  const { id: gameId, turnModel } = profile;
  const table = useSeatedTable({
    gameId,
    mode: "local",
    kind: () => localTables(gameId, seats, turnModel),
    // Gives no translation, so localRoster reads the current one when the table asks for its
    // players, which can be outside a render.
    players: () => hostPlayers(localRoster(seats)),
    exits: useTableExits(gameId),
  });
  // The seat in a handoff counts from 1 and the roster from 0, so seat 2 is found at roster[1].
  // Without a handoff the cover below is falsy and the board stays open.
  const handoff = useStore(table.view, (view) => view.handoff);
  const forfeited = useStore(table.view, (view) => view.forfeited);
  // Forfeits are listed by user id, not by seat index, so they are matched against userId.
  const roster = localRoster(seats, shown).map((player) => ({
    ...player,
    out: forfeited.includes(player.userId),
  }));
  return (
    <SeatedScreen
      profile={profile}
      mode="local"
      table={table}
      roster={roster}
      myUserId={null}
      subtitle={shown.t("modes.local.title")}
      cover={
        handoff && <PrivacyHandoff name={roster[handoff.seat - 1]!.name} onReady={handoff.taken} />
      }
      statusTexts={STATUS_TEXTS}
    />
  );
}

/** Players without accounts, named by their seat number. */
function localRoster(seats: number, { t, language }: Translation = translation.get()): MatchSeat[] {
  const { format } = numberFormat(language);
  // The seat counts from 0 here: seat 0 is shown as number 1 in the digits of the language and
  // takes the first avatar. There must be at least as many built-in avatars as seats, or reading
  // the id throws.
  return seatsUpTo(seats, (seat) => ({
    name: `${t("local.player")} ${format(seat + 1)}`,
    avatar: builtInAvatars[seat]!.id,
  }));
}
