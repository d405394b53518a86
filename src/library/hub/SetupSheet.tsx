/*
 * Asks for the options of a bot or local table before it starts. Games whose bots take a level get
 * the level dialog, which can also continue a saved game; other tables get a seat choice and a
 * start button. Both ways end in the same start helper, which closes the sheet and hands the
 * options to the parent.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { BotLevelChoice } from "@/match/setup/BotLevelChoice";
import { storedBotLevel, takesBotLevel } from "@/match/setup/botLevel";
import { resumableBotGame } from "@/match/setup/resumableBotGame";
import { SeatCountChoice } from "@/match/setup/SeatCountChoice";
import { Button } from "@/ui/buttons/Button";
import { Sheet } from "@/ui/overlays/Sheet";
import { type StartOptions, startOptionsOf } from "./startOptions";

interface SetupSheetProps {
  open: boolean;
  gameId: string;
  mode: "bot" | "local";
  seatCounts: readonly number[];
  /**
   * Held by the parent. It also selects the saved bot game on offer, which is looked up again for
   * the current count on each render.
   */
  seats: number;
  onSeatsChange: (seats: number) => void;
  onClose: () => void;
  onStart: (options: StartOptions) => void;
}

/** Options of a table on this device. */
export function SetupSheet({ open, onClose, ...setup }: SetupSheetProps) {
  const { t } = useTranslation();
  const { gameId, mode, seatCounts, seats, onSeatsChange, onStart } = setup;
  // The mode is tested too, because a local table must not ask for a level even if the game's bots
  // take one.
  const withLevels = mode === "bot" && takesBotLevel(gameId);

  // The level dialog's choice goes through startOptionsOf first, which remembers a new level. The
  // plain button passes only the seats.
  const start = (options: StartOptions) => {
    onClose();
    onStart(options);
  };
  return (
    <Sheet
      open={open}
      onClose={onClose}
      title={t(`modes.${mode}.title`)}
      description={withLevels ? undefined : t("hub.setupDescription")}
      dismissLabel={t("common.cancel")}
    >
      {withLevels ? (
        <BotLevelChoice
          seatCounts={seatCounts}
          seats={seats}
          onSeatsChange={onSeatsChange}
          remembered={storedBotLevel(gameId)}
          saved={resumableBotGame(gameId, seats)}
          onStart={(choice) => start(startOptionsOf(gameId, choice))}
        />
      ) : (
        <div className="flex flex-col gap-ds-stack">
          <SeatCountChoice
            bots={mode === "bot"}
            seatCounts={seatCounts}
            value={seats}
            onChange={onSeatsChange}
          />
          <Button block size="lg" onClick={() => start({ seats })}>
            {t("hub.startMode")}
          </Button>
        </div>
      )}
    </Sheet>
  );
}
