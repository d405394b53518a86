/*
 * Shows buttons for the extra choice that a selected jack or two needs, and hides itself
 * otherwise. `update` reads `table.selection`, works out which kind of choice applies, and builds
 * the buttons when the selected card changes. The choice itself isn't stored here: buttons carry
 * `data-action` and their value, and the pressed state is read back from the selection on each
 * update.
 */
import { writeText } from "@/runtime/markup";
import { suitName } from "../../cards/cardName";
import { isRedSuit, JACK, rankOf, SUIT_SYMBOLS, SUITS } from "../../cards/identity";
import { TWO } from "../actions";
import type { HaftKhabisState } from "../rules";
import type { HaftKhabisTable } from "./view";

/** Asks for the suit after a jack, or for the player who draws after a two. */
export interface Chooser {
  element: HTMLElement;
  update(state: HaftKhabisState): void;
}

const TITLES = { suit: "ui.jackHint", target: "ui.twoHint" };
const LABELS = { suit: "ui.chooseSuit", target: "ui.chooseTarget" };

export function buildChooser(table: HaftKhabisTable): Chooser {
  const title = table.el("p", { className: "haft-chooser-title" });
  const choices = table.el("div", { className: "haft-choices", attrs: { role: "group" } });
  const element = table.el("div", {
    className: "haft-chooser",
    attrs: { hidden: "" },
    children: [title, choices],
  });

  const button = (action: string, attrs: Record<string, string | number>, children: Node[]) =>
    table.el("button", {
      className: "haft-choice",
      attrs: { type: "button", "data-action": action, ...attrs },
      children,
    });

  const suitButtons = () =>
    SUITS.map((suit) => {
      const name = suitName(table, suit);
      const attrs = { "data-suit": suit, "data-red": `${isRedSuit(suit)}`, "aria-label": name };
      return button("suit", attrs, [
        table.el("span", { className: "haft-suit-glyph", text: SUIT_SYMBOLS[suit] }),
        table.el("span", { text: name }),
      ]);
    });

  // The text shown keeps the name in a `bdi` element, while the label, which can't hold elements,
  // uses the isolated form of the name.
  const targetButtons = ({ players, handCounts }: HaftKhabisState) =>
    players
      .filter((player) => player !== table.owner)
      .map((player) => {
        const n = table.fmt()(handCounts[player] ?? 0);
        const name = table.isolatedName(player);
        const label = table.text("ui.targetName", { name, n });
        const target = button("target", { "data-player": player, "aria-label": label }, [
          table.el("bdi", { text: table.nameOf(player) }),
          table.el("small", { text: table.text("ui.cardCount", { n }) }),
        ]);
        // The colour belongs to the seat in the full list of players, so the position among the
        // filtered buttons would give the wrong one.
        target.style.setProperty("--seat", table.cfg.seatColors[players.indexOf(player)]!);
        return target;
      });

  return {
    element,
    update(state) {
      const { selection } = table;
      const rank = selection && rankOf(selection.card);
      // With two players there is just one possible target, so nothing is asked. The rules still
      // require the move to name that target.
      const mayTarget = rank === TWO && state.players.length > 2;
      const kind = rank === JACK ? "suit" : mayTarget ? "target" : null;
      element.hidden = !kind;
      if (!selection || !kind) {
        // Forgets the card, so that selecting it again later builds new buttons with current hand
        // sizes.
        choices.dataset.for = "";
        return;
      }
      // While the same card stays selected, the buttons are kept, so an update doesn't take the
      // focus away from them.
      if (choices.dataset.for !== selection.card) {
        choices.dataset.for = selection.card;
        choices.dataset.kind = kind;
        writeText(title, table.text(TITLES[kind]));
        choices.setAttribute("aria-label", table.text(LABELS[kind]));
        choices.replaceChildren(...(kind === "suit" ? suitButtons() : targetButtons(state)));
      }
      for (const choice of choices.children as Iterable<HTMLElement>) {
        const { suit, player } = choice.dataset;
        // Suit buttons have no `data-player` and target buttons no `data-suit`, which tells them
        // apart. Data attributes are strings, so the player must be converted before the
        // comparison.
        const isChosen = suit ? suit === selection.suit : Number(player) === selection.target;
        choice.setAttribute("aria-pressed", `${isChosen}`);
      }
    },
  };
}
