/*
 * Filters the FAQ by search text, topic chip and membership on each render, and draws the matches
 * as collapsible questions under their topic headings. The search text belongs to the parent but
 * the chip is state of this list, so a full reset has to change both. A question's action button
 * appears if the parent offers that action, and a click passes the action and the pressed button
 * up to the parent.
 */
import "./support.css";
import { useId, useState } from "react";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { SegmentedControl } from "@/ui/controls/SegmentedControl";
import { Icon } from "@/ui/icons/Icon";
import {
  FAQ_GROUP_IDS,
  type FaqAction,
  type FaqChip,
  type FaqQuestion,
  faqKey,
  findQuestions,
} from "./faq";
import type { SupportAction } from "./supportViews";

interface SupportFaqListProps {
  query: string;
  isMember: boolean;
  /** Available actions. Omit it if the FAQ is used without the support centre. */
  offers?: Partial<Record<SupportAction, boolean>>;
  onAction?: (action: SupportAction, button: HTMLElement) => void;
  onClear: () => void;
}

/**
 * "all" comes first and is also the initial choice; the topics follow in the order of
 * `FAQ_GROUPS`.
 */
const CHIPS: readonly FaqChip[] = ["all", ...FAQ_GROUP_IDS];

/** Questions and answers by topic. */
export function SupportFaqList({
  query,
  isMember,
  offers = {},
  onAction,
  onClear,
}: SupportFaqListProps) {
  const { t } = useTranslation();
  const [chip, setChip] = useState<FaqChip>("all");
  // Topics without a match are left out of the result, so no heading stands above an empty
  // section.
  const groups = findQuestions(query, chip, isMember, t);
  // Two topics with 2 and 1 matches give 3. Zero makes the status line visible and brings up the
  // clear button; otherwise the line is for screen readers and has text only while there is a
  // query.
  const count = groups.reduce((sum, { questions }) => sum + questions.length, 0);
  // Shared by the questions of all topics, so opening one also closes an open one under another
  // heading. The generated id keeps two lists on the same page independent.
  const exclusive = useId();

  return (
    <div className="ds-support-body">
      <SegmentedControl
        size="sm"
        label={t("support.faq.topics")}
        value={chip}
        onChange={setChip}
        options={CHIPS.map((value) => ({ value, label: t(`support.faq.chips.${value}`) }))}
      />
      <p role="status" className={count > 0 ? "sr-only" : "text-center text-ds-muted text-ds-sm"}>
        {count === 0 && t("support.faq.noResults")}
        {count > 0 && query.trim() !== "" && t("support.faq.results", { count })}
      </p>
      {groups.map(({ id, questions }) => (
        <section key={id} className="flex flex-col gap-2">
          <h3 className="font-extrabold text-ds-muted text-ds-sm">
            {t(`support.faq.groups.${id}`)}
          </h3>
          {questions.map((question) => (
            <Question
              key={question.id}
              question={question}
              exclusive={exclusive}
              onAction={question.action && offers[question.action] ? onAction : undefined}
            />
          ))}
        </section>
      ))}
      {count === 0 && (
        <Button
          variant="ghost"
          block
          onClick={() => {
            // The chip alone can cause an empty list: "gems" matches a question under `account`,
            // so with `play` chosen nothing is found. Clearing just the text would leave that
            // filter on.
            setChip("all");
            onClear();
          }}
        >
          {t("support.faq.clear")}
        </Button>
      )}
      {offers.write && (
        <div className="ds-support-more">
          <span>{t("support.faq.notFound")}</span>
          <Button
            variant="info"
            size="sm"
            icon={<Icon name="mail" size="sm" />}
            onClick={(event) => onAction?.("write", event.currentTarget)}
          >
            {t("support.faq.write")}
          </Button>
        </div>
      )}
    </div>
  );
}

/** Button labels. */
const ACTION_LABELS: Record<FaqAction, string> = {
  bug: "support.topics.bug",
  report: "support.center.report",
  history: "support.center.history",
  feedback: "support.center.feedback",
  game_request: "support.topics.game_request",
};

interface QuestionProps extends Pick<SupportFaqListProps, "onAction"> {
  question: FaqQuestion;
  /** The `name` of a `details` group, in which only one can be open. */
  exclusive: string;
}

/**
 * Gets `onAction` only if the parent offers this question's action, so a missing callback hides
 * the button and leaves the answer as plain text.
 */
function Question({ question, exclusive, onAction }: QuestionProps) {
  const { t } = useTranslation();
  const key = faqKey(question);
  const { action } = question;
  return (
    <details name={exclusive} className="ds-card ds-support-question">
      <summary>
        <span className="min-w-0 flex-1">{t(`${key}.question`)}</span>
        <Icon name="expand" size="sm" className="ds-support-question__chevron" />
      </summary>
      <p>{t(`${key}.answer`)}</p>
      {action && onAction && (
        <Button
          variant="ghost"
          size="sm"
          onClick={(event) => onAction(action, event.currentTarget)}
        >
          {t(ACTION_LABELS[action])}
        </Button>
      )}
    </details>
  );
}
