import { buildElement } from "@/runtime/markup";
import type { PanelAction, PanelPage } from "@/runtime/solo/runPanel";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { RIVAL_PROFILES } from "../brain";
import { FOOTBALL_DRILLS, type FootballState } from "../state";

/** Delay before the panel covers the last goal. */
const FINALE_MS = 1400;
/** Wins in a row for a cup. */
const CUP = 3;

const winsCup = ({ streak }: FootballState["records"]) => streak > 0 && streak % CUP === 0;

export interface FootballPages {
  page(state: FootballState): PanelPage;
  /** The result of the match. */
  heading(state: FootballState): string;
  records(state: FootballState): string;
  drills(): HTMLElement;
}

/** The panels between matches: menu, result and drills. */
export function createPages(table: BaseGameModule): FootballPages {
  const page = table.doc();
  const line = (className = "") => buildElement(page, "p", { className });
  const [summary, counts, cup] = [line(), line("football-records"), line("football-cup")];
  const body = buildElement(page, "div", {
    className: "football-menu",
    children: [summary, cup, counts],
  });
  const button = (action: string, key: string): PanelAction => ({ action, label: table.text(key) });

  function heading({ drill, records, scorer }: FootballState): string {
    if (scorer === 1) return table.text("ui.lose");
    return table.text(drill === null && winsCup(records) ? "ui.cupTitle" : "ui.win");
  }

  function records({ records: { wins, matches, bestStreak, bestMargin } }: FootballState): string {
    const number = table.fmt();
    return table.text("ui.records", {
      wins: number(wins),
      matches: number(matches),
      streak: number(bestStreak),
      margin: number(bestMargin),
    });
  }

  function cupText({ records: won }: FootballState): string {
    const next = RIVAL_PROFILES[won.matches % RIVAL_PROFILES.length]!;
    const text = table.text("ui.cup", {
      n: table.fmt()(winsCup(won) ? CUP : won.streak % CUP),
      profile: table.text(`ui.profiles.${next}`),
    });
    return table.joined(text, won.bestStreak >= CUP && table.text("ui.cupWon"));
  }

  return {
    heading,
    records,
    page(state) {
      const { phase, drill, scoreline } = state;
      const hasEnded = phase === "result";
      const number = table.fmt();
      const isComeback = hasEnded && drill === "comeback";
      const goals = { you: number(scoreline[0]), rival: number(scoreline[1]) };
      const key = !hasEnded ? "intro" : isComeback ? "comebackResult" : "result";
      summary.textContent = table.text(`ui.${key}`, goals);
      summary.classList.toggle("football-result", hasEnded && !isComeback);
      cup.textContent = cupText(state);
      counts.textContent = records(state);
      // Hidden while all records are zero.
      cup.hidden = state.records.matches === 0;
      counts.hidden = state.records.wins === 0;
      const again = isComeback ? "ui.retryDrill" : hasEnded ? "ui.retry" : "ui.start";
      return {
        name: hasEnded ? "result" : "menu",
        title: hasEnded ? heading(state) : table.text("ui.title"),
        body,
        ...(hasEnded && {
          finaleMs: FINALE_MS,
          back: "menu",
          mood: state.scorer === 1 ? "sink" : "cheer",
        }),
        ...(hasEnded &&
          drill === null &&
          winsCup(state.records) && { record: table.text("ui.cupWon") }),
        actions: [
          button("start", again),
          button("practice", "ui.practice"),
          button("drills", "ui.drillsOpen"),
          ...(hasEnded ? [button("menu", "ui.menu")] : []),
        ],
      };
    },
    drills() {
      const choices = FOOTBALL_DRILLS.map((drill) =>
        buildElement(page, "button", {
          className: "qeb-btn qeb-btn--ghost",
          attrs: { type: "button", "data-action": "drill", "data-drill": drill },
          children: [
            buildElement(page, "strong", { text: table.text(`ui.drills.${drill}.name`) }),
            buildElement(page, "span", { text: table.text(`ui.drills.${drill}.about`) }),
          ],
        }),
      );
      const close = buildElement(page, "button", {
        className: "qeb-btn qeb-btn--ghost",
        attrs: { type: "button", "data-action": "close-sheet" },
        text: table.text("ui.menu"),
      });
      return buildElement(page, "div", {
        className: "qeb-results-card",
        attrs: { dir: table.host!.dir },
        children: [
          buildElement(page, "h3", { text: table.text("ui.drillsTitle") }),
          buildElement(page, "p", {
            className: "qeb-sheet-copy",
            text: table.text("ui.drillsIntro"),
          }),
          buildElement(page, "div", { className: "football-drills", children: choices }),
          buildElement(page, "div", { className: "qeb-results-actions", children: [close] }),
        ],
      });
    },
  };
}
