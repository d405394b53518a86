/*
 * Turns the match history into a list of distinct players and tests them against a search text.
 * Active matches count by their start and finished ones by their end; both are sorted together
 * before their people are taken out, so the order of the people follows from the order of the
 * matches.
 */
import type { MatchPerson, MyMatches } from "@/account/myMatches";
import { matchesSearch } from "@/catalog/searchText";
import type { PlayerCard } from "@/domain/people";

/** Returns the players from recent matches, latest first. */
export function recentPlayers({ active, finished }: MyMatches): PlayerCard[] {
  const ended = finished.map((match) => ({ ...match, at: match.finishedAt ?? match.startedAt }));
  const running = active.map((match) => ({ ...match, at: match.startedAt }));
  // A missing or unreadable date parses to NaN, which would upset the sorting. As 0 it puts the
  // match last.
  const timeOf = (at?: string | null) => Date.parse(at ?? "") || 0;
  const met = [...running, ...ended]
    .sort((one, other) => timeOf(other.at) - timeOf(one.at))
    .flatMap(({ partners, opponents }) => [...partners, ...opponents])
    .filter(isFindable);
  // Keeps the first place of each id. This must come after the sorting, which makes the first
  // place the latest meeting.
  return met.filter(
    ({ publicId }, place) => met.findIndex((other) => other.publicId === publicId) === place,
  );
}

/**
 * Leaves out bots and people without a public id, which callers need as a key and to open the
 * profile.
 */
const isFindable = (person: MatchPerson): person is PlayerCard =>
  !person.isBot && Boolean(person.publicId);

/** Whether a search text matches the player's name, username (with or without @) or code. */
export function matchesPlayer({ publicId, name, username }: PlayerCard, query: string): boolean {
  return matchesSearch(query.trim().replace(/^@/, ""), [publicId, name, username ?? ""]);
}
