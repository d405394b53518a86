/*
 * Builds everything that shows deeds: the paper with its rent table, the pane around it, and the
 * book that lists the spaces. Data flows one way, from the board's constants and the state in the
 * context into new elements. The auction uses the compact paper, and the deed pane uses the full
 * one with the actions of the estate. Buttons only carry data attributes, which the desk reads
 * when they are pressed.
 */
import { previewBankLines } from "../../bankRegister";
import {
  boardSpaces,
  deedPrice,
  districtBuildingPrice,
  districtMembers,
  mortgageValue,
  SPACES,
} from "../../board";
import { STATION_RENT, UTILITY_FACTORS } from "../../property";
import type { PaneContext } from "../paneContext";
import { districtNote, moneyText, rentText, spaceGroup, spaceName } from "../words";
import { estateActions } from "./estate";
import {
  box,
  buildingsText,
  dataList,
  disclosure,
  groupHeading,
  holderName,
  inDistrictColor,
  inspectButton,
  listed,
  note,
  ownerName,
  paneButton,
} from "./kit";

/**
 * Ids of spaces that have a picture. Each needs a file of the same name among the game's assets.
 */
const PHOTOS = ["lalehzar", "tehranpars"];

/**
 * The compact form has no photo, building costs, mortgage or status. It puts the name of the space
 * into the heading.
 */
export function deedPaper(context: PaneContext, position: number, compact = false): HTMLElement {
  const { state, t, join } = context;
  const { kind, price, district } = boardSpaces[position]!;
  const group = groupHeading(context, position);
  const title = compact ? join(spaceName(context, position), group) : group;
  const paper = box(context, "div", "monopoly-paper monopoly-title-paper", [
    !compact && deedPhoto(context, position),
    box(context, "h4", "", [title]),
  ]);
  inDistrictColor(paper, position);
  // Spaces without a price end here, with only a description. `rentTable` therefore never gets
  // one.
  if (price === undefined) {
    paper.append(box(context, "p", "", [t(`ui.space.${kind}`)]));
    return paper;
  }
  const owner = state.owners[position] ?? null;
  const rows: [string, string][] = [
    [t("ui.owner"), holderName(context, owner)],
    [t("ui.price"), moneyText(context, price)],
    [t("ui.rent"), rentText(context, state, position)],
  ];
  if (!compact && district) {
    rows.push([t("ui.buildCost"), moneyText(context, districtBuildingPrice(position))]);
    rows.push([t("ui.improvements"), buildingsText(context, state, position)]);
  }
  if (!compact) {
    rows.push([t("ui.deed.mortgage"), moneyText(context, mortgageValue(position))]);
    // The status is shown only for owned deeds, the mortgage value for unsold ones too.
    const status = t(state.mortgages[position] ? "ui.mortgaged" : "ui.clearTitle");
    if (owner !== null) rows.push([t("ui.deedStatus"), status]);
  }
  paper.append(dataList(context, rows));
  const meaning = districtNote(context, position);
  if (meaning) paper.append(note(context, meaning));
  // The compact paper shows these details openly, because the auction pane already wraps it in a
  // disclosure.
  const details = [
    rentTable(context, position),
    box(context, "h5", "monopoly-heading", [t("ui.deed.members")]),
    membersList(context, position),
  ];
  paper.append(
    compact
      ? box(context, "div", "monopoly-group", details)
      : disclosure(context, "district", t("ui.deed.rentsAndOwners"), details),
  );
  return paper;
}

function deedPhoto(context: PaneContext, position: number): HTMLElement | null {
  const { id } = boardSpaces[position]!;
  if (!PHOTOS.includes(id)) return null;
  const src = `/game-assets/monopoly/${id}.webp`;
  const attrs = { src, alt: "", width: 480, height: 320, decoding: "async" };
  const photo = box(context, "img", "monopoly-photo", [], { attrs });
  // If the picture can't be loaded, it is removed, and the paper looks like one without a photo.
  photo.addEventListener("error", () => photo.remove());
  return photo;
}

