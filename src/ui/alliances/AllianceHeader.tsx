/*
 * Renders the top of an alliance's page: an optional toolbar, the flag, name and facts and, unless
 * compact, the description. The header owns the expanded state and passes it to `About`, which
 * shows the description and changes the state through `onExpand`. `useOverflow` measures the
 * clamped text to decide if a button for the rest is needed, so its ref must be attached to the
 * paragraph.
 */
import "./alliances.css";
import { type ReactNode, useId, useLayoutEffect, useRef, useState } from "react";
import type { AllianceSummary } from "@/domain/alliances";
import { useShortDate } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { AllianceEmblem } from "./AllianceEmblem";
import { AllianceCapacity, AlliancePolicyBadge, AllianceTagChip } from "./AllianceFacts";

interface AllianceHeaderProps {
  alliance: AllianceSummary;
  /** Hides the description. */
  compact?: boolean;
  back?: ReactNode;
  actions?: ReactNode;
  /** Shown next to the facts. */
  status?: ReactNode;
}

export function AllianceHeader({
  alliance,
  compact = false,
  back,
  actions,
  status,
}: AllianceHeaderProps) {
  // Kept here, because the description unmounts on tabs that have no room for it.
  const [expanded, setExpanded] = useState(false);
  // `|| undefined` removes the attribute, since even the value "false" would match a selector for
  // its presence. The empty span stands in for a missing back button, so that the actions remain
  // the second item.
  return (
    <header className="ds-alliance-header" data-compact={compact || undefined}>
      {(back || actions) && (
        <div className="ds-alliance-header__toolbar">
          {back ?? <span />}
          {actions && <div className="ds-alliance-header__actions">{actions}</div>}
        </div>
      )}
      <div className="ds-alliance-header__identity">
        <AllianceEmblem alliance={alliance} className="ds-alliance-header__flag" />
        <div className="min-w-0 flex-1">
          <h1 className="ds-alliance-header__name">
            <bdi>{alliance.name}</bdi>
          </h1>
          <div className="ds-alliance-header__meta">
            <AllianceTagChip tag={alliance.tag} />
            <AlliancePolicyBadge size="sm" policy={alliance.joinPolicy} />
            <span className="ds-alliance-header__count">
              <Icon name="friends" size="sm" />
              <AllianceCapacity alliance={alliance} />
            </span>
            {status}
          </div>
        </div>
      </div>
      {!compact && <About alliance={alliance} expanded={expanded} onExpand={setExpanded} />}
    </header>
  );
}

interface AboutProps {
  alliance: AllianceSummary;
  expanded: boolean;
  onExpand: (expanded: boolean) => void;
}

function About({ alliance: { description, createdAt }, expanded, onExpand }: AboutProps) {
  const { t } = useTranslation();
  const shortDate = useShortDate();
  const id = useId();
  // Empty if the description is missing or blank. The placeholder is then shown without `dir`, as
  // it is in the language of the page.
  const text = description?.trim() ?? "";
  const { paragraph, overflows } = useOverflow(text, expanded);
  // The button also stays while the text is expanded, or it couldn't be collapsed again.
  return (
    <div className="ds-alliance-header__about">
      <p
        ref={paragraph}
        id={id}
        dir={text ? "auto" : undefined}
        className="ds-alliance-header__description"
        data-clamped={!expanded || undefined}
        data-empty={!text || undefined}
      >
        {text || t("alliance.noDescription")}
      </p>
      {(overflows || expanded) && (
        <Button
          variant="ghost"
          size="sm"
          className="ds-alliance-header__more"
          aria-expanded={expanded}
          aria-controls={id}
          onClick={() => onExpand(!expanded)}
        >
          {t(expanded ? "alliance.header.less" : "alliance.header.more")}
        </Button>
      )}
      {createdAt !== null && (
        <p className="ds-alliance-header__founded">
          <Icon name="calendar" size="sm" />
          {t("alliance.header.founded", { date: shortDate(createdAt) })}
        </p>
      )}
    </div>
  );
}

/** Whether a clamped paragraph is cut off. */
function useOverflow(text: string, expanded: boolean) {
  const paragraph = useRef<HTMLParagraphElement>(null);
  const [overflows, setOverflows] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: measures again when the text changes.
  useLayoutEffect(() => {
    const element = paragraph.current;
    // Expanded text isn't clamped and can't be measured for this, so the last result is kept.
    if (!element || expanded) return;
    // Both heights are rounded, so one pixel of difference is ignored: 61 against 60 fits, 62
    // doesn't.
    const measure = () => setOverflows(element.scrollHeight > element.clientHeight + 1);
    // Runs in a layout effect, before painting, so that the button doesn't appear a frame late.
    measure();
    // Without an observer, the first measurement stands until the text or the expanded state
    // changes.
    if (typeof ResizeObserver === "undefined") return;
    // A new width wraps the lines differently, which can change the result for the same text.
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [text, expanded]);
  return { paragraph, overflows };
}
