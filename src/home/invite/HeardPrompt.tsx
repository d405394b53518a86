/*
 * Shows a card with one button per possible answer until the player picks one or closes it. Both
 * ways run through the same function, which records the answer, reports it and removes the card.
 * Closing counts as the answer "skipped", so it is stored like the others.
 */
import "./invite.css";
import { useState } from "react";
import { heardAnswered, recordHeardAnswer } from "@/account/acquisition/heardAnswer";
import { lateJourney } from "@/analytics/lateJourney";
import { ACQUISITION_ANSWERS, type AcquisitionAnswer } from "@/domain/vocabulary";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { useSeenCards } from "@/ui/foundations/useSeenCards";
import { useToast } from "@/ui/toasts/useToast";
import { PromptCard } from "./PromptCard";

/** Asks once per device how the player heard about the application. */
export function HeardPrompt() {
  const { t } = useTranslation();
  const notify = useToast();
  // The stored answer is read only on the first render; after that, the card is hidden through
  // this state.
  const [asking, setAsking] = useState(() => !heardAnswered());
  const seen = useSeenCards(trackHeardAsk);
  if (!asking) return null;

  function answer(given: AcquisitionAnswer | "skipped"): void {
    // Reports the question before its answer, in case the player answers before the card has been
    // counted as seen.
    trackHeardAsk();
    recordHeardAnswer(given);
    lateJourney.use((journey) => journey.heard(given));
    setAsking(false);
    // Closing the card gets no thanks, because the player told us nothing.
    if (given !== "skipped") {
      notify({ messageKey: "landing.heard.thanks", icon: "check", tone: "success" });
    }
  }

  return (
    <PromptCard
      artwork="news"
      icon="megaphone"
      title={t("landing.heard.title")}
      body={t("landing.heard.body")}
      closeLabel={t("landing.heard.close")}
      headingRef={seen("heard", 0)}
      onClose={() => answer("skipped")}
    >
      <div className="home-prompt__answers">
        {ACQUISITION_ANSWERS.map((each) => (
          <Button key={each} variant="neutral" size="sm" onClick={() => answer(each)}>
            {t(`landing.heard.answers.${each}`)}
          </Button>
        ))}
      </div>
    </PromptCard>
  );
}

/** Counted once per tab. */
function trackHeardAsk(): void {
  lateJourney.use((journey) => journey.heardAsk());
}
