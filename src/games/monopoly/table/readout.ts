/*
 * Builds the readout of the table: round counter, dice, landing button, drawn card and a cover
 * element. The elements are created once and the returned methods rewrite their contents, sharing
 * them through the closure. `showDice` and the dice roller draw faces into the same tray, so a
 * running roll keeps `showDice` out. `showCard` and `hideCard` belong together, because the first
 * disables the landing button and the second enables it again.
 */
import { wrapAfterJoiners } from "@/core/joinForLocale";
import { buildElement, setHtml } from "@/runtime/markup";
import { createDiceRoller, type DiceRoller } from "@/runtime/scene/dice/diceRoller";
import { dieFaceSvg } from "@/runtime/scene/dice/dieFace";
import { SEAT_PALETTE } from "@/runtime/tokens";
import { roundLimit } from "../board";
import type { PropertyState } from "../state";
import { spaceColor } from "./colors";
import type { LandingCard } from "./landing";
import type { PaneContext } from "./paneContext";
import { about } from "./words";

export interface Readout {
  element: HTMLElement;
  dice: DiceRoller;
  /** A copy of the dock's line, for screens where the dock has no room for it. */
  line: HTMLElement;
  /**
   * The counter's text exactly as displayed, including a countdown if one is shown.
   */
  readonly round: string;
  /**
   * The space on the landing button. It is NaN until `showLanding` has received a card, and hiding
   * the button later keeps the last value.
   */
  readonly position: number;
  showRound(context: PaneContext): void;
  showDice(context: PaneContext): void;
  /** Colours the dice for the seat that is rolling, until `showDice` shows the result. */
  showRoller(seat: number): void;
  showLanding(card: LandingCard | null): void;
  /** Shows the card that was drawn in this state. Returns false if there was none. */
  showCard(context: PaneContext): boolean;
  hideCard(): void;
  cover: HTMLElement;
}

const DIE = { size: 34 };
/** In the last rounds, the remaining ones are counted down. */
const LATE_ROUNDS = 3;

