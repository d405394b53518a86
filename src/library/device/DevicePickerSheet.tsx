/*
 * Shows a sheet with the ways to play one game on this device: against bots, with several people,
 * or solo. The outer component opens and closes the sheet and remembers the game, while the inner
 * one holds the chosen seat counts and turns a choice into a route for `onStart`. Being offline
 * disables the ways that aren't known to be ready. Local play depends on the readiness of bot
 * play, and solo play has its own.
 */
import { useState } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { BOT_SEAT_COUNTS } from "@/catalog/seatCounts";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { BotLevelChoice } from "@/match/setup/BotLevelChoice";
import { storedBotLevel, takesBotLevel } from "@/match/setup/botLevel";
import { resumableBotGame } from "@/match/setup/resumableBotGame";
import { SeatCountChoice } from "@/match/setup/SeatCountChoice";
import type { SavedPosition } from "@/match/setup/savedPosition";
import { IconButton } from "@/ui/buttons/IconButton";
import { Icon } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { Sheet } from "@/ui/overlays/Sheet";
import { ModeCard } from "../hub/ModeCard";
import { ModeDivider } from "../hub/ModeHeading";
import { modePath } from "../hub/modePath";
import { startOptionsOf } from "../hub/startOptions";
import { type OfflineReadiness, readinessKey } from "../list/useOfflineReadiness";

interface DevicePickerSheetProps {
  /** The sheet is open while this is set. */
  game: GameCard | null;
  /**
   * Holds separate entries for bots and solo play, by game id. An entry can be undefined, which
   * counts as not ready.
   */
  readiness: OfflineReadiness;
  offline: boolean;
  onClose: () => void;
  onStart: (route: string, startOver?: SavedPosition) => void;
}

/** Offers the ways to play a game on this device, when its page isn't available. */
export default function DevicePickerSheet({ game, onClose, ...choice }: DevicePickerSheetProps) {
  /** Keeps the content during the exit animation. */
  const [shown, setShown] = useState(game);
  // Setting state while rendering makes React render again at once, before the old game is
  // painted. The comparison with `shown` stops this after one round, and null is skipped so that a
  // closing sheet keeps its last game.
  if (game && game !== shown) setShown(game);
  return (
    <Sheet
      open={game !== null}
      onClose={onClose}
      labelledBy="device-picker-title"
      dismissLabel={null}
    >
      {shown && <DeviceChoice key={shown.id} game={shown} onClose={onClose} {...choice} />}
    </Sheet>
  );
}

/**
 * The sheet keys this component by game id, so another game gets fresh seat counts. Without the
 * key, the initial values below would be ignored after the first render.
 */
function DeviceChoice({
  game,
  readiness,
  offline,
  onClose,
  onStart,
}: DevicePickerSheetProps & { game: GameCard }) {
  const { t } = useTranslation();
  // `format` can be taken out of the formatter because `Intl.NumberFormat` returns it as a bound
  // function.
  const { format } = useNumberFormat();
  const { id, bot, solo, localSeatCounts } = game;
  const botSeatCounts = BOT_SEAT_COUNTS[id] ?? [];
  // The first count on offer is preselected. A game without counts gets 2, which `seatsOf` then
  // leaves out of the path.
  const [botSeats, setBotSeats] = useState(botSeatCounts[0] ?? 2);
  const [people, setPeople] = useState(localSeatCounts[0] ?? 2);

  const botReady = readiness.bot[id];
  const soloReady = readiness.solo[id];
  /** Shown once in the heading, unless bots and solo play differ. */
  const differ = bot && solo && botReady !== soloReady;
  // Offline, both false and undefined close bot play. Online, readiness closes nothing.
  const botsClosed = offline && botReady !== true;
  // Local play is offered only for games that also have bots, and below it is disabled together
  // with them.
  const local = bot && localSeatCounts.length > 0;
  /** The path contains the number of bots only if it can be chosen. */
  const seatsOf = (seats: number) => (botSeatCounts.length > 1 ? { seats } : {});

  return (
    <div className="flex flex-col gap-ds-stack pb-4">
      <header className="flex items-center gap-3">
        <GameIcon src={game.iconArtwork} eager />
        <div className="min-w-0 flex-1">
          <h2 id="device-picker-title" className="text-ds-lg font-extrabold">
            {game.title}
          </h2>
          {!differ && <Readiness ready={bot ? botReady : soloReady} offline={offline} />}
          <p className="text-ds-xs text-ds-muted">{t("gamesPage.device.description")}</p>
        </div>
        <IconButton icon="close" label={t("common.close")} onClick={onClose} />
      </header>

      {bot && differ && <Readiness ready={botReady} offline={offline} />}
      {bot && takesBotLevel(id) && (
        <BotLevelChoice
          seatCounts={botSeatCounts}
          seats={botSeats}
          onSeatsChange={setBotSeats}
          remembered={storedBotLevel(id)}
          saved={resumableBotGame(id, botSeats)}
          disabled={botsClosed}
          onStart={(choice) => {
            // Takes the saved position out of the options, so that it reaches `onStart` as its own
            // argument and doesn't become part of the path.
            const { startOver, ...table } = startOptionsOf(id, choice);
            // A continued game passes on nothing but its seats, and those only if there was a
            // choice: with counts of 2 and 4, continuing at 4 gives `{ seats: 4 }`, and with 4
            // alone it gives `{}`.
            const options = choice.kind === "continue" ? seatsOf(choice.seats) : table;
            onStart(modePath(id, "bot", options), startOver);
          }}
        />
      )}
      {bot && !takesBotLevel(id) && (
        <>
          <SeatCountChoice
            bots
            seatCounts={botSeatCounts}
            value={botSeats}
            onChange={setBotSeats}
          />
          <ModeCard
            mode="bot"
            disabled={botsClosed}
            onSelect={() => onStart(modePath(id, "bot", seatsOf(botSeats)))}
          />
        </>
      )}

      {bot && (local || solo) && <ModeDivider>{t("gamesPage.device.otherWays")}</ModeDivider>}
      {local && (
        <>
          <SeatCountChoice
            seatCounts={localSeatCounts}
            value={people}
            onChange={setPeople}
            labelKey="gamesPage.device.localCount"
          />
          <ModeCard
            mode="local"
            primary={false}
            disabled={botsClosed}
            localPlayers={t("modes.local.players", { players: format(people), count: people })}
            onSelect={() => onStart(modePath(id, "local", { seats: people }))}
          />
          {differ && <Readiness ready={botReady} offline={offline} />}
        </>
      )}
      {solo && (
        <>
          <ModeCard
            mode="solo"
            primary={!bot || botsClosed}
            disabled={offline && soloReady !== true}
            onSelect={() => onStart(modePath(id, "solo"))}
          />
          {differ && <Readiness ready={soloReady} offline={offline} />}
        </>
      )}
    </div>
  );
}

/**
 * An undefined `ready` leaves out the `data-ready` attribute and false writes "false", so the
 * success colour appears for true alone. The `status` role lets screen readers announce a change.
 */
function Readiness({ ready, offline }: { ready: boolean | undefined; offline: boolean }) {
  const { t } = useTranslation();
  return (
    <p
      role="status"
      data-ready={ready}
      className="flex items-center gap-1 text-ds-xs text-ds-muted data-[ready=true]:text-ds-success"
    >
      <Icon name={ready ? "check" : "offline"} size="sm" />
      {t(readinessKey(ready, offline))}
    </p>
  );
}
