/*
 * Shows the number of spectators as a pill with an eye, which is plain text or, with `explain`, a
 * button that opens an explanation. The count is first reduced to a positive number or null, and
 * the rest follows from that: without a number, only a badge keeps the pill on screen. The visible
 * number may be shortened, while the title gives it in full.
 */
import "./watchers.css";
import { useState } from "react";
import { joinForLocale } from "@/core/joinForLocale";
import { isCount } from "@/core/numbers";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import { Sheet } from "@/ui/overlays/Sheet";

interface WatcherCountProps {
  count: number | null;
  /** A label for spectators. Players see only the number. */
  badge?: string;
  /** Explains on tap what spectators can see. */
  explain?: boolean;
  className?: string;
}

/**
 * 999 is shown in full, and 1500 in compact form with at most one decimal, like 1.5 thousand.
 */
const SHORTENED_FROM = 1000;

export function WatcherCount({ count, badge, explain = false, className }: WatcherCountProps) {
  const { t, language } = useTranslation();
  const { format } = useNumberFormat();
  const { format: shorten } = useNumberFormat({ notation: "compact", maximumFractionDigits: 1 });
  const [explained, setExplained] = useState(false);
  // 0, -1, 1.5 and null all become null here, so the code below has a single case for "nobody".
  const watching = isCount(count) && count > 0 ? count : null;
  // Closes the sheet during rendering, because otherwise it would reopen by itself with the next
  // spectator. Checking `explained` keeps this from looping.
  if (watching === null && explained) setExplained(false);
  if (watching === null && !badge) return null;

  const amount = watching === null ? {} : { count: watching, n: format(watching) };
  const label = watching !== null && t("watch.eye.label", amount);
  const title = joinForLocale(language, [badge, label]);
  const classes = joinClasses("ds-watchers", !badge && "ds-watchers--seat", className);
  const face = (
    <>
      <Icon name="eye" size="sm" />
      {badge && (
        <>
          <span className="ds-watchers__badge">{badge}</span>
          <span className="ds-watchers__short">{t("watch.action")}</span>
        </>
      )}
      {watching !== null && (
        <span>{watching < SHORTENED_FROM ? format(watching) : shorten(watching)}</span>
      )}
    </>
  );

  // Without a number there is nothing to explain, so a badge alone is never a button. Screen
  // readers get the title instead of the hidden face, which would repeat it.
  if (!explain || watching === null) {
    return (
      <span title={title} className={classes}>
        <span aria-hidden="true" className="contents">
          {face}
        </span>
        <span className="sr-only">{title}</span>
      </span>
    );
  }
  return (
    <>
      <Pressable
        scale="control"
        label={title}
        title={title}
        expanded={explained}
        className={classes}
        onClick={() => setExplained(true)}
      >
        {face}
      </Pressable>
      <Sheet
        open={explained}
        title={t("watch.eye.title")}
        description={t("watch.eye.explain", amount)}
        onClose={() => setExplained(false)}
      />
    </>
  );
}
