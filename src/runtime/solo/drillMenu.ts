import "./drillMenu.css";
import type { ShellConfig } from "../contract";
import { escapeHtml } from "../markup";
import type { BaseGameModule } from "../table/baseGameModule";

/** What a table of drills tells its menu of the run. */
export interface DrillRun<Drill extends string> {
  drill: Drill;
  /** `ready` until the first attempt. */
  feedback: string;
}

export interface DrillMenu<Drill extends string> {
  /** Takes every state of the run; before the first one no button does anything. */
  update(run: DrillRun<Drill>): void;
  /** Whether the click was for the menu. */
  click(target: Element): boolean;
}

/** A table's own dock, with a place for the buttons of `addDrillMenu`. */
export function withPracticeDock(config: ShellConfig): ShellConfig {
  const dockHtml = `${config.dockHtml ?? ""}<div class="pool-drills" data-el="drills"></div>`;
  return { ...config, dockHtml };
}

/**
 * Two buttons in the dock: one opens the list of drills, the other repeats the one that was tried. `play`
 * begins a drill. Texts are those of the game under `practice`.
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
  const button = (action: string, key: string) =>
    table.el("button", {
      className: "qeb-btn qeb-btn--ghost",
      attrs: { type: "button", "data-action": action },
      text: text(key),
    });
  const retry = button("drill-retry", "retry");
  retry.hidden = true;
  table.els.drills?.append(button("drill-list", "drills"), retry);

  function listHtml(current: Drill): string {
    const choices = drills.map(
      (drill) =>
        `<button type="button" class="qeb-btn qeb-btn--ghost" data-action="drill-select" data-drill="${drill}" aria-pressed="${drill === current}">${escapeHtml(text(`${drill}.name`))}</button>`,
    );
    return (
      `<div class="qeb-results-card"><h3>${escapeHtml(text("drills"))}</h3>` +
      `<div class="qeb-sheet-copy pool-drill-sheet">${choices.join("")}</div>` +
      `<div class="qeb-results-actions"><button type="button" class="qeb-btn qeb-btn--primary" data-action="close-sheet">${escapeHtml(text("close"))}</button></div></div>`
    );
  }

  return {
    update(next) {
      run = next;
      retry.hidden = next.feedback === "ready";
    },
    click(target) {
      const pressed = target.closest<HTMLElement>("[data-action]");
      if (!run || !pressed) return false;
      switch (pressed.dataset.action) {
        case "drill-list":
          table.showSheet(listHtml(run.drill));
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
        default:
          return false;
      }
    },
  };
}