/** All possible rents. The current one is marked. */
function rentTable(context: PaneContext, position: number): HTMLElement {
  const { state, t, num, counted } = context;
  const { rents, kind } = boardSpaces[position]!;
  const owner = state.owners[position] ?? null;
  // How many deeds of the group the owner of this one holds, itself included. 0 while it is
  // unsold.
  const held = spaceGroup(position).filter(
    (deed) => owner !== null && state.owners[deed] === owner,
  ).length;
  const money = (rent: number) => moneyText(context, rent);
  let rows: [string, string][];
  let current: number;
  if (rents) {
    const isWhole = held === districtMembers(position).length;
    const level = state.buildings[position] ?? 0;
    rows = [
      [t("ui.deed.bare"), money(rents[0]!)],
      [t("ui.deed.fullSet"), money(2 * rents[0]!)],
      ...[1, 2, 3].map((houses): [string, string] => [
        counted("ui.houses", houses),
        money(rents[houses]!),
      ]),
      [t("ui.hotel"), money(rents[4]!)],
    ];
    // Rows 0 and 1 are for land without buildings, so a level is shifted by one: one house is row
    // 2, and level 4, the hotel, is row 5. Without buildings, the full district selects row 1.
    current = level > 0 ? level + 1 : isWhole ? 1 : 0;
  } else if (kind === "station") {
    // The rent doubles with each station: 1, 2, 4 and 8 times `STATION_RENT`. An owner of three is
    // at row 2, with the factor 4.
    rows = [1, 2, 3, 4].map((stations) => [
      counted("ui.deed.stations", stations),
      money(STATION_RENT * 2 ** (stations - 1)),
    ]);
    current = held - 1;
  } else {
    rows = [
      [t("ui.deed.utilityOne"), t("ui.multiplier", { n: num(UTILITY_FACTORS.one) })],
      [t("ui.deed.utilityTwo"), t("ui.multiplier", { n: num(UTILITY_FACTORS.both) })],
    ];
    // One utility is row 0, both are row 1.
    current = held - 1;
  }
  // Unsold and mortgaged deeds have no marked row. This also covers the row of -1 that results
  // when nobody holds the deed.
  const isMarked = owner !== null && !state.mortgages[position];
  const lines = rows.map(([label, value], row) => {
    const cells = [box(context, "th", "", [label]), box(context, "td", "", [value])];
    cells[0]!.setAttribute("scope", "row");
    const attrs = { "data-current": "", "aria-current": "true" };
    return box(context, "tr", "", cells, isMarked && row === current ? { attrs } : {});
  });
  return box(context, "table", "monopoly-rents", [
    box(context, "caption", "", [t("ui.deed.rentTable")]),
    box(context, "tbody", "", lines),
  ]);
}

function membersList(context: PaneContext, position: number): HTMLElement {
  const { state, mySeat, t } = context;
  const items = spaceGroup(position).map((member) => {
    const owner = state.owners[member] ?? null;
    // The check for null matters to spectators: their seat is null as well, and unsold deeds would
    // count as theirs.
    const attrs = {
      ...(member === position && { "data-current": "" }),
      ...(owner !== null && owner === mySeat && { "data-mine": "" }),
    };
    const parts = [
      box(context, "span", "", [spaceName(context, member)]),
      box(context, "b", "", [ownerName(context, owner)]),
    ];
    return inDistrictColor(box(context, "li", "monopoly-item", parts, { attrs }), member);
  });
  const attrs = { "aria-label": t("ui.deed.members") };
  return box(context, "ul", "monopoly-members", items, { attrs });
}

/**
 * Opened from the player's own deeds, the pane shows the paper as it would be after the bank lines
 * that are still staged, and a note with their number.
 */