export function createReadout(page: Document, onThrow: () => void): Readout {
  const make = (className: string, attrs: Record<string, string> = {}) =>
    buildElement(page, "div", { className, attrs });
  // No listener is attached here. The action is written into the data attributes of the button
  // instead.
  const button = (className: string, does: string) => {
    const attrs = { type: "button", "data-mp": does, "data-meaning": does };
    return buildElement(page, "button", { className, attrs });
  };
  // Null and empty texts produce no element, so a card without a note leaves no empty tag behind.
  const lines = (...parts: ["small" | "strong" | "span" | "em", string | null][]) =>
    parts.flatMap(([tag, text]) => (text ? [buildElement(page, tag, { text })] : []));

  const round = make("monopoly-round");
  const line = make("monopoly-aside");
  const tray = make("monopoly-dice", { role: "img", dir: "ltr" });
  const landing = button("monopoly-landing", "landing");
  const drawn = button("monopoly-cardshow", "dismiss-card");
  const cover = make("monopoly-final");
  const head = buildElement(page, "div", { className: "monopoly-top", children: [round, tray] });
  tray.hidden = true;
  drawn.hidden = true;
  /** The seat whose roll was shown last. */
  let thrower: number | null = null;
  const showFaces = (faces: readonly number[]) => {
    setHtml(tray, faces.map((face) => dieFaceSvg(face, DIE)).join(""));
  };
  const dice = createDiceRoller({
    element: tray,
    count: 2,
    showFaces,
    onThrow() {
      // The tray may still be hidden, as it is before the first roll, so it has to appear before
      // the throw is reported.
      tray.hidden = false;
      onThrow();
    },
  });

  return {
    element: buildElement(page, "div", {
      className: "monopoly-readout",
      children: [head, line, landing, drawn, cover],
    }),
    dice,
    line,
    cover,
    get round() {
      return round.textContent ?? "";
    },
    get position() {
      return Number(landing.dataset.pos);
    },

    showRound({ state, t, num, join }) {
      const last = roundLimit(state.players.length);
      // Rounds left after this one. With a limit of 20, round 18 gives 2, which is late and reads
      // as 3 because the current round is counted too. Round 20 gives 0 and has its own text.
      const left = last - state.round;
      const isLate = state.phase !== "finished" && left < LATE_ROUNDS;
      const count = left === 0 ? t("ui.lastRound") : t("ui.roundsLeft", { n: num(left + 1) });
      const text = t("ui.round", { n: num(state.round), max: num(last) });
      round.textContent = isLate ? wrapAfterJoiners(join(text, count)) : text;
      round.hidden = state.phase === "finished";
      round.classList.toggle("monopoly-round--late", isLate);
    },

    showDice(context) {
      const { state, t, num } = context;
      const [first, second] = state.dice;
      // The roller is drawing its own faces now. Showing the result here would give it away and
      // disturb the animation.
      if (dice.rolling) return;
      tray.hidden = first === undefined || state.phase === "finished";
      if (first === undefined || second === undefined) return;
      showFaces([first, second]);
      // If the state doesn't reveal the roller, the seat shown last is kept. Only when nothing was
      // shown before does the main player stand in.
      const seat = throwerOf(state) ?? thrower ?? state.players.indexOf(state.mainPlayer);
      thrower = seat;
      const roller = state.players[seat]!;
      const faces = { left: num(first), right: num(second) };
      tray.setAttribute("aria-label", t("ui.diceBy", { ...faces, ...about(context, roller) }));
      tray.style.setProperty("--roller", SEAT_PALETTE[seat]!.color);
    },

    showRoller(seat) {
      tray.style.setProperty("--roller", SEAT_PALETTE[seat]!.color);
    },

    showLanding(card) {
      landing.hidden = !card;
      if (!card) return;
      const { position, overline, title, detail, note } = card;
      // `position` reads this value back, so it has to change together with the visible text.
      landing.dataset.pos = `${position}`;
      landing.style.setProperty("--district", spaceColor(position));
      landing.replaceChildren(
        ...lines(["small", overline], ["strong", title], ["span", detail], ["em", note]),
      );
    },

    showCard(context) {
      const { state, t, join } = context;
      const receipt = state.receipts.find(({ type }) => type === "card");
      // Covers a missing receipt and also narrows the type, so that the card's fields can be read
      // below.
      if (receipt?.type !== "card") return false;
      const { player, deck, card } = receipt;
      const text = t(`cards.${deck}.${card}`);
      const by = t("ui.cardShow.by", about(context, player));
      drawn.dataset.deck = deck;
      drawn.setAttribute("aria-label", join(text, t("ui.cardShow.dismiss")));
      drawn.replaceChildren(...lines(["small", join(t(`ui.decks.${deck}`), by)], ["strong", text]));
      // A hidden element can't take focus, so the card is revealed before the focus moves.
      drawn.hidden = false;
      // The card covers the landing button, so it takes over the focus. `hideCard` returns it.
      if (page.activeElement === landing) drawn.focus({ preventScroll: true });
      // Set after the focus check, because an inert element loses its focus and the check would
      // then fail.
      landing.inert = true;
      drawn.classList.remove("monopoly-cardshow--in");
      // Forces a layout, so that the animation restarts when the class is added again.
      void drawn.offsetWidth;
      drawn.classList.add("monopoly-cardshow--in");
      return true;
    },

    hideCard() {
      // The reverse order of `showCard`: the landing button must accept focus again before it gets
      // it, and the card is hidden only after the focus has left it.
      landing.inert = false;
      if (page.activeElement === drawn) landing.focus({ preventScroll: true });
      drawn.hidden = true;
    },
  };
}

/** The seat that rolled these dice. Null if a hidden offer or order interrupts the turn. */
function throwerOf(state: PropertyState): number | null {
  const { doubles, players, mainPlayer, trade, bankOrder, auction } = state;
  // A trade, bank order or auction interrupts the turn, so the phase it started from decides.
  // Without one the current phase counts.
  const phase = (trade ?? bankOrder ?? auction)?.origin ?? state.phase;
  if (phase === "tradeDraft" || phase === "tradeReply" || phase === "bankDraft") return null;
  const seat = players.indexOf(mainPlayer);
  const isBeforeRoll = (phase === "pre" || phase === "detention") && doubles === 0;
  // Before the first roll of a turn the dice still show the previous seat's roll. With 4 players,
  // seat 0 gives (0 + 3) % 4 = 3. After doubles the same player rolls again, so the seat stays.
  return isBeforeRoll ? (seat + players.length - 1) % players.length : seat;
}
