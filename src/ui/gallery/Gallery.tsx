/*
 * Turns the URL's hash into the shelf on screen. A link in the bar changes the hash, the browser
 * fires hashchange, and the subscription makes Gallery read the name again and look it up in the
 * table of shelves. The bar is built from that same table, so an entry there adds both the page
 * and its link. The hash is the only record of the choice, so reloading or going back keeps
 * working.
 */
import { type ComponentType, useSyncExternalStore } from "react";
import { applyLanguage } from "@/i18n/language";
import { useLanguage } from "@/i18n/useFormats";
import { chipVariants } from "@/ui/controls/chipVariants";
import { PageScaffold } from "@/ui/surfaces/PageScaffold";
import { ToastProvider } from "@/ui/toasts/ToastProvider";
import { AllianceShelf } from "./AllianceShelf";
import { ButtonsShelf } from "./ButtonsShelf";
import { ControlsShelf } from "./ControlsShelf";
import { EconomyShelf } from "./EconomyShelf";
import { LadderShelf } from "./LadderShelf";
import { LobbyShelf } from "./LobbyShelf";
import { LooksShelf } from "./LooksShelf";
import { NavigationShelf } from "./NavigationShelf";
import { OverlaysShelf } from "./OverlaysShelf";
import { PeopleShelf } from "./PeopleShelf";
import { PlayerShelf } from "./PlayerShelf";
import { StatesShelf } from "./StatesShelf";
import { SurfacesShelf } from "./SurfacesShelf";
import { TableShelf } from "./TableShelf";
import { useSay } from "./useSay";

/**
 * The keys serve as hash, link text and heading, and their order here is the order of the links.
 */
const SHELVES: Record<string, ComponentType> = {
  looks: LooksShelf,
  buttons: ButtonsShelf,
  surfaces: SurfacesShelf,
  states: StatesShelf,
  controls: ControlsShelf,
  navigation: NavigationShelf,
  overlays: OverlaysShelf,
  people: PeopleShelf,
  player: PlayerShelf,
  economy: EconomyShelf,
  lobby: LobbyShelf,
  ladder: LadderShelf,
  alliances: AllianceShelf,
  table: TableShelf,
};

/** Shows one section, chosen by the URL's hash (`#controls`). */
export function Gallery() {
  // slice(1) drops the leading "#", so "#controls" gives "controls" and an empty hash gives
  // "looks". The snapshot is a string and compares by value, so the inline function causes no
  // extra renders.
  const name = useSyncExternalStore(onHashChange, () => location.hash.slice(1) || "looks");
  // A hash such as "#foo" falls back to the looks shelf, but name stays "foo": the heading shows
  // it and no link is marked as current.
  const Shelf = SHELVES[name] ?? LooksShelf;
  // The table shelf is drawn without link bar or scaffold, so leaving it takes a change of hash.
  // For the others the key remounts the scaffold on each new name, so no state carries over
  // between shelves.
  return (
    <ToastProvider>
      {name === "table" ? (
        <TableShelf />
      ) : (
        <>
          <ShelfLinks current={name} />
          <PageScaffold key={name}>
            <h1 className="sr-only" lang="en">
              {name}
            </h1>
            <Shelf />
          </PageScaffold>
        </>
      )}
    </ToastProvider>
  );
}

function ShelfLinks({ current }: { current: string }) {
  const say = useSay();
  // The language to switch to, not the current one. The button is labelled in that language, so
  // its lang attribute must match.
  const other = useLanguage() === "fa" ? "en" : "fa";
  return (
    <nav
      aria-label={say("قفسه‌ها", "Shelves")}
      className="flex gap-1.5 overflow-x-auto p-3"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: must be focusable to be scrolled by keyboard.
      tabIndex={0}
    >
      <button
        type="button"
        className={chipVariants({ size: "sm", className: "shrink-0" })}
        lang={other}
        onClick={() => void applyLanguage(other)}
      >
        {other === "en" ? "English" : "فارسی"}
      </button>
      {Object.keys(SHELVES).map((shelf) => (
        <a
          key={shelf}
          href={`#${shelf}`}
          lang="en"
          aria-current={shelf === current ? "page" : undefined}
          className={chipVariants({
            size: "sm",
            className: ["shrink-0", shelf === current && "text-ds-special"].join(" "),
          })}
        >
          {shelf}
        </a>
      ))}
    </nav>
  );
}

/**
 * Lives at module level so that its identity is stable; a function created during render would
 * make useSyncExternalStore resubscribe each time.
 */
function onHashChange(listener: () => void): () => void {
  window.addEventListener("hashchange", listener);
  // Removal works only with the same function reference that was added.
  return () => window.removeEventListener("hashchange", listener);
}
