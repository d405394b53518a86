/*
 * Builds the elements that surround the board: rows for the seat cards, a banner, the navigation
 * and a layer for the results. The rows start with empty places, which `renderCards` later swaps
 * for real cards by their `data-el` names. The banner and the results layer likewise get their
 * content later, from `renderStatus` and `renderResults`.
 */
import type { GameHost, NavAction } from "../../contract";
import { strokedSvg } from "../../feedbackIcons";
import { escapeHtml } from "../../markup";
import { liveRegion, SURFACE } from "../elements";
import { DEFAULT_NAV_ACTIONS } from "../layout";
import type { StandaloneFrame } from "../standaloneTable";
import type { Table } from "../table";

/**
 * The key is the name used in `navActions`, while `action` goes into `data-action`. They can
 * differ: `exit` sends `home`, as the leave button on the results card does.
 */
const NAV_BUTTONS: Record<NavAction, { action: string; textKey: string; drawing: string }> = {
  resign: {
    action: "resign",
    textKey: "ui.resign",
    drawing: `<path d="M6 21V3.5M6 4.5c4-2 7 2 12 0v9c-5 2-8-2-12 0"/>`,
  },
  rules: {
    action: "rules",
    textKey: "ui.nav.rules",
    drawing: `<path d="M12 6c-2-1.5-5-2-8.5-1.5v14c3.5-.5 6.5 0 8.5 1.5 2-1.5 5-2 8.5-1.5v-14C17 4 14 4.5 12 6zM12 6v14M6.5 9h2.5M15 9h2.5"/>`,
  },
  moves: {
    action: "moves",
    textKey: "ui.nav.moves",
    drawing: `<path d="M4 6h16M4 12h16M4 18h10"/>`,
  },
  exit: {
    action: "home",
    textKey: "ui.nav.exit",
    drawing: `<path d="M13 4H5v16h8M10 12h11m-3.5-3.5L21 12l-3.5 3.5"/>`,
  },
};

const SMILEY = `<circle cx="12" cy="12" r="9"/><path d="M8 14.5c2 2.5 6 2.5 8 0M9 9.5h.01M15 9.5h.01"/>`;

export function standaloneFrame(table: Table, host: GameHost): StandaloneFrame {
  const banner = liveRegion(table, "qeb-presence", "presence");
  // Stays hidden until `renderStatus` finds a problem to show.
  banner.hidden = true;
  return {
    top: topRow(table, host),
    banner,
    bottom: table.cfg.hasBottomRow ? bottomRow(table) : null,
    navigation: navigation(table, host),
    results: table.overlayLayer({ "data-el": "results" }),
  };
}

function topRow(table: Table, host: GameHost): HTMLElement {
  const emoji = table.el("button", {
    className: "qeb-emoji",
    attrs: { type: "button", disabled: "" },
    html: `${strokedSvg("qeb-emoji-icon", SMILEY)}<span>${escapeHtml(host.t("ui.emoji"))}</span>`,
  });
  return table.el("div", {
    className: "qeb-row",
    attrs: SURFACE,
    children: [cardPlace(table, 0), emoji, cardPlace(table, 1)],
  });
}

/**
 * Seat 3 stands left and seat 2 right, so the seats run clockwise from the top left. The empty
 * span fills the middle grid column; without it, seat 2 would move there.
 */
function bottomRow(table: Table): HTMLElement {
  return table.el("div", {
    className: "qeb-row",
    attrs: { "data-el": "bottomRow", ...SURFACE },
    children: [cardPlace(table, 3), table.el("span"), cardPlace(table, 2)],
  });
}

/**
 * `renderCards` and `seatCard` use the same `card` plus seat number, so the three must change
 * together.
 */
function cardPlace(table: Table, seat: number): HTMLElement {
  return table.el("div", { attrs: { "data-el": `card${seat}` } });
}

function navigation(table: Table, host: GameHost): HTMLElement {
  const actions = table.cfg.navActions ?? DEFAULT_NAV_ACTIONS;
  // Someone who watches without being a player has nothing to resign.
  const offered = actions.filter((name) => name !== "resign" || host.match.myPlayerId !== null);
  const buttons = offered.map((name) => {
    const { action, textKey, drawing } = NAV_BUTTONS[name];
    return table.el("button", {
      attrs: { type: "button", "data-action": action },
      html: `${strokedSvg("qeb-nav-icon", drawing)}<span>${escapeHtml(host.t(textKey))}</span>`,
    });
  });
  return table.el("nav", { className: "qeb-nav", attrs: SURFACE, children: buttons });
}
