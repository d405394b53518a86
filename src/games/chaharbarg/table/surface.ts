import { prefersReducedMotionIn } from "@/core/reducedMotion";
import { writeText } from "@/runtime/markup";
import { flyTo } from "@/runtime/rack/flight";
import { createRack } from "@/runtime/rack/rack";
import { FINISHED_PHASE } from "@/runtime/rules/state";
import { reportMotion } from "@/runtime/scene/pageMotion";
import { redrawParts } from "@/runtime/table/layers/redraw";
import { cardName } from "../../cards/cardName";
import { renderCardFace } from "../../cards/cards";
import type { CardCode } from "../../cards/identity";
import { makesSur, otherSide, type Play, type Side, sideOfSeat } from "../actions";
import { captureSets } from "../captures";
import type { ChaharBargState, PlayRecord } from "../rules";
import type { CardTable } from "./selection";
import { teamName } from "./words";

type Table = CardTable;

/** The DOM layer above the cloth: scores, table cards and the hand. */
export interface Surface {
  /** With the previous state, animates the play between the two. */
  update(state: ChaharBargState, before: ChaharBargState | null): void;
  /** Moves the focus to this card of the hand, or to the hand itself. */
  focusCard(card: CardCode | null): void;
}

const SIDES: readonly Side[] = [0, 1];

const CAPTURE_FLIGHT = {
  ms: 420,
  ease: "cubic-bezier(.3, .7, .2, 1)",
  scale: 0.35,
  opacity: 0.15,
};
/** How long the capturing card is shown on the table. */
const CAPTURING_CARD_MS = 900;
const PULSES = {
  sur: { scales: [1, 1.14, 1, 1.1, 1], ms: 560 },
  capture: { scales: [1, 1.06, 1], ms: 260 },
};

