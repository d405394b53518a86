import "./drillMenu.css";
import type { ShellConfig } from "../contract";
import { escapeHtml } from "../markup";
import type { BaseGameModule } from "../table/baseGameModule";

/** What a table of drills tells its menu of the run. */
export interface DrillRun<Drill extends string> {
  drill: Drill;
  /** `ready` until the first attempt. */
  feedback: string;
  /** The drills that were done once. */
  mastered: readonly Drill[];
}

export interface DrillMenu<Drill extends string> {
  /**
   * Takes every state of the run; before the first one no button does anything. `isSeen`: the attempt has
   * been watched to its end, which no button may tell before.
   */
  update(run: DrillRun<Drill>, isSeen?: boolean): void;
  /** Whether the click was for the menu. */
  click(target: Element): boolean;
}

/** A table's own dock, with a place for the buttons of `addDrillMenu`. */
export function withPracticeDock(config: ShellConfig): ShellConfig {
  const dockHtml = `${config.dockHtml ?? ""}<div class="pool-drills" data-el="drills"></div>`;
  return { ...config, dockHtml };
}

/**
 * Buttons in the dock: one opens the list of drills, one repeats the drill that was tried, and one goes
 * on to the next when it was done. `play` begins a drill. Texts are those of the game under `practice`.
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

  /** The first after this one that was not done yet. */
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
    update(told, isSeen = true) {
      run = told;
      const isDone = told.feedback === "success";
      retry.hidden = told.feedback === "ready";
      next.hidden = !isSeen || !isDone || nextDrill(told) === undefined;
      // One of them leads on.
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
