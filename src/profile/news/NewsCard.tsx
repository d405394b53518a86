import "./news.css";
import { type ComponentProps, type ReactNode, useId } from "react";
import { serverNow } from "@/core/connection/serverTime";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Badge } from "@/ui/surfaces/Badge";
import { Card } from "@/ui/surfaces/Card";
import { Illustration } from "@/ui/surfaces/Illustration";
import { type NewsItem, wordsIn } from "./newsItem";

interface NewsCardProps extends Omit<ComponentProps<typeof Card>, "children"> {
  news: Pick<NewsItem, "type" | "title" | "body" | "startsAt">;
  heading?: "h2" | "h3";
  /** Limits the text to three lines. */
  short?: boolean;
  /** Additional date text, for news without a start time. */
  date?: ReactNode;
  children?: ReactNode;
}

/** News or an event. */
export function NewsCard({
  news,
  heading: Heading = "h2",
  short,
  date,
  className,
  children,
  ...card
}: NewsCardProps) {
  const { language } = useTranslation();
  const titleId = useId();
  const { type, startsAt } = news;
  const isEvent = type === "event";
  const body = wordsIn(news.body, language);
  return (
    <Card
      role="article"
      {...card}
      aria-labelledby={titleId}
      className={joinClasses("news-card", isEvent && "ds-seasonal-news", className)}
    >
      <div className="news-card__message">
        <Illustration
          name={isEvent ? "events" : "news"}
          icon={isEvent ? "calendar" : "megaphone"}
          size="sm"
        />
        <div className="min-w-0 flex-1">
          <Heading id={titleId} dir="auto" className="font-extrabold text-ds-md leading-snug">
            {wordsIn(news.title, language)}
          </Heading>
          {body && (
            <p
              dir="auto"
              className={joinClasses("text-ds-muted text-ds-sm", short && "line-clamp-3")}
            >
              {body}
            </p>
          )}
          {startsAt ? <StartBadge startsAt={startsAt} /> : date}
        </div>
      </div>
      {children}
    </Card>
  );
}

function StartBadge({ startsAt }: { startsAt: string }) {
  const { t } = useTranslation();
  const format = useDateTimeFormat({ dateStyle: "medium" });
  const at = Date.parse(startsAt);
  const isAhead = at > serverNow();
  return (
    <Badge size="sm" tone={isAhead ? "info" : "success"} className="mt-1">
      {t(isAhead ? "eventsPage.startsOn" : "eventsPage.startedOn", { date: format.format(at) })}
    </Badge>
  );
}