export function buildSurface(table: Table): Surface {
  const part = (className: string, attrs = {}) => table.el("div", { className, attrs });
  const scores = SIDES.map((side) => buildScore(table, side));
  const meta = part("chahar-meta");
  const ground = part("chahar-ground", { "aria-label": table.text("ui.a11y.publicTable") });
  const handTitle = table.el("h3", { className: "chahar-heading" });
  const hand = part("chahar-hand", { "aria-label": table.text("ui.a11y.hand") });
  const noteIn = (row: HTMLElement) => row.appendChild(table.el("p", { className: "chahar-note" }));
  const [groundNote, handNote] = [noteIn(ground), noteIn(hand)];
  const surface = part("chahar-surface", { dir: table.host?.dir ?? "rtl" });
  const board = table.els.board!;
  surface.append(
    table.el("div", { className: "chahar-scores", children: scores.map(({ button }) => button) }),
    meta,
    ground,
    handTitle,
    hand,
  );
  board.append(surface);

  const className = "qeb-playing-card";
  const groundRack = createRack({
    element: ground,
    className,
    draw: renderCardFace,
    onPick: (card) => table.toggleTaking(card),
  });
  const handRack = createRack({
    element: hand,
    className,
    draw: renderCardFace,
    onPick: (card) => table.selectCard(card),
  });

  /** The cards on the table before the last play. Kept, because online each state arrives twice. */
  let tableBefore: readonly CardCode[] | null = null;

  function updateGround(state: ChaharBargState, before: ChaharBargState | null): void {
    const { selected, taking } = table;
    if (before) tableBefore = before.table;
    const legal = selected && new Set(captureSets(selected, state.table).flat());
    const mayAct = table.mayAct(state) && table.hand.complete;
    groundRack.update(
      state.table.map((card) => ({
        key: card,
        label: cardName(table, card),
        available: mayAct && !!legal && legal.has(card),
        ...(legal && { pressed: taking.includes(card) }),
        marks: {
          legal: legal ? `${legal.has(card)}` : null,
          new: tableBefore && !tableBefore.includes(card) ? "true" : null,
        },
      })),
    );
    const count = state.table.length;
    ground.style.setProperty("--columns", `${Math.max(3, count)}`);
    ground.style.setProperty("--split", `${Math.max(4, Math.ceil(count / 2))}`);
    writeText(groundNote, count === 0 ? table.text("ui.emptyTable") : "");
  }

  function updateHand(state: ChaharBargState): void {
    const { cards, complete } = table.hand;
    const mayAct = table.mayAct(state) && complete;
    handRack.update(
      cards.map((card) => {
        const gain = mayAct ? gainOf(table, state, card) : null;
        return {
          key: card,
          label: gain?.label ?? cardName(table, card),
          available: mayAct,
          pressed: card === table.selected,
          marks: { takes: gain?.takes ?? null, chip: gain?.chip ?? null },
        };
      }),
    );
    const { hidden } = table.hand;
    const isOwn = table.owner !== null;
    const own = isOwn ? table.text("ui.yourHand", { n: table.fmt()(cards.length) }) : "";
    // The space keeps the height of the line.
    const title = hidden ? "\u00a0" : own;
    writeText(handTitle, table.spectating() ? table.text("ui.spectating") : title);
    writeText(handNote, cards.length > 0 || hidden ? "" : emptyHandText(table, state));
  }

  /** Moves the captured cards to the side's score and briefly shows the card that took them. */
  function showCapture({ player, card, capture }: PlayRecord, state: ChaharBargState): void {
    if (capture.length === 0 || prefersReducedMotionIn(table.doc())) return;
    const side = sideOfSeat(state.players.indexOf(player));
    const { button, current } = scores[side]!;
    const taken = capture.flatMap((code) => groundRack.buttonOf(code) ?? []);
    const goal = button.getBoundingClientRect();
    // All places are measured before a copy is added, which would force a layout for the next one.
    const places = taken.map((original) => placeOn(board, original));
    const flights = places.map(async (place, index) => {
      const copy = placeCard(table, board, place, taken[index]!.dataset.key!);
      const landed = await flyTo(copy, goal, CAPTURE_FLIGHT);
      copy.remove();
      return landed;
    });
    if (places[0] && player !== table.owner) showCapturing(table, board, places[0], card);
    const { scales, ms } = state.lastMove?.sur === "earned" ? PULSES.sur : PULSES.capture;
    Promise.race(flights).then((landed) => {
      if (landed)
        current.animate?.(
          scales.map((scale) => ({ scale })),
          { duration: ms },
        );
    });
  }

  return {
    update(state, before) {
      const played = before && state.lastMove;
      const isNewPlay = played && state.moveNumber !== before.moveNumber && !isClaim(state, before);
      if (isNewPlay) showCapture(played, state);
      for (const score of scores) score.update(state);
      const number = table.fmt();
      const round = { round: number(state.round), batch: number(state.batchNumber) };
      const lines = [
        table.text("ui.roundBatch", round),
        table.text("ui.stockTarget", { n: number(state.deckCount) }),
      ];
      redrawParts(
        meta,
        lines.map((text) => table.el("span", { text })),
      );
      updateGround(state, before);
      updateHand(state);
    },
    focusCard(card) {
      const button = card === null ? null : handRack.buttonOf(card);
      if (button) button.focus({ preventScroll: true });
      else handRack.focus();
    },
  };
}

/** A claim leaves `lastMove` unchanged; don't animate that play again. */
function isClaim({ lastRound }: ChaharBargState, before: ChaharBargState): boolean {
  return !!lastRound?.claimed && lastRound.number !== before.lastRound?.number;
}

function emptyHandText(table: Table, { phase }: ChaharBargState): string {
  if (phase === FINISHED_PHASE) return table.endText("ui.finished");
  return table.text(table.owner === null ? "ui.hiddenHands" : "ui.syncing");
}

