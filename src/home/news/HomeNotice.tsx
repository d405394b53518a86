import "./news.css";
import { useId } from "react";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Badge } from "@/ui/surfaces/Badge";
import { Card } from "@/ui/surfaces/Card";
import { Illustration } from "@/ui/surfaces/Illustration";
import type { HomeNoticeRecord } from "./homeNotice";
import { NewsGameAction } from "./NewsGameAction";
import { useHomeNotice } from "./useHomeNotice";

/** The one thing that the platform has to tell its players now; nothing when there is none. */
export function HomeNotice({ className }: { className?: string }) {
  const { language } = useTranslation();
  const notice = useHomeNotice();
  const titleId = useId();
  if (!notice) return null;
  const { id, type, title, body, startsAt, action } = notice;
  const isEvent = type === "event";

  return (
    <Card
      role="region"
      aria-labelledby={titleId}
      data-home-notice={id}
      className={joinClasses("home-notice", isEvent && "ds-seasonal-news", className)}
    >
      <div className="home-notice__message">
        <Illustration
          name={isEvent ? "events" : "news"}
          icon={isEvent ? "calendar" : "megaphone"}
          size="sm"
        />
        <div className="min-w-0 flex-1">
          <h2 id={titleId} dir="auto" className="font-extrabold text-ds-md leading-snug">
            {title[language]}
          </h2>
          {body[language] && (
            <p dir="auto" className="line-clamp-3 text-ds-muted text-ds-sm">
              {body[language]}
            </p>
          )}
          {startsAt && <StartBadge startsAt={startsAt} />}
        </div>
      </div>
      {action && <NewsGameAction gameId={action.gameId} />}
    </Card>
  );
}

function StartBadge({ startsAt }: { startsAt: NonNullable<HomeNoticeRecord["startsAt"]> }) {
  const { t } = useTranslation();
  const format = useDateTimeFormat({ dateStyle: "medium" });
  const at = Date.parse(startsAt);
  const isAhead = at > Date.now();
  return (
    <Badge size="sm" tone={isAhead ? "info" : "success"} className="mt-1">
      {t(isAhead ? "eventsPage.startsOn" : "eventsPage.startedOn", { date: format.format(at) })}
    </Badge>
  );
}
