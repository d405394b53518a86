/*
 * Draws one row of the library and works out a single state from the props that steers the rest of
 * it. cardState runs once per render, and its result decides the icon, whether the row can be
 * pressed, which text stands under the title and which facts follow. Coming games get one fixed
 * fact, cards of this device get DeviceFacts, and the others get GameFacts. The pin button sits
 * beside the pressable row, not inside it, so a press on one does not need to be told apart from a
 * press on the other.
 */
import { memo, type ReactNode, useId } from "react";
import { useTranslation } from "react-i18next";
import { useLanguage, useNumberFormat } from "@/i18n/useFormats";
import { preloadGameWhenIdle } from "@/match/loader/preloadGame";
import { Pressable } from "@/ui/buttons/Pressable";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { playerCountText } from "../playerCountText";
import { GamePinButton } from "../saved/GamePinButton";
import { GameArt } from "./GameArt";
import type { LibraryCard } from "./libraryCards";
import { readinessKey } from "./useOfflineReadiness";

interface LibraryGameCardProps {
  game: LibraryCard;
  /**
   * The card is memoized with a shallow comparison, so a new function or a new `game` object on
   * each render of the parent makes each card render again.
   */
  onOpen: (gameId: string) => void;
  /** It opens a table of this device instead of the game's page. */
  device?: boolean;
  offline?: boolean;
  /** Whether its files are here; undefined while that is being looked up. */
  ready?: boolean;
  /** The server's list could not be read. */
  catalogFailed?: boolean;
  eager?: boolean;
  /** Players who wait for an opponent. */
  waiting?: number;
  showPin?: boolean;
}

/** One game of the library: what it is, how it is played here, and whether it opens now. */
export const LibraryGameCard = memo(function LibraryGameCard(props: LibraryGameCardProps) {
  const { game, onOpen, device = false, offline = false, eager, showPin = true } = props;
  const { t } = useTranslation();
  // Many cards share a page, so the ids that aria-describedby points to need a prefix of their own
  // per card.
  const id = useId();
  const state = cardState(props);
  const playable = state === "playable";
  // Loads ahead only for cards that lead to the game's page with the server's list at hand.
  const preload = () => {
    if (!device && !offline && !props.catalogFailed) preloadGameWhenIdle(game.id);
  };
  return (
    <div className="ds-library-game" data-state={state} data-category={game.categories[0]}>
      <Pressable
        className="ds-library-game__row"
        label={game.title}
        aria-describedby={playable ? `${id}-details ${id}-play` : `${id}-details`}
        disabled={state === "disabled"}
        onClick={() => onOpen(game.id)}
        onIntent={preload}
      >
        <GameArt src={game.iconArtwork} eager={eager} />
        <span id={`${id}-details`} className="ds-library-game__details">
          <span className="ds-library-game__title">{game.title}</span>
          <span className="ds-library-game__description">{t(descriptionKey(props, state))}</span>
          <span className="ds-library-game__facts">
            {game.coming ? (
              <Fact icon="sparkles">{t("hub.unavailable.coming")}</Fact>
            ) : device ? (
              <DeviceFacts {...props} state={state} />
            ) : (
              <GameFacts {...props} state={state} />
            )}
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
 * The Record type demands an icon for each state, so a state added to CardState does not compile
 * until it has one here.
 */
const MARKS: Readonly<Record<CardState, IconName>> = {
  playable: "play",
  coming: "arrowNext",
  unavailable: "lock",
  disabled: "lock",
};

/** Games that cannot be played still open their page, which says why; `disabled` ones open nothing. */
function cardState(card: LibraryGameCardProps): CardState {
  const { game, device = false, offline = false, ready, catalogFailed = false } = card;
  // Decided first, so a game in the making can never become "playable" or "unavailable".
  if (game.coming) return device || offline || catalogFailed ? "disabled" : "coming";
  // Offline, only a device card with `ready` exactly true stays open; undefined, while the lookup
  // runs, counts as not ready. Online, `ready` plays no part: a device card with `ready` false is
  // still playable, and a failed list disables only the cards that are not for this device.
  if (offline ? !device || ready !== true : catalogFailed && !device) return "disabled";
  // Only an explicit false closes the game. A game the server has not told of has `available`
  // undefined and counts as playable.
  return !device && game.available === false ? "unavailable" : "playable";
}

function descriptionKey(card: LibraryGameCardProps, state: CardState): string {
  const { game, device = false, offline = false, ready } = card;
  if (state === "unavailable") return "gamesPage.unavailable";
  // A disabled game that is still coming keeps its subtitle, because the facts already say why it
  // does not open.
  if (state !== "disabled" || game.coming) return game.subtitleKey;
  // Only disabled cards get here. Offline they tell the state of their files; online the one cause
  // left is the failed list.
  return device || offline ? readinessKey(ready, offline) : "gamesPage.catalogUnavailable";
}

interface FactsProps extends LibraryGameCardProps {
  state: CardState;
}

/**
 * Leaves out the readiness fact on a disabled card, since descriptionKey already shows that same
 * text under the title.
 */
function DeviceFacts({ game, state, ready, offline = false }: FactsProps) {
  const { t } = useTranslation();
  // With a bot and solo play the key ends in modeBoth, with a bot alone in modeBot, and without a
  // bot in modeSolo.
  const mode = game.bot ? (game.solo ? "modeBoth" : "modeBot") : "modeSolo";
  return (
    <>
      <Fact icon={game.bot ? "bot" : "profile"}>{t(`gamesPage.device.${mode}`)}</Fact>
      {state !== "disabled" && (
        <Fact icon={ready ? "check" : "offline"} good={ready}>
          {t(readinessKey(ready, offline))}
        </Fact>
      )}
    </>
  );
}

/**
 * The number of waiting players appears only if it is above 0 and the game can be played online
 * now.
 */
function GameFacts({ game, state, waiting = 0 }: FactsProps) {
  const { t } = useTranslation();
  const language = useLanguage();
  const { format } = useNumberFormat();
  const players = playerCountText(game.capacity, game.roomSeatCounts, language, t);
  return (
    <>
      <Fact icon="friends">{players}</Fact>
      {game.solo && (
        <Fact icon="profile">
          {t(game.online ? "gamesPage.hasSolo" : "gamesPage.device.modeSolo")}
        </Fact>
      )}
      {state === "playable" && game.online && waiting > 0 && (
        <Fact good>{t("gamesPage.waiting", { count: waiting, n: format(waiting) })}</Fact>
      )}
    </>
  );
}

interface FactProps {
  /** Without one, a dot that says "right now". */
  icon?: IconName;
  good?: boolean;
  children: ReactNode;
}

/**
 * False becomes undefined so that React omits data-good; otherwise it would write
 * data-good="false", which a bare attribute selector still matches.
 */
function Fact({ icon, good, children }: FactProps) {
  return (
    <span className="ds-library-game__fact" data-good={good || undefined}>
      {icon ? <Icon name={icon} size="sm" /> : <span className="ds-library-game__dot" />}
      {children}
    </span>
  );
}
