/*
 * Checks that path builders, access classes, the service worker's route patterns and the game
 * catalog agree with each other. Addresses come from `paths` and are matched against `APP_ROUTES`,
 * while the catalog is compared with the list of game files from a virtual module.
 */
import gameFiles from "virtual:game-files";
import { describe, expect, it } from "vitest";
import { accessClassOf } from "./accessClass";
import { APP_ROUTES } from "./appRoutes";
import { gameCatalog, seatCountsOf } from "./games";
import { documentRouteOf, paths } from "./paths";

/**
 * Mixes upper and lower case, so the row that uses it also shows that a capital hex digit doesn't
 * change the class.
 */
const ALLIANCE = "0F8fad5b-d9cb-469f-a165-70867728950e";

describe("paths", () => {
  // The last row has a broken percent escape, on which decodeURIComponent would throw; it has to
  // yield a class all the same.
  it.each([
    ["/g/chess", "guest"],
    ["/g/chess/bot/2/expert", "device"],
    ["/g/chess/quick", "account"],
    ["/g/chess/room/new", "account"],
    ["/alliance/mine", "account"],
    [`/alliance/${ALLIANCE}`, "guest"],
    ["/settings/help", "guest"],
    ["/settings/profile", "account"],
    ["/solo", "device"],
    ["/i/t/chess/AB12CD", "guest"],
    ["/join/AB12CD", "account"],
    ["/g/%E0%A4%A/bot", "account"],
  ])("%s opens for %s", (path, access) => expect(accessClassOf(path)).toBe(access));

  it("builds the addresses that other devices and stored links use", () => {
    expect(paths.game.bot("chess")).toBe("/g/chess/bot");
    // A level follows a count in the path, so a missing count becomes 1.
    expect(paths.game.bot("chess", undefined, "easy")).toBe("/g/chess/bot/1/easy");
    expect(paths.joinByCode("ab12cd")).toBe("/join/AB12CD");
    expect(paths.leaderboards("damavand")).toBe("/leaderboards?game=damavand");
    expect(paths.leaderboards("alliances")).toBe("/leaderboards?board=alliances");
    expect(documentRouteOf("/terms?x=1#top")).toBe("terms");
    // Only the query and the hash are cut off, so a trailing slash makes it a different path.
    expect(documentRouteOf("/terms/")).toBeNull();
  });

  it("the service worker knows the address of every screen", () => {
    const { game, ...others } = paths;
    // Builders get two arguments, so `bot` yields `/g/ab12cd/bot/2`. Forms with a level or without
    // an argument are added by hand below.
    const built = [...Object.values(others), ...Object.values(game)].map((path) =>
      typeof path === "string" ? path : (path as (...given: string[]) => string)("ab12cd", "2"),
    );
    const answered = (path: string) => APP_ROUTES.some((route) => new RegExp(route).test(path));
    const addresses = [
      ...built,
      "/events",
      "/leaderboards",
      "/seasons/hall",
      "/g/chess/bot/1/easy",
    ];
    expect(addresses.filter((path) => !answered(path.split(/[?#]/, 1)[0]!))).toEqual([]);
    expect(answered("/g/chess/bot/2/easy/x")).toBe(false);
  });

  it("an id can't change the rest of the path", () => {
    expect(paths.directMessages("x/../user")).toBe("/dm/x%2F..%2Fuser");
    // Percent-encoding leaves dots alone, and URL parsing would resolve a `..` segment.
    expect(paths.playerProfile("..")).not.toContain("..");
  });
});

describe("the catalog", () => {
  it("has each game once, with a unique position", () => {
    const games = new Set([...gameFiles.package, ...gameFiles.solo]);
    expect(gameCatalog.map((game) => game.id).sort()).toEqual([...games].sort());
    const places = gameCatalog.map((game) => game.catalogOrder).sort((a, b) => a - b);
    // Positions must run from 1 without gaps: 1, 2, 2 fails against 1, 2, 3.
    expect(places).toEqual(places.map((_, index) => index + 1));
  });

  it("offers no table of three if a game allows only two or four", () => {
    const counts = (id: string) => seatCountsOf(gameCatalog.find((game) => game.id === id)!);
    expect(counts("chaharbarg")).toEqual([2, 4]);
    expect(counts("ludo")).toEqual([2, 3, 4]);
    expect(counts("hokm")).toEqual([4]);
  });
});
