/*
 * Renders news items as cards, with a game button on those that have an action, and brings the
 * event named in the URL hash into view. The notice about the list of games is either the page's
 * or one rendered here, and its id goes down to the buttons so that they can refer to it.
 */
import { useEffect, useId, useRef } from "react";
import { CatalogNotice } from "@/catalog/online/CatalogNotice";
import { useGames } from "@/catalog/online/useGames";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { useDateTimeFormat } from "@/i18n/useFormats";
import { Badge } from "@/ui/surfaces/Badge";
import { NewsCard } from "./NewsCard";
import { NewsGameAction } from "./NewsGameAction";
import type { NewsItem } from "./newsItem";

interface NewsListProps {
  items: readonly NewsItem[];
  showPublishedDate?: boolean;
  /** Id of the page's notice about the list of games. Without it, this component renders one. */
  catalogNoticeId?: string;
  /** URL hash with the event to scroll to. */
  targetHash?: string;
}

export function NewsList({
  items,
  showPublishedDate = false,
  catalogNoticeId,
  targetHash,
}: NewsListProps) {
  // Used when the page passes no notice id. The notice and the buttons both depend on an item
  // having an action, so a list without buttons gets no notice.
  const ownNoticeId = useId();
  const wanted = `${paths.events()}${targetHash}`;
  // Compares whole paths, so the hash has to be written just as `paths.events` writes it for the
  // item's id. Other types of news are never a target.
  const target = items.find(
    (item) => item.type === "event" && paths.events(`${item.id}`) === wanted,
  )?.id;
  const targetCard = useRef<HTMLLIElement>(null);

  // Depends on the id and not on `items`, so a reload that keeps the same target doesn't pull the
  // reader back to it. If the items arrive late, the id changes from undefined and the effect runs
  // then.
  useEffect(() => {
    if (target === undefined) return;
    // Works because the target's `li` gets a tabIndex of -1. Without `preventScroll` the browser
    // would scroll by itself before the centring below.
    targetCard.current?.focus({ preventScroll: true });
    targetCard.current?.scrollIntoView({ block: "center", behavior: "instant" });
  }, [target]);

  return (
    <>
      {!catalogNoticeId && hasGames(items) && <NewsCatalogNotice id={ownNoticeId} />}
      <ul className="flex flex-col gap-ds-row">
        {items.map((item) => (
          <li
            key={item.id}
            {...(item.id === target && { ref: targetCard, tabIndex: -1 })}
            className="news-item"
          >
            <NewsCard
              heading="h3"
              news={item}
              date={
                showPublishedDate && item.publishedAt && <PublishedDate at={item.publishedAt} />
              }
            >
              {item.action && (
                <NewsGameAction
                  gameId={item.action.gameId}
                  catalogNoticeId={catalogNoticeId ?? ownNoticeId}
                />
              )}
            </NewsCard>
          </li>
        ))}
      </ul>
    </>
  );
}

export const hasGames = (items: readonly NewsItem[] | null) =>
  items?.some(({ action }) => action !== null) ?? false;

/**
 * Shown if the list of games couldn't be loaded, because then the buttons of the news don't work.
 */
export function NewsCatalogNotice({ id }: { id: string }) {
  // Offline nothing is shown, because each button then gives its own line about the connection.
  const games = useGames();
  return useOffline() ? null : <CatalogNotice {...games} id={id} />;
}

function PublishedDate({ at }: { at: string }) {
  const format = useDateTimeFormat({ dateStyle: "medium" });
  return (
    <Badge size="sm" className="mt-1">
      {format.format(Date.parse(at))}
    </Badge>
  );
}
