/*
 * Renders the game list for the online tab and the device page, which differ in `device` and
 * `server`. `useLibrary` turns the cards into filtered and sorted results; the search field and
 * the sheet write to `setLibraryFilters`, and the new values come back through `library.filters`.
 * With the order "recent", a mounted `RecentOrder` reports game ids into `recent`, which feeds the
 * next `useLibrary` call. A pressed card hands its id to `open`, which finds the card and passes
 * it to `useOpenCard`; that hook also supplies the picker rendered below the list.
 */
import "./library.css";
import {
  type ReactNode,
  Suspense,
  startTransition,
  useCallback,
  useEffect,
  useEffectEvent,
  useState,
} from "react";
import { useCardImpressions } from "@/analytics/useCardImpressions";
import type { GameCard } from "@/catalog/gameCard";
import { CatalogNotice } from "@/catalog/online/CatalogNotice";
import type { GamesState } from "@/catalog/online/useGames";
import { useWaitingCounts } from "@/catalog/online/waitingCounts";
import { paths } from "@/catalog/paths";
import { useConnectivity } from "@/core/connection/connectivityContext";
import { lazyWithPreload } from "@/core/defer/lazyLoad";
import { whenIdle } from "@/core/defer/whenIdle";
import { withTexts } from "@/i18n/texts";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { SearchField } from "@/ui/controls/SearchField";
import { Icon } from "@/ui/icons/Icon";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { ListStates } from "@/ui/surfaces/ListStates";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { LibraryEmpty } from "./LibraryEmpty";
import { LibraryGameCard } from "./LibraryGameCard";
import { LibraryStatus } from "./LibraryStatus";
import { NO_FILTERS, setLibraryFilters } from "./libraryFilters";
import { useLibrary } from "./useLibrary";
import { readinessOf } from "./useOfflineReadiness";
import { useOpenCard } from "./useOpenCard";

/**
 * Both parts are rendered in a `Suspense` without a fallback, so nothing takes their place while
 * their code and texts load.
 */
const RecentOrder = lazyWithPreload(withTexts(() => import("./RecentOrder"), "refine"));
const RefineSheet = lazyWithPreload(withTexts(() => import("./RefineSheet"), "refine"));

/** Enough to fill the screen. */
const FIRST_ROWS = 6;

export interface GameLibraryProps {
  /**
   * The `id` of a card serves as the React key of its row and as the argument of `open`, so ids
   * must be unique.
   */
  cards: readonly GameCard[];
  /** State of the server's list; absent if only games on this device are shown. */
  server?: Omit<GamesState, "profiles" | "byId">;
  /** Shows only games that run on this device. */
  device?: boolean;
  /**
   * Used by the back button, which appears only in device mode while online. Without it, the
   * button navigates to `paths.games`.
   */
  onBack?: () => void;
  children?: ReactNode;
}

