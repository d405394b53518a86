import type { MatchPerson, MyMatches } from "@/account/myMatches";
import { matchesSearch } from "@/catalog/searchText";
import type { PlayerCard } from "@/domain/people";

/** The people that the player has met at tables, the last one first. */
export function recentPlayers({ active, finished }: MyMatches): PlayerCard[] {
  const ended = finished.map((match) => ({ ...match, at: match.finishedAt ?? match.startedAt }));
  const running = active.map((match) => ({ ...match, at: match.startedAt }));
  const timeOf = (at?: string | null) => Date.parse(at ?? "") || 0;
  const met = [...running, ...ended]
    .sort((one, other) => timeOf(other.at) - timeOf(one.at))
    .flatMap(({ partners, opponents }) => [...partners, ...opponents])
    .filter(isFindable);
  return met.filter(
    ({ publicId }, place) => met.findIndex((other) => other.publicId === publicId) === place,
  );
}

const isFindable = (person: MatchPerson): person is PlayerCard =>
  !person.isBot && Boolean(person.publicId);

/** Whether the player is meant by what was typed: a name, a username with or without its @, or a code. */
export function isMeant({ publicId, name, username }: PlayerCard, query: string): boolean {
  return matchesSearch(query.trim().replace(/^@/, ""), [publicId, name, username ?? ""]);
}
