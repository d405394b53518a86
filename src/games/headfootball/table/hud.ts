import { buildElement, writeText } from "@/runtime/markup";
import type { BaseGameModule } from "@/runtime/table/baseGameModule";
import { FOOTBALL_ARENAS, type FootballState } from "../state";

/** Score and messages above the field; texts of practice and tutorial below it. */
export interface FootballHud {
  element: HTMLElement;
  lesson: HTMLElement;
  /** Large text over the field after a goal. */
  cry: HTMLElement;
  /** Call it when the game changes. `heading` is the result of a finished match. */
  paint(state: FootballState, heading: string): void;
}

export function createHud(table: BaseGameModule): FootballHud {
  const page = table.doc();
  const make = (tag: "strong" | "span" | "p", attrs: Record<string, string> = {}) =>
    buildElement(page, tag, { attrs });
  const [human, rival] = [make("strong", { dir: "auto" }), make("strong", { dir: "auto" })];
  const dash = buildElement(page, "span", { text: "–", attrs: { "aria-hidden": "true" } });
  const opponent = make("span");
  const news = make("strong", { role: "status" });
  const element = buildElement(page, "div", {
    className: "football-hud qeb-run-hud",
    children: [
      buildElement(page, "div", {
        className: "football-score",
        attrs: { dir: "ltr", role: "status" },
        children: [human, dash, rival],
      }),
      opponent,
      news,
    ],
  });

  const words = make("p", { role: "status" });
  const button = (action: string, key: string, kind = "ghost") =>
    buildElement(page, "button", {
      className: `qeb-btn qeb-btn--${kind}`,
      attrs: { type: "button", "data-action": action },
      text: table.text(key),
    });
  const skip = button("skip", "ui.skip");
  const reset = button("practice-reset", "ui.resetBall");
  const menu = button("menu", "ui.menu");
  const match = button("match", "ui.match", "primary");
  const lesson = buildElement(page, "div", {
    className: "football-learning qeb-run-hud",
    attrs: { hidden: "" },
    children: [words, skip, reset, menu, match],
  });

  const cry = buildElement(page, "strong", {
    className: "football-cry",
    attrs: { "aria-hidden": "true", hidden: "" },
    text: table.text("ui.cry"),
  });

  function opponentText({ phase, drill, profile, arena }: FootballState): string {
    if (phase === "practice") return table.text(drill ? `ui.drills.${drill}.name` : "ui.practice");
    if (phase === "tutorial") return table.text("ui.tutorial");
    return table.text(drill === "comeback" ? "ui.comebackLabel" : "ui.opponent", {
      profile: table.text(`ui.profiles.${profile}`),
      arena: table.text(`ui.arenas.${FOOTBALL_ARENAS[arena]}`),
    });
  }

  function newsText({ phase, scorer, kickoffReason }: FootballState, heading: string): string {
    if (phase === "goal") return table.text(scorer === 0 ? "ui.yourGoal" : "ui.rivalGoal");
    if (phase === "result") return heading;
    if (phase !== "kickoff") return "";
    return table.text(kickoffReason === "pin" ? "ui.recovery" : "ui.kickoff");
  }

  return {
    element,
    lesson,
    cry,
    paint(state, heading) {
      // No need to hide it after the last goal: the panel soon covers it.
      cry.hidden = state.phase !== "goal" && state.phase !== "result";
      cry.dataset.by = state.scorer === 0 ? "you" : "rival";
      const { phase, scoreline, drill, tutorialDone, tutorialStep } = state;
      const number = table.fmt();
      writeText(human, `▼ ${table.text("ui.human")} ${number(scoreline[0])}`);
      writeText(rival, `○ ${table.text("ui.rival")} ${number(scoreline[1])}`);
      writeText(opponent, opponentText(state));
      writeText(news, newsText(state, heading));
      const isPractice = phase === "practice";
      // Without a match, the field needs the space of this line.
      news.hidden = isPractice || phase === "tutorial";
      const isLearning = phase === "tutorial" && !tutorialDone;
      lesson.hidden = !isPractice && phase !== "tutorial";
      lesson.classList.toggle("football-learning--practice", isPractice);
      skip.hidden = !isLearning;
      match.hidden = isLearning;
      reset.hidden = !isPractice;
      menu.hidden = !isPractice;
      const about = drill ? `ui.drills.${drill}.about` : "ui.practiceHint";
      writeText(words, table.text(isPractice ? about : `ui.lessons.${tutorialStep}`));
    },
  };
}
