/*
 * Asks who will win and replaces the question with each side's share once it is answered.
 * `PredictionSection` shows the shares, a note that it is too late, or a button for each side,
 * depending on `choice` and `isOpen`. A press goes to `companion.predict`; the answer arrives as a
 * new `prediction` from the parent, while `companion.view` tells which side is being sent and
 * whether that failed.
 */
import { useId, useRef } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import type { Store } from "@/core/store";
import { useStore } from "@/core/useStore";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import type { MatchSeat } from "@/match/matchSeat";
import type { CompanionMemory, Prediction } from "@/match/online/companion/records";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { useFocusWhileBusy } from "@/ui/overlays/useFocusWhileBusy";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import type { Companion } from "./companion";
import { useSides } from "./useSides";

/**
 * Shared by the predictions and the cheers. `prediction` is passed separately from `memory`
 * because the parent has already checked that it is loaded, so the sections needn't handle its
 * absence.
 */
export interface CompanionSectionProps {
  companion: Companion;
  memory: Store<CompanionMemory>;
  prediction: Prediction;
  players: readonly MatchSeat[];
}

/** "Who will win?" After answering, the spectator sees what others think. */
export function PredictionSection({
  companion,
  prediction,
  players,
  isOpen,
}: CompanionSectionProps & { isOpen: boolean }) {
  const { t } = useTranslation();
  const titleId = useId();
  const section = useRef<HTMLElement>(null);
  const { portraitOf } = useSides(players);
  // `predicting` is the number of the side being sent, or null. Side 0 exists, so it must be
  // compared with null and not just tested for truth.
  const { predicting, predictionFailed } = useStore(companion.view);
  // All the buttons are disabled during the request and disappear once there is a choice, so the
  // focus needs another place within the section.
  useFocusWhileBusy(predicting !== null, section);
  // An existing choice is shown even after the prediction has closed; `isOpen` only matters
  // without one.
  const { sides, choice } = prediction;
  return (
    <section ref={section} tabIndex={-1} aria-labelledby={titleId}>
      <GroupHeading as="h3" id={titleId} icon={<Icon name="target" />}>
        {t("watch.predict.title")}
      </GroupHeading>
      {choice !== null && <Shares prediction={prediction} players={players} />}
      {choice === null && !isOpen && <p>{t("watch.predict.closed")}</p>}
      {choice === null && isOpen && (
        <>
          <div className="spectator-companion__sides">
            {sides.map((side) => (
              <Button
                key={side.side}
                size="sm"
                variant="neutral"
                className="min-w-0 px-2"
                busy={predicting === side.side}
                disabled={predicting !== null}
                onClick={() => void companion.predict(side.side)}
              >
                {portraitOf(side)}
              </Button>
            ))}
          </div>
          <p>{t("watch.predict.forFun")}</p>
        </>
      )}
      {predictionFailed && <p role="alert">{t("watch.predict.failed")}</p>}
    </section>
  );
}

function Shares({ prediction, players }: Pick<CompanionSectionProps, "prediction" | "players">) {
  const { t, language } = useTranslation();
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const { namesOf, portraitOf } = useSides(players);
  const { sides, choice, split } = prediction;
  return sides.map((side) => {
    // One's own side is marked by the tone, a check mark and words, so it doesn't depend on colour
    // alone.
    const isMine = side.side === choice;
    // A side that isn't in the split counts as 0, and so does each side if there is no split. With
    // `[{ side: 1, percent: 100 }]`, side 0 has an empty bar and side 1 a full one.
    const share = split?.find((each) => each.side === side.side)?.percent ?? 0;
    // The percent style expects a fraction: 57 becomes 0.57 and is shown as 57 percent. The bar
    // itself takes the 57, with a maximum of 100.
    const shown = percent.format(share / 100);
    const label = t("watch.predict.share", { names: namesOf(side), percent: shown });
    return (
      <ProgressBar
        key={side.side}
        value={share}
        max={100}
        size="sm"
        tone={isMine ? "info" : "neutral"}
        label={joinForLocale(language, [label, isMine && t("watch.predict.yours")])}
        caption={
          <span className="spectator-companion__share">
            {portraitOf(side)}
            {isMine && (
              <span className="spectator-companion__yours">
                <Icon name="check" size="sm" />
                {t("watch.predict.yours")}
              </span>
            )}
            <strong>{shown}</strong>
          </span>
        }
      />
    );
  });
}
