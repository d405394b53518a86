/*
 * Builds the text layer over the balloon once and then updates it in place. One part holds the
 * running reading with its label, the other compares both players' stops of a round. Both parts
 * remember what they last showed, so repeated calls with the same content leave the DOM alone.
 */
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import type { BalloonState, RoundRecord } from "../rules";
import { seconds, shownName, stopText } from "./words";

/** The texts over the balloon. Screen readers get them from the board's label. */
export interface BalloonFace {
  write(reading: string, label: string): void;
  /** Shows both stops of a round. `isPast`: of the previous round. */
  compare(state: BalloonState, round: RoundRecord | null, isPast: boolean): void;
}

export function openFace(table: BaseGameModule<BalloonState>): BalloonFace {
  const meter = table.el("bdi", { className: "bl-time", attrs: { dir: "ltr" } });
  const label = table.el("span", { className: "bl-label" });
  const cards = table.el("div", { className: "bl-compare" });
  const readout = table.el("div", { className: "bl-readout", children: [meter, label] });
  table.els.board?.append(
    table.el("div", {
      className: "bl-face",
      attrs: { "aria-hidden": "true" },
      children: [readout, cards],
    }),
  );

  // What the DOM shows now. Texts must be changed only through `write` and `compare`, or these
  // copies no longer match and a needed update is skipped.
  const written = { reading: "", name: "", cards: "" };
  return {
    write(reading, name) {
      if (written.reading !== reading) {
        meter.textContent = reading;
        // Only running digits need this layout, not the name of a round or a dash.
        meter.toggleAttribute("data-seconds", reading.includes("٫"));
      }
      if (written.name !== name) label.textContent = name;
      Object.assign(written, { reading, name });
    },
    compare(state, round, isPast) {
      const names = round && state.players.map((player) => shownName(table, player));
      // The key holds everything the cards depend on. Names and locale are part of it because they
      // can change while the round stays the same, and the cards must then be built again.
      const next = JSON.stringify([round, names, isPast, table.host?.locale]);
      if (written.cards === next) return;
      written.cards = next;
      cards.toggleAttribute("data-past", isPast);
      cards.replaceChildren();
      // A null round leaves the cards empty. Past this line `names` is set, which the `names!`
      // below relies on.
      if (!round) return;
      if (isPast) {
        const text = table.text("ui.lastRound", { n: seconds(table, round.burst) });
        cards.append(table.el("span", { className: "bl-caption", text }));
      }
      // The index in `players` is the seat, and it picks both the name and the colour.
      for (const [seat, player] of state.players.entries()) {
        cards.append(
          table.el("div", {
            className: "bl-side",
            attrs: { ...(round.winner === player && { "data-won": "" }) },
            style: { "--bl-seat": table.cfg.seatColors[seat]! },
            children: [
              table.el("strong", { text: names![seat]! }),
              table.el("span", { text: stopText(table, round, player) }),
            ],
          }),
        );
      }
    },
  };
}
