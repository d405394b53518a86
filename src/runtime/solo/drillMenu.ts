import "./drillMenu.css";
import type { ShellConfig } from "../contract";
import { escapeHtml } from "../markup";
import type { BaseGameModule } from "../table/baseGameModule";

/** The fields of a drill's state that the menu needs. */
export interface DrillRun<Drill extends string> {
  drill: Drill;
  /** `ready` until the first attempt. */
  feedback: string;
  /** Drills that have succeeded at least once. */
  mastered: readonly Drill[];
}

export interface DrillMenu<Drill extends string> {
  /**
   * Call this with every state; before the first one, the buttons do nothing. `isSeen` must be
   * false while the attempt is still being animated, so that the buttons don't reveal its result.
   */
  update(run: DrillRun<Drill>, isSeen?: boolean): void;
  /** Returns true if the click was on one of the menu's buttons. */
  click(target: Element): boolean;
}

/** Adds a place for the buttons of `addDrillMenu` to the table's dock. */
export function withPracticeDock(config: ShellConfig): ShellConfig {
  const dockHtml = `${config.dockHtml ?? ""}<div class="pool-drills" data-el="drills"></div>`;
  return { ...config, dockHtml };
}

/**
 * Adds three buttons to the dock: the list of drills, a retry, and the next drill after a success.
 * `play` must start the given drill. The texts are under `practice` in the game's own texts.
 *
 *     afterLayout() { this.menu = addDrillMenu(this, DRILLS, (drill) => this.send({ type: "practice", drill })); }
 *     handleClick(target) { if (!this.menu.click(target)) super.handleClick(target); }
 */
export function addDrillMenu<Drill extends string>(
  table: BaseGameModule,
  drills: readonly Drill[],
  play: (drill: Drill) => void,
): DrillMenu<Drill> {
  let run: DrillRun<Drill> | null = null;
  const text = (key: string) => table.text(`practice.${key}`);
  const button = (action: string, key: string, kind = "ghost") =>
    table.el("button", {
      className: `qeb-btn qeb-btn--${kind}`,
      attrs: { type: "button", "data-action": action },
      text: text(key),
    });
  const retry = button("drill-retry", "retry");
  const next = button("drill-next", "next", "primary");
  retry.hidden = true;
  next.hidden = true;
  table.els.drills?.append(next, retry, button("drill-list", "drills"));

  /** The next drill that hasn't succeeded yet; continues at the start of the list. */
  function nextDrill({ drill: current, mastered }: DrillRun<Drill>): Drill | undefined {
    const at = drills.indexOf(current);
    return [...drills.slice(at + 1), ...drills.slice(0, at)].find(
      (drill) => !mastered.includes(drill),
    );
  }

  function listHtml({ drill: current, mastered }: DrillRun<Drill>): string {
    const choices = drills.map((drill) => {
      const name = escapeHtml(text(`${drill}.name`));
      const done = mastered.includes(drill)
        ? `<i role="img" aria-label="${escapeHtml(text("done"))}">✓</i>`
        : "";
      return `<button type="button" class="qeb-btn qeb-btn--ghost" data-action="drill-select" data-drill="${drill}" aria-pressed="${drill === current}">${name}${done}</button>`;
    });
    return (
      `<div class="qeb-results-card"><h3>${escapeHtml(text("drills"))}</h3>` +
      `<div class="qeb-sheet-copy pool-drill-sheet">${choices.join("")}</div>` +
      `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">${escapeHtml(text("close"))}</button></div></div>`
    );
  }

  return {
    update(latest, isSeen = true) {
      run = latest;
      const isDone = latest.feedback === "success";
      retry.hidden = latest.feedback === "ready";
      next.hidden = !isSeen || !isDone || nextDrill(latest) === undefined;
      // Highlights only one of the two buttons.
      const isRetryNext = isSeen && !isDone;
      retry.classList.toggle("qeb-btn--primary", isRetryNext);
      retry.classList.toggle("qeb-btn--ghost", !isRetryNext);
    },
    click(target) {
      const pressed = target.closest<HTMLElement>("[data-action]");
      if (!run || !pressed) return false;
      switch (pressed.dataset.action) {
        case "drill-list":
          table.showSheet(listHtml(run));
          return true;
        case "drill-select": {
          const chosen = drills.find((drill) => drill === pressed.dataset.drill);
          if (!chosen) return false;
          table.closeSheet();
          play(chosen);
          return true;
        }
        case "drill-retry":
          play(run.drill);
          return true;
        case "drill-next":
          play(nextDrill(run) ?? run.drill);
          return true;
        default:
          return false;
      }
    },
  };
}