/** A button that opens the breakdown of the points. */
function buildScore(table: Table, side: Side) {
  const line = (className: string) =>
    table.el("span", { className, attrs: { "aria-hidden": "true" } });
  const spoken = table.el("span", { className: "qeb-spoken" });
  const [name, captured] = [line("chahar-score-name"), line("chahar-score-captured")];
  const [value, current] = [line("chahar-score-value"), line("chahar-score-round")];
  const button = table.el("button", {
    className: "chahar-score",
    attrs: { type: "button", "data-team": side, "data-action": "round-details" },
    children: [spoken, name, captured, value, current],
  });
  return {
    button,
    current,
    update(state: ChaharBargState): void {
      const number = table.fmt();
      const [score, points] = [state.scores[side] ?? 0, state.roundPoints[side] ?? 0];
      const taken = { clubs: state.clubs[side] ?? 0, surs: state.surs[side] ?? 0 };
      const team = teamName(table, state, side);
      writeText(name, team);
      writeText(
        captured,
        table.text("ui.capturedSummary", {
          clubs: number(taken.clubs),
          surs: number(taken.surs),
        }),
      );
      writeText(value, number(score));
      writeText(current, table.text("ui.thisRound", { n: number(points) }));
      const both = { score: number(score), current: number(points) };
      writeText(spoken, `${team}: ${table.text("ui.score", both)}`);
    },
  };
}

interface Gain {
  takes: "sur" | "cancel" | "cards";
  chip: string;
  label: string;
}

/** Describes what the card can capture; null when nothing. */
function gainOf(table: Table, state: ChaharBargState, card: CardCode): Gain | null {
  const sets = captureSets(card, state.table);
  if (sets.length === 0) return null;
  const number = table.fmt();
  const sizes = sets.map((set) => set.length);
  const [least, most] = [Math.min(...sizes), Math.max(...sizes)];
  const n = least === most ? number(most) : `${number(least)}–${number(most)}`;
  const name = { card: cardName(table, card), n };
  const side = sideOfSeat(state.players.indexOf(table.owner!));
  const clears = (capture: Play["capture"]) => makesSur(state, side, { card, capture });
  if (!sets.some(clears)) {
    return { takes: "cards", chip: `+${n}`, label: table.text("ui.cardTakes", name) };
  }
  return (state.surs[otherSide(side)] ?? 0) > 0
    ? {
        takes: "cancel",
        chip: table.text("ui.surCancelChip"),
        label: table.text("ui.cardCancelsSur", name),
      }
    : { takes: "sur", chip: table.text("ui.surChip"), label: table.text("ui.cardTakesSur", name) };
}

type Place = Record<"left" | "top" | "width", string>;

/** Returns the place of a card as styles for an element in the board. */
function placeOn(board: HTMLElement, card: HTMLElement): Place {
  const [own, frame] = [card.getBoundingClientRect(), board.getBoundingClientRect()];
  // The board may be scaled by CSS.
  const shown = frame.width / board.offsetWidth || 1;
  return {
    left: `${(own.x - frame.x) / shown}px`,
    top: `${(own.y - frame.y) / shown}px`,
    width: `${own.width / shown}px`,
  };
}

/** Adds an inert card to the board. */
function placeCard(table: Table, board: HTMLElement, style: Place, card: CardCode): HTMLElement {
  const attrs = { "aria-hidden": "true" };
  const copy = table.el("div", { className: "chahar-flying", attrs, style });
  renderCardFace(copy, card);
  board.append(copy);
  return copy;
}

function showCapturing(table: Table, board: HTMLElement, place: Place, card: CardCode): void {
  const copy = placeCard(table, board, place, card);
  copy.classList.add("chahar-capturing");
  const gone = copy.animate?.([{ opacity: 1 }, { opacity: 1, offset: 0.75 }, { opacity: 0 }], {
    duration: CAPTURING_CARD_MS,
  });
  const isGone = gone ? gone.finished.catch(() => {}) : Promise.resolve();
  reportMotion(copy, isGone);
  void isGone.then(() => copy.remove());
}
