/*
 * Turns the route into a table against bots, or into a redirect if the address asks for one. The
 * level of a new game is held in a ref that starts from the address, then the stored level, then
 * the default, and later follows the running table or the player's choice. The table reads that
 * ref only when it calls kind, so the ref has to be set before a restart.
 */
import { useEffect, useRef, useState } from "react";
import { useOffline } from "@/core/connection/connectivityContext";
import { joinForLocale } from "@/core/joinForLocale";
import { useLanguage } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Redirect } from "@/navigation/Redirect";
import { useAppLocation, useRouteParams } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { DEFAULT_BOT_LEVEL } from "@/runtime/bots/levels";
import { botTables } from "../device/botPlay";
import type { BotLevelStart } from "../setup/BotLevelChoice";
import { rememberBotLevel, storedBotLevel, takesBotLevel } from "../setup/botLevel";
import { botRoster, hostPlayers, useBotRoster } from "./roster";
import { SeatedScreen } from "./SeatedScreen";
import { type BotAddress, readBotAddress } from "./tableAddress";
import { useTableExits } from "./tableExits";
import { useSeatedTable } from "./useSeatedTable";

/** `/g/:gameId/bot/:bots?/:level?` */
export default function GameBotRoute() {
  const { state } = useAppLocation();
  // The hooks are called as arguments, ahead of the early return, so they run in the same order on
  // each render.
  const address = readBotAddress(useRouteParams(), state, useOffline());
  if ("redirectTo" in address) return <Redirect to={address.redirectTo} />;
  const { profile, seats, level } = address;
  // Another game, number of seats or level mounts a new BotTable with a fresh ref and state.
  // Without a level the key ends in a colon, as in "chess:2:". startOver is not part of it, so
  // clearing that alone keeps the table.
  return <BotTable key={`${profile.id}:${seats}:${level ?? ""}`} {...address} />;
}

/**
 * The player id of the one person at the table, given to the screen as myUserId.
 */
const PERSON = 1;

function BotTable({ profile, seats, level, startOver }: BotAddress) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { id: gameId } = profile;
  const hasLevels = takesBotLevel(gameId);
  const roster = useBotRoster(seats);
  const [choosing, setChoosing] = useState(false);
  /** The level of the next new game: the table's own until the player chooses another. */
  const nextLevel = useRef((hasLevels && (level ?? storedBotLevel(gameId))) || DEFAULT_BOT_LEVEL);
  useForgetStartOver(startOver !== null);

  const table = useSeatedTable({
    gameId,
    mode: "bot",
    // A function, so that the ref is read at the time of the call. A level captured during render
    // would be out of date in startAnew, which restarts before the next render.
    kind: () => botTables(gameId, seats, nextLevel.current),
    players: () => hostPlayers(botRoster(seats)),
    startOver,
    exits: useTableExits(gameId),
  });
  const shownLevel = table.session?.game()?.table.level;
  // A table that was picked up again may have another level than the address or the stored choice,
  // and its next game should keep that level. While no game is there, the ref stays as it is.
  useEffect(() => {
    if (shownLevel) nextLevel.current = shownLevel;
  }, [shownLevel]);

  // Closes the choice in any case, but goes on only for a start of kind "new". The ref is set
  // before the restart, because the restart is what leads to kind being read.
  function startAnew(start: BotLevelStart): void {
    setChoosing(false);
    if (start.kind !== "new") return;
    rememberBotLevel(gameId, start.level);
    nextLevel.current = start.level;
    table.restart();
  }

  const modeTitle = t("modes.bot.title");
  // Shows the level of the table itself, not the chosen one, so the plain mode title stands until
  // a game is there.
  const subtitle =
    hasLevels && shownLevel
      ? joinForLocale(language, [modeTitle, t(`botLevel.levels.${shownLevel}.title`)])
      : modeTitle;

  return (
    <SeatedScreen
      profile={profile}
      mode="bot"
      table={table}
      roster={roster}
      myUserId={PERSON}
      subtitle={subtitle}
      {...(hasLevels && { levels: { isOpen: choosing, setOpen: setChoosing, startAnew } })}
    />
  );
}

/**
 * Removes the request to start over from the history entry. Otherwise a reload would discard the
 * new game as well.
 */
function useForgetStartOver(given: boolean): void {
  const { pathname } = useAppLocation();
  const navigate = useAppNavigate();
  useEffect(() => {
    // Replacing changes the current entry in place, so Back does not meet the same table twice.
    if (given) navigate(pathname, { replace: true, state: null });
  }, [given, pathname, navigate]);
}
