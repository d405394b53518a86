/*
 * Renders one row of the game list as a pressable card, with an optional pin button beside it.
 * `cardState` reduces the game, the connection and the downloaded files to one of four states, and
 * the icon, the description, the facts and whether the row reacts follow from it. The facts come
 * from `deviceFacts` or `gameFacts`, depending on whether the card opens a table on this device.
 * The helpers receive the whole props and apply their own defaults, so a default changed in one
 * place must be changed in the others.
 */
import { memo, useId } from "react";
import type { GameCard } from "@/catalog/gameCard";
import { playerCountText } from "@/catalog/playerCountText";
import { preloadGameWhenIdle } from "@/catalog/preloadGame";
import { GamePinButton } from "@/catalog/saved/GamePinButton";
import { numberFormat } from "@/core/format";
import type { Language } from "@/domain/settingsTypes";
import type { Translate } from "@/i18n/translation";
import { useTranslation } from "@/i18n/useTranslation";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { GameIcon } from "@/ui/lobby/GameIcon";
import { readinessKey } from "./useOfflineReadiness";

interface LibraryGameCardProps {
  game: GameCard;
  /**
   * Takes the id, so that the parent can pass one function to all rows. A new function for each
   * row would defeat `memo`.
   */
  onOpen: (gameId: string) => void;
  /** Opens a table on this device instead of the game's page. */
  device?: boolean;
  offline?: boolean;
  /** Whether the game's files are downloaded; undefined while checking. */
  ready?: boolean;
  /** The server's list failed to load. */
  catalogFailed?: boolean;
  eager?: boolean;
  /** Number of players waiting for an opponent. */
  waiting?: number;
  showPin?: boolean;
}

export const LibraryGameCard = memo(function LibraryGameCard(props: LibraryGameCardProps) {
  const { game, onOpen, device = false, offline = false, eager, showPin = true } = props;
  const { t, language } = useTranslation();
  // Prefixes the element ids that the ARIA attributes refer to, so that they stay unique across
  // the rows.
  const id = useId();
  const state = cardState(props);
  const playable = state === "playable";
  // Runs when the player shows intent to press. It skips cards that open a table here, and cases
  // where the game's page isn't expected to open: offline or with a failed server list.
  const preload = () => {
    if (!device && !offline && !props.catalogFailed) preloadGameWhenIdle(game.id);
  };
  return (
    <div className="ds-library-game" data-state={state} data-category={game.categories[0]}>
      <Pressable
        className="ds-library-game__row"
        aria-labelledby={`${id}-title`}
        aria-describedby={`${id}-description ${id}-facts${playable ? ` ${id}-play` : ""}`}
        disabled={state === "disabled"}
        onClick={() => onOpen(game.id)}
        onIntent={preload}
      >
        <GameIcon src={game.iconArtwork} eager={eager} />
        <span className="ds-library-game__details">
          <span id={`${id}-title`} className="ds-library-game__title">
            {game.title}
          </span>
          <span id={`${id}-description`} className="ds-library-game__description">
            {t(descriptionKey(props, state))}
          </span>
          <span id={`${id}-facts`} className="ds-library-game__facts">
            {factsOf(props, state, { t, language }).map((fact) => (
              <span
                key={fact.icon ?? "now"}
                className="ds-library-game__fact"
                data-good={fact.good || undefined}
              >
                {fact.icon ? (
                  <Icon name={fact.icon} size="sm" />
                ) : (
                  <span className="ds-library-game__dot" />
                )}
                {fact.text}
              </span>
            ))}
          </span>
        </span>
        <span className="ds-library-game__mark">
          <Icon name={MARKS[state]} size="sm" />
          {playable && (
            <span id={`${id}-play`} className="sr-only">
              {t("hub.startMode")}
            </span>
          )}
        </span>
      </Pressable>
      {showPin && <GamePinButton gameId={game.id} title={game.title} />}
    </div>
  );
});

type CardState = "playable" | "coming" | "unavailable" | "disabled";

/**
 * Typed as a full record, so a new state doesn't compile until it has an icon.
 */