export function deedPane(context: PaneContext, position: number, fromBank: boolean): HTMLElement {
  const { state, mySeat, t, counted, name } = context;
  const staged = fromBank && mySeat !== null ? (state.bankOrder?.ops ?? []) : [];
  // Only the paper gets this preview. `estateActions` below works with the unchanged context.
  const shown =
    mySeat === null ? context : { ...context, state: previewBankLines(state, mySeat, staged) };
  const paper = deedPaper(shown, position);
  const here = state.players.filter((player) => state.positions[player] === position);
  if (here.length > 0) {
    const names = listed(context, here.map(name));
    paper.append(box(context, "p", "monopoly-caption", [t("ui.here", { names })]));
  }
  // The first entry becomes the button's `data-mp`, which the desk takes as the id of the pane to
  // open.
  const back = fromBank ? ["bank", t("ui.backToBank")] : ["book", t("ui.pane.book")];
  return box(context, "section", "monopoly-group", [
    staged.length > 0 && note(context, counted("ui.estate.order", staged.length)),
    paper,
    ...estateActions(context, position),
    paneButton(context, back[0]!, back[1]!),
  ]);
}

export type BookFilter = "all" | "mine" | "available";

export function propertyBook(context: PaneContext, filter: BookFilter): HTMLElement {
  const { state, mySeat, t } = context;
  // Spectators have no deeds of their own, so that filter isn't offered to them.
  const filters = (["all", "mine", "available"] as const).filter(
    (each) => each !== "mine" || mySeat !== null,
  );
  const buttons = filters.map((each) =>
    paneButton(context, "filter", t(`ui.filter.${each}`), {
      className: "monopoly-toggle",
      attrs: { "data-filter": each, "aria-pressed": `${each === filter}` },
    }),
  );
  // Corners and other spaces without a deed also have no owner. The price keeps them out of the
  // available ones.
  const isListed = (position: number) => {
    const owner = state.owners[position] ?? null;
    if (filter === "mine") return owner !== null && owner === mySeat;
    return filter === "all" || (deedPrice(position) > 0 && owner === null);
  };
  const positions = Array.from({ length: SPACES }, (_, position) => position);
  const special = positions.filter((position) => spaceGroup(position).length === 0);
  // Each member of a group yields the same group, so it is kept only at the position of its first
  // member: a group of 1 and 3 stays at 1 and is dropped at 3. Spaces without a group yield an
  // empty list, which never matches. They follow at the end as `special`.
  const groups = positions.map(spaceGroup).filter((group, position) => group[0] === position);
  const shown = [...groups, special]
    .map((group) => group.filter(isListed))
    .filter(({ length }) => length > 0);
  const sections = shown.flatMap((group) => [
    box(context, "h4", "monopoly-heading", [groupHeading(context, group[0]!)]),
    box(
      context,
      "div",
      "monopoly-book",
      group.map((position) => bookEntry(context, position, filter)),
    ),
  ]);
  // There is no text for `all`, since that filter keeps every space and the list can't be empty.
  const empty = filter === "mine" ? "ui.filter.emptyMine" : "ui.filter.emptyAvailable";
  return box(context, "div", "monopoly-group", [
    box(context, "div", "monopoly-filters", buttons),
    ...sections,
    shown.length === 0 && box(context, "p", "monopoly-caption", [t(empty)]),
  ]);
}

/**
 * The second line depends on what the reader doesn't know yet: the price of unsold deeds, the
 * owner of sold ones, and the buildings and mortgage in the list of one's own.
 */
function bookEntry(context: PaneContext, position: number, filter: BookFilter): HTMLElement {
  const { state, mySeat, t, name, join } = context;
  const price = deedPrice(position);
  if (price === 0) return inspectButton(context, position);
  const owner = state.owners[position] ?? null;
  if (owner === null) return inspectButton(context, position, moneyText(context, price));
  const small =
    filter === "mine"
      ? join(
          buildingsText(context, state, position),
          state.mortgages[position] && t("ui.mortgaged"),
        )
      : name(owner);
  const attrs = { "data-owned": owner === mySeat ? "mine" : "other" };
  return inspectButton(context, position, small, attrs);
}
