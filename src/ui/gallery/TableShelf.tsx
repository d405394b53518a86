/*
 * Shows a game table page with its top bar, notice, buttons and pause overlay. TableShelf keeps
 * two independent flags, one for the pause and one for the notice, which the buttons in the middle
 * change. The overlay is closed again through its own continue handler.
 */
import { useState } from "react";
import { IconButton } from "@/ui/buttons/IconButton";
import { GameButton } from "@/ui/hud/GameButton";
import { GameStage } from "@/ui/hud/GameStage";
import { GameTopbar } from "@/ui/hud/GameTopbar";
import { PauseOverlay } from "@/ui/hud/PauseOverlay";
import { TablePage } from "@/ui/hud/TablePage";
import { TopbarNotice } from "@/ui/hud/TopbarNotice";
import { NavIcon } from "@/ui/navigation/NavIcon";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function TableShelf() {
  const say = useSay();
  const [paused, setPaused] = useState(false);
  // The notice is mounted and unmounted by this flag, and the same button does both. The pause
  // overlay, by contrast, stays rendered and is told its state through open.
  const [noticed, setNoticed] = useState(false);
  return (
    <TablePage>
      <GameStage fit>
        <GameTopbar
          title={say("مار و پله", "Snakes and ladders")}
          subtitle={say("با ربات", "With a bot")}
          onBack={() => {
            // Changes just the fragment of the address, so the page is not reloaded and the
            // browser fires a hashchange event.
            location.hash = "looks";
          }}
          backLabel={say("برگشت", "Back")}
          action={
            <IconButton
              emblem={<NavIcon name="settings" />}
              label={say("تنظیمات", "Settings")}
              onClick={ignore}
            />
          }
        />
        {noticed && <TopbarNotice>{say("نوبت توست", "Your turn")}</TopbarNotice>}
        <div className="relative grid flex-1 place-content-center gap-3">
          <GameButton primary onClick={() => setPaused(true)}>
            {say("مکث", "Pause")}
          </GameButton>
          <GameButton onClick={() => setNoticed(!noticed)}>{say("خبر", "Notice")}</GameButton>
          <GameButton disabled>{say("بسته", "Closed")}</GameButton>
          <PauseOverlay
            open={paused}
            title={say("بازی ایستاده", "Game paused")}
            hint={say("هر وقت خواستی ادامه بده.", "Go on whenever you like.")}
            actionLabel={say("ادامه", "Resume")}
            onContinue={() => setPaused(false)}
          />
        </div>
      </GameStage>
    </TablePage>
  );
}