const MARKS: Readonly<Record<CardState, IconName>> = {
  playable: "play",
  coming: "arrowNext",
  unavailable: "lock",
  disabled: "lock",
};

/** `unavailable` games still open their page, which explains why. `disabled` ones don't react. */
function cardState(card: LibraryGameCardProps): CardState {
  const { game, device = false, offline = false, ready, catalogFailed = false } = card;
  // Handled first, so a coming game never counts as playable, even if its files are here.
  if (game.coming) return device || offline || catalogFailed ? "disabled" : "coming";
  // Offline, a card needs both `device` and downloaded files; `ready` undefined, while checking,
  // disables it as well. Online, a failed list disables only cards that don't open a table here.
  if (offline ? !device || ready !== true : catalogFailed && !device) return "disabled";
  // Only an explicit false makes a game unavailable; undefined leaves it playable. Games on this
  // device ignore the flag.
  return !device && game.available === false ? "unavailable" : "playable";
}

function descriptionKey(card: LibraryGameCardProps, state: CardState): string {
  const { game, device = false, offline = false, ready } = card;
  if (state === "unavailable") return "gamesPage.unavailable";
  // Coming games keep their subtitle even when disabled, since their reason is already given as a
  // fact.
  if (state !== "disabled" || game.coming) return game.subtitleKey;
  // Offline or on the device, missing files are the reason, so the text tells their readiness.
  // Otherwise only a failed list can have disabled the card.
  return device || offline ? readinessKey(ready, offline) : "gamesPage.catalogUnavailable";
}

/**
 * The icon doubles as the React key in the row, with "now" for a fact without one. The facts of
 * one card therefore need different icons, and at most one may have none.
 */
interface Fact {
  /** Without an icon, a dot for "live" is shown. */
  icon?: IconName;
  text: string;
  good?: boolean;
}

/** Short facts about a game. A plain function, because hooks in 43 rows would be slow. */
function factsOf(card: LibraryGameCardProps, state: CardState, { t, language }: Words): Fact[] {
  const { game, device = false } = card;
  // Replaces the other facts, so a coming game shows no player counts or readiness.
  if (game.coming) return [{ icon: "sparkles", text: t("hub.unavailable.coming") }];
  return device ? deviceFacts(card, state, t) : gameFacts(card, state, { t, language });
}

interface Words {
  t: Translate;
  language: Language;
}

function deviceFacts(card: LibraryGameCardProps, state: CardState, t: Translate): Fact[] {
  const { game, ready, offline = false } = card;
  // A game with `bot` and `solo` gives "modeBoth", one with only `bot` gives "modeBot", and
  // without `bot` the result is "modeSolo" whatever `solo` says.
  const mode = game.bot ? (game.solo ? "modeBoth" : "modeBot") : "modeSolo";
  const facts: Fact[] = [
    { icon: game.bot ? "bot" : "profile", text: t(`gamesPage.device.${mode}`) },
  ];
  // A disabled card already tells its readiness in the description, so it isn't repeated here.
  if (state !== "disabled") {
    const text = t(readinessKey(ready, offline));
    facts.push({ icon: ready ? "check" : "offline", text, good: ready });
  }
  return facts;
}

function gameFacts(card: LibraryGameCardProps, state: CardState, { t, language }: Words): Fact[] {
  const { game, waiting = 0 } = card;
  // Listed games show the seat counts of rooms, the others those for playing on one device.
  const seatCounts = game.listed ? game.roomSeatCounts : game.localSeatCounts;
  const players = playerCountText(game.capacity, seatCounts, language, t);
  const facts: Fact[] = [{ icon: "friends", text: players }];
  if (game.solo) {
    const key = game.online ? "gamesPage.hasSolo" : "gamesPage.device.modeSolo";
    facts.push({ icon: "profile", text: t(key) });
  }
  // Waiting players are shown only if the card can be played now. A count of 0, also the default
  // while none is known, adds no fact.
  if (state === "playable" && game.online && waiting > 0) {
    const n = numberFormat(language).format(waiting);
    facts.push({ text: t("gamesPage.waiting", { count: waiting, n }), good: true });
  }
  return facts;
}
