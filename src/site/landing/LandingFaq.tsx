/*
 * Lists a fixed set of questions as native `details` elements, so opening and closing them needs
 * no state here. Each key is built into the translation keys of its question and its answer.
 */
import { IS_IN_STORES } from "@/core/native/storeLinks";
import { useTranslation } from "@/i18n/useTranslation";
import { Icon } from "@/ui/icons/Icon";
import { LandingSectionHeading } from "./LandingSectionHeading";

/**
 * The order here is the order on the page. A new key needs its own `question` and `answer` texts.
 */
const QUESTIONS = ["free", "signIn", "friends", "offline", "devices", "progress"];

export function LandingFaq() {
  const { t } = useTranslation();
  // Only `devices` has two answers: outside the stores it reads
  // `website.faq.items.devices.answerDirect`, while `free` still reads
  // `website.faq.items.free.answer`.
  const answerOf = (question: string) =>
    question === "devices" && !IS_IN_STORES ? "answerDirect" : "answer";
  return (
    <section
      id="landing-faq"
      className="landing-section landing-faq"
      aria-labelledby="landing-faq-title"
      tabIndex={-1}
    >
      <div className="landing-container landing-faq-grid">
        <LandingSectionHeading
          id="landing-faq-title"
          eyebrow="website.faq.eyebrow"
          title="website.faq.title"
          description="website.faq.description"
        />
        <div className="landing-questions" data-reveal-group="">
          {QUESTIONS.map((question) => (
            <details key={question}>
              <summary>
                <h3>{t(`website.faq.items.${question}.question`)}</h3>
                <Icon name="expand" />
              </summary>
              <p>{t(`website.faq.items.${question}.${answerOf(question)}`)}</p>
            </details>
          ))}
        </div>
      </div>
    </section>
  );
}
