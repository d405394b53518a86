/*
 * Draws the start view of the support centre: a grid of shortcut tiles, then rows for contact,
 * questions and history. It keeps no state; tiles and rows report the chosen action to the parent,
 * which decides what opens. An action that isn't offered stays visible but disabled, so the layout
 * doesn't shift when availability changes.
 */
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { type Tone, toneClasses } from "@/ui/foundations/tones";
import { NavRow } from "@/ui/navigation/NavRow";
import { Badge } from "@/ui/surfaces/Badge";
import { CardList } from "@/ui/surfaces/CardList";
import { SupportTopicArt } from "./SupportTopicArt";
import type { SupportAction } from "./supportViews";

/** The most used actions. */
const SHORTCUTS = [
  { action: "bug", tone: "special" },
  { action: "feedback", tone: "info" },
  { action: "game_request", tone: "reward" },
  { action: "report", tone: "danger" },
] as const satisfies readonly { action: SupportAction; tone: Tone }[];

interface SupportMenuProps {
  /**
   * Guests don't get the history row at all. For members the row is there, and `offers.history`
   * decides whether it can be pressed.
   */
  isMember: boolean;
  offline: boolean;
  /** Available actions. */
  offers: Readonly<Record<SupportAction, boolean>>;
  /** Number of unanswered requests. */
  openCount: number;
  /**
   * The tiles pass their own action from `SHORTCUTS`; the contact row passes "write" and the
   * history row "history".
   */
  onChoose: (action: SupportAction) => void;
  /**
   * Separate from `onChoose` because reading the questions is not a `SupportAction`. No offer
   * controls it, so its row is never disabled.
   */
  onQuestions: () => void;
}

/**
 * Each tile takes its texts from its action, so a new entry in `SHORTCUTS` also needs a `label`
 * and a `hint` under `support.center.shortcuts`, besides art for its subject. The history badge
 * depends on `openCount`: with 2 it shows the count, with 0 the comparison gives false and there
 * is no badge.
 */
export function SupportMenu({
  isMember,
  offers,
  openCount,
  onChoose,
  onQuestions,
}: SupportMenuProps) {
  const { t } = useTranslation();
  return (
    <>
      <div className="ds-support-shortcuts">
        {SHORTCUTS.map(({ action, tone }) => (
          <Pressable
            key={action}
            disabled={!offers[action]}
            className={joinClasses("ds-card ds-support-shortcut", toneClasses[tone])}
            onClick={() => onChoose(action)}
          >
            <SupportTopicArt subject={action} />
            <span className="ds-support-shortcut__label">
              {t(`support.center.shortcuts.${action}.label`)}
            </span>
            <span className="ds-support-shortcut__hint">
              {t(`support.center.shortcuts.${action}.hint`)}
            </span>
          </Pressable>
        ))}
      </div>
      <CardList>
        <NavRow
          icon={<SupportTopicArt size="fill" subject="other" />}
          label={t("support.center.contact")}
          description={t("support.center.contactHint")}
          disabled={!offers.write}
          onClick={() => onChoose("write")}
        />
        <NavRow
          icon={<SupportTopicArt size="fill" subject="faq" />}
          label={<span className="whitespace-normal">{t("support.center.faq")}</span>}
          onClick={onQuestions}
        />
        {isMember && (
          <NavRow
            icon={<SupportTopicArt size="fill" subject="history" />}
            label={t("support.center.history")}
            meta={
              openCount > 0 && (
                <Badge tone="info" size="sm">
                  {t("support.center.openCount", { count: openCount })}
                </Badge>
              )
            }
            disabled={!offers.history}
            onClick={() => onChoose("history")}
          />
        )}
      </CardList>
    </>
  );
}
