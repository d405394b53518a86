/*
 * Turns an invitation link into a redirect, to the game's page if the game is known and otherwise
 * to the home screen.
 */
import { useLayoutEffect } from "react";
import { readInvitePath } from "@/account/acquisition/invitePath";
import { recordInviterCode } from "@/account/acquisition/inviterCode";
import { GAME_IDS } from "@/catalog/games";
import { paths } from "@/catalog/paths";
import { Redirect } from "@/navigation/Redirect";
import { useAppLocation } from "@/navigation/router";

/** For example `/i/t/chess/AB12CD`: opens the game and remembers the inviter. */
export default function InviteLink() {
  const invitation = readInvitePath(useAppLocation().pathname);
  const { gameId = null, inviterCode } = invitation ?? {};
  // Runs while the redirect is being committed, without waiting for a paint. An inviter code is
  // recorded even if the game is unknown.
  useLayoutEffect(() => {
    if (inviterCode) recordInviterCode(inviterCode);
  }, [inviterCode]);
  const isKnown = gameId !== null && GAME_IDS.includes(gameId);
  return <Redirect to={isKnown ? paths.game.hub(gameId) : paths.home} />;
}
