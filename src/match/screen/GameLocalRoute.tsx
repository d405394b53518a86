import { useOffline } from "@/core/connection/connectivityContext";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useRouteParams } from "@/navigation/router";
import { localTables } from "../device/localPlay";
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
