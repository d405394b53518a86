import { describe, expect, it, vi } from "vitest";

vi.mock("@/catalog/loaders", async (original) => {
  const load = async () => ({ default: null });
  return {
    ...(await original<typeof import("@/catalog/loaders")>()),
    gameLoaders: { chess: load, sudoku: load },
    deviceLoaders: { chess: load, sudoku: load },
    botLoaders: { chess: load },
    soloLoaders: { snake: load },
  };
});

const { libraryCards } = await import("./libraryCards");
const { readGameProfiles } = await import("@/catalog/online/gameProfile");
const { gameCard } = await import("@/catalog/gameCard");
const { catalogGames } = await import("@/catalog/games");

function served(id: string, modes: string[]) {
  return {
    id,
    names: { fa: id, en: id },
    modes,
    capacity: { min: 2, max: 2 },
    roomSeatCounts: [2],
    localSeatCounts: [2],
    botSeatCounts: [2],
    online: { capacity: 2 },
    availability: { available: true, matchmaking: true, ranked: true, status: "open" },
    presentation: { hubKey: `games.${id}`, artwork: `${id}.webp`, categories: ["board"] },
  };
}

const answer = {
  games: [
    served("sudoku", ["quick", "bot", "room", "local", "solo"]),
    served("chess", ["quick", "bot", "room", "local"]),
    served("towers", ["quick", "bot", "room", "local"]),
    served("a-game-of-tomorrow", ["quick"]),
  ],
};

describe("the server's list and the built-in catalog", () => {
  const profiles = readGameProfiles(answer) ?? [];
  const cards = libraryCards(
    "en",
    profiles.map((offer) => gameCard(catalogGames.get(offer.id)!, "en", offer)),
  );
  const find = (id: string) => cards.find((card) => card.id === id);

  it("lists the server's games in its order, then those that don't need the server", () => {
    const ids = cards.map((card) => card.id);
    expect(ids.slice(0, 3)).toEqual(["sudoku", "chess", "towers"]);
    expect(ids).toHaveLength(3 + 8);
    expect(ids).toContain("snake");
    expect(ids).not.toContain("ludo");
  });

  it("keeps leaderboards while ranked play is off", () => {
    const offer = profiles[1]!;
    const closed = { ...offer, availability: { ...offer.availability, ranked: false } };
    const isRanked = (offered: typeof offer) =>
      gameCard(catalogGames.get(offer.id)!, "en", offered).ranked;
    expect([isRanked(closed), isRanked({ ...offer, online: null })]).toEqual([true, false]);
  });

  it("hides modes that this build doesn't contain", () => {
    expect(profiles[0]?.modes).toEqual(["quick", "room", "local"]);
    expect(find("sudoku")).toMatchObject({
      available: true,
      coming: false,
      bot: false,
      solo: false,
    });
    expect(find("chess")).toMatchObject({ available: true, bot: true });
  });

  it("shows a game without files as coming soon, whatever the server sends", () => {
    expect(profiles[2]?.availability).toMatchObject({ available: false, status: "coming" });
    expect(find("towers")).toMatchObject({ available: false, coming: true, bot: false });
    expect(find("drift")).toMatchObject({ coming: true, solo: false });
    expect(find("snake")).toMatchObject({ coming: false, solo: true });
  });

  it("refuses a response without a list", () => {
    expect(readGameProfiles({ message: "login" })).toBeNull();
  });
});
