/*
 * Compares each party with the one seen before it and navigates to the game when a new match id
 * appears for a participant.
 */
import { useEffect, useRef } from "react";
import { paths } from "@/catalog/paths";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import type { Party } from "./party";

/** Opens the party's match when it starts, but not one that was already running. */
export function usePartyMatchFollow(party: Party | null, me: string | null): void {
  const navigate = useAppNavigate();
  const seen = useRef<Party | null>(null);
  useEffect(() => {
    const before = seen.current;
    seen.current = party;
    // The first party seen, or a different one, only serves as the starting point for later
    // comparisons.
    if (!party || before?.id !== party.id || me === null) return;
    const { status, matchId, gameId, participants } = party;
    const isNew = status === "in_match" && matchId !== null && before.matchId !== matchId;
    if (isNew && gameId !== null && participants.includes(me)) navigate(paths.game.resume(gameId));
  }, [party, me, navigate]);
}
