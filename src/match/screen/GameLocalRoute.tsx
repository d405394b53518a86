import { useEffect, useEffectEvent } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { isolateText } from "@/core/format";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { useToast } from "@/ui/toasts/useToast";
import { localTables } from "../device/localPlay";
import type { TableView } from "../device/tableView";
import type { MatchSeat } from "../matchSeat";
import { DeviceTable } from "./DeviceTable";
import { PrivacyHandoff } from "./PrivacyHandoff";
import { hostPlayers, useLocalRoster } from "./roster";
import { type LocalAddress, readLocalAddress } from "./tableAddress";
import { useTableExits } from "./tableExits";
import { useTableSession } from "./useTableSession";

/** `/g/:gameId/local/:players`: people who pass one device on. */
export default function GameLocalRoute() {
  const address = readLocalAddress(useRouteParams(), useOffline());
  if ("redirectTo" in address) return <Redirect to={address.redirectTo} />;
  return <LocalTable key={`${address.profile.id}:${address.seats}`} {...address} />;
}

function LocalTable({ profile, seats }: LocalAddress) {
  const { t } = useTranslation();
  const { id: gameId, turnModel } = profile;
  const exits = useTableExits(gameId);
  const roster = useLocalRoster(seats);
  const table = useTableSession({
    gameId,
    mode: "local",
    kind: () => localTables(gameId, seats, turnModel),
    players: () => hostPlayers(roster),
    onExit: exits.exit,
  });
  usePlayedTurnNews(table.view.playedFor, roster);
  return (
    <DeviceTable
      profile={profile}
      mode="local"
      table={table}
      roster={roster}
      myUserId={null}
      exits={exits}
      subtitle={t("modes.local.title")}
      Handoff={PrivacyHandoff}
    />
  );
}

/** Whoever looked away must not wonder about a move that nobody made. */
function usePlayedTurnNews(turn: TableView["playedFor"], roster: readonly MatchSeat[]): void {
  const { t } = useTranslation();
  const pushToast = useToast();
  const tell = useEffectEvent(({ seat }: { seat: number }) => {
    const name = isolateText(roster.find(({ userId }) => userId === seat)?.name ?? "");
    pushToast({ tone: "info", icon: "timer", message: t("local.tablePlayed", { name }) });
  });
  useEffect(() => {
    if (turn) tell(turn);
  }, [turn]);
}
