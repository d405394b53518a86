/*
 * Shows a dialog with a button for each of the two saves, labelled with its time if it has one,
 * and a button to decide later. It changes no save itself: the callbacks pass the decision on, and
 * the dialog closes when the parent passes null.
 */
import { useState } from "react";
import { readValidCheckpoint } from "@/device/checkpoints/checkpoint";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { GAME_NAMES } from "@/runtime/gameNames";
import { Button } from "@/ui/buttons/Button";
import { ConfirmModal } from "@/ui/overlays/ConfirmModal";
import { SLOT_GAME_IDS } from "../savedSlots";
import type { SaveConflict } from "./accountSlots";

interface SaveChoiceProps {
  /** Null if there is no conflict. */
  conflict: SaveConflict | null;
  onChoose: (slot: string, keep: "local" | "remote") => void;
  /**
   * Resolves nothing, so the sync still holds the conflict and its next report opens the dialog
   * again.
   */
  onLater: () => void;
}

/** Lets the player choose between two saves of a game that was continued on two devices. */
export function SaveChoice({ conflict, onChoose, onLater }: SaveChoiceProps) {
  const { t, language } = useTranslation();
  const format = useDateTimeFormat({ dateStyle: "medium", timeStyle: "short" });
  // Keeps the text while the dialog closes.
  const [shown, setShown] = useState(conflict);
  // Setting state while rendering makes React render again at once, before the old text appears.
  // The comparison keeps this from looping.
  if (conflict && conflict !== shown) setShown(conflict);
  if (!shown) return null;

  const { slot } = shown;
  const gameId = SLOT_GAME_IDS[slot] ?? "";
  const savedAt = (save: string) => {
    // A save without an activity time leaves the button with its label alone.
    const at = readValidCheckpoint(save, gameId)?.exploration?.activity?.savedAt;
    return at === undefined ? "" : ` ${format.format(at)}`;
  };
  return (
    <ConfirmModal
      open={conflict !== null}
      title={t("solo.sync.choose", { game: GAME_NAMES[gameId]?.[language] ?? "" })}
      description={t("solo.sync.warning")}
      onClose={onLater}
    >
      <div className="flex flex-col gap-2">
        {(["local", "remote"] as const).map((keep) => (
          <Button key={keep} variant="ghost" block onClick={() => onChoose(slot, keep)}>
            {t(`solo.sync.${keep}`) + savedAt(shown[keep])}
          </Button>
        ))}
        <Button variant="ghost" block onClick={onLater}>
          {t("solo.sync.later")}
        </Button>
      </div>
    </ConfirmModal>
  );
}
