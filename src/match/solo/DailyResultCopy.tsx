/*
 * Copies a finished puzzle's result to the clipboard as two parts: a heading line that joins the
 * game's name and the long date for the current language, then the game's own summary below it.
 */
import { useState } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { copyText } from "@/ui/buttons/copyText";
import { Icon } from "@/ui/icons/Icon";
import { usePuzzleDate } from "./dailyPuzzle";

interface DailyResultCopyProps {
  name: string;
  date: number;
  /** The game's own summary of the result. */
  text: string;
}

const LABELS = {
  ready: "solo.daily.copy",
  copied: "common.copy.done",
  failed: "solo.daily.copyFailed",
} as const;

export function DailyResultCopy({ name, date, text }: DailyResultCopyProps) {
  const { t, language } = useTranslation();
  const day = usePuzzleDate(date, "long") ?? "";
  // Holds a key of `LABELS`, so a new state needs a label there too. Nothing sets it back to
  // "ready": after a press, the button keeps the last outcome until it is pressed again or
  // unmounted.
  const [state, setState] = useState<keyof typeof LABELS>("ready");
  async function copy(): Promise<void> {
    const copied = await copyText(`${joinForLocale(language, [name, day])}\n${text}`);
    setState(copied ? "copied" : "failed");
  }
  return (
    <Button variant="ghost" icon={<Icon name="copy" />} onClick={() => void copy()}>
      <span aria-live="polite">{t(LABELS[state])}</span>
    </Button>
  );
}