/** The list of games with search and filters. */
export function GameLibrary({ cards, server, device = false, onBack, children }: GameLibraryProps) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const navigate = useAppNavigate();
  const { offline } = useConnectivity();
  // Stays empty until `RecentOrder` has reported. The setter is passed to it directly because its
  // identity is stable; `RecentOrder` has the callback among its effect's dependencies, so an
  // inline function would run that effect after each render here.
  const [recent, setRecent] = useState<readonly string[]>([]);
  const library = useLibrary(cards, { device, offline, recent });
  // The argument is false on the device page and while offline, where no counts of waiting players
  // are wanted.
  const waiting = useWaitingCounts(!device && !offline);
  // Null until the refine button is first pressed, so the sheet isn't rendered before that.
  // Closing sets false instead of null, which keeps the sheet mounted with `open` false.
  const [refining, setRefining] = useState<boolean | null>(null);

  // Preloads the sheets, also for players who lose their connection later.
  useEffect(
    () =>
      whenIdle(() => {
        for (const part of [RefineSheet, RecentOrder]) part.preload();
      }),
    [],
  );

  const { filters, results, readiness, pins, filtered } = library;
  // Losing the connection turns the online tab into the "device" surface too, both for the
  // impressions and for opening a card.
  const surface = device || offline ? "device" : "library";
  const impressionOf = useCardImpressions(surface);
  const placeOf = useEffectEvent((card: (typeof results)[number]) => results.indexOf(card));
  // Renders the first screenful at once, and the rest when the browser has time. `useDeferredValue`
  // would start again with the first rows each time the kept screen is shown.
  const [whole, setWhole] = useState(false);
  // An update in a transition has low priority, so React can show the first rows and handle input
  // before it finishes the long list. `whole` is never set back, so later changes of the filters
  // render the full results.
  useEffect(() => startTransition(() => setWhole(true)), []);
  // With 43 results, the first render has 6 rows and a later one has 43; with 4 results, both have
  // 4. The count above the list uses `results`, so it is right from the start.
  const rows = whole ? results : results.slice(0, FIRST_ROWS);
  // The order is compared separately from `filtered`. Sorting by name with no filter set leaves
  // the list complete, but still marks the refine button as active and enables the reset in the
  // sheet.
  const untouched = !filtered && filters.order === NO_FILTERS.order;
  /** A list loaded earlier is still used if reloading fails. */
  const listFailed = server?.failed === true && !cards.some((card) => card.listed);
  // A failed list counts like a lost connection here, but only if no card is `listed`. With
  // `failed` true and one listed card, this stays false for an online player on the tab. The sheet
  // gets the narrower `device || offline`.
  const deviceOnly = device || offline || listFailed;
  const opening = useOpenCard({ surface, deviceOnly, offline, readiness });
  const { open: openCard, opensTable } = opening;
  const open = useCallback(
    (gameId: string) => {
      // Searches `cards` and not the visible rows, so the callback keeps its identity when only
      // the filters change, and the memoized cards can skip rendering. An id without a card is
      // ignored.
      const card = cards.find((game) => game.id === gameId);
      if (card) openCard(card, placeOf(card));
    },
    [cards, openCard],
  );

  return (
    <PlayerPage pattern="library" className="ds-library">
      <h1 className="sr-only">{t("gamesPage.title")}</h1>
      <div className="ds-library__search">
        {device && !offline && (
          <IconButton
            icon="arrowPrev"
            label={t("local.back")}
            onClick={onBack ?? (() => navigate(paths.games))}
          />
        )}
        <SearchField
          value={filters.query}
          onChange={(query) => setLibraryFilters({ query })}
          label={t("gamesPage.search")}
          placeholder={t("gamesPage.searchPlaceholder")}
        />
        <Button
          variant="neutral"
          className="ds-library__refine"
          data-active={!untouched || undefined}
          icon={<Icon name="filter" size="sm" />}
          onClick={() => setRefining(true)}
        >
          {t("gamesPage.refine")}
        </Button>
      </div>

      <LibraryStatus library={library} device={device}>
        {filters.order === "recent" && (
          <Suspense>
            <RecentOrder offline={offline} onOrder={setRecent} />
          </Suspense>
        )}
      </LibraryStatus>

      <div className="ds-library__list">
        <div className="ds-library__bar">
          <p role="status">
            {library.waiting
              ? t("common.loading")
              : t("gamesPage.showing", { count: results.length, n: format(results.length) })}
          </p>
          {filtered && (
            <Button variant="ghost" size="sm" onClick={() => setLibraryFilters(NO_FILTERS)}>
              {t("gamesPage.clearFilters")}
            </Button>
          )}
          {server && !offline && <CatalogNotice {...server} />}
        </div>

        <ListStates
          count={library.waiting ? null : results.length}
          skeleton={<ListSkeleton rows={FIRST_ROWS} media="size-20 rounded-ds-card" />}
          empty={<LibraryEmpty filters={filters} filtered={filtered} offline={offline} />}
        >
          <ul className="ds-library__results" tabIndex={-1}>
            {rows.map((card, index) => (
              <li
                key={card.id}
                ref={impressionOf(card.id, index)}
                className="ds-library__item"
                data-place={card.id}
              >
                <LibraryGameCard
                  game={card}
                  onOpen={open}
                  device={opensTable(card)}
                  offline={offline}
                  ready={readinessOf(readiness, card)}
                  catalogFailed={listFailed}
                  eager={index < FIRST_ROWS}
                  waiting={waiting[card.id]}
                  showPin={pins.signedIn}
                />
              </li>
            ))}
          </ul>
        </ListStates>
      </div>

      <Suspense>
        {refining !== null && (
          <RefineSheet
            open={refining}
            onClose={() => setRefining(false)}
            filters={filters}
            cards={library.choice}
            results={results.length}
            deviceOnly={device || offline}
            signedIn={pins.signedIn}
            untouched={untouched}
          />
        )}
      </Suspense>
      {opening.picker}
      {children}
    </PlayerPage>
  );
}
