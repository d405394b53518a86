/*
 * Arranges the social part of the home page according to connection and sign-in. Live matches and
 * people need both, the share card and the prompt need only a connection, and the rest is rendered
 * regardless. `HaveCodeNotice` is among the latter because it hides itself and holds the state of
 * its open sheet, which unmounting would discard.
 */
import { latePart } from "@/core/defer/latePart";
import { withTexts } from "@/i18n/texts";
import { gameArtwork } from "@/ui/artwork/gameArtwork";
import { OfficialChannels } from "@/ui/contact/OfficialChannels";
import { HaveCodeNotice } from "./HaveCodeNotice";
import { HeardPrompt } from "./invite/HeardPrompt";
import { InviteShareCard } from "./invite/InviteShareCard";
import type { InvitedGame } from "./invite/invitation";
import { HomeLiveRail } from "./live/HomeLiveRail";
import { PeopleBand } from "./people/PeopleBand";
import type { Home } from "./useHome";
import { usePauseLobbyOutOfView } from "./usePauseLobbyOutOfView";

/**
 * Loaded separately, together with the text groups named here; a text from another group has to be
 * added to this list.
 */
const ProgressSection = latePart(
  withTexts(
    () => import("./season/ProgressSection"),
    "leaderboard",
    "damavand",
    "seasons",
    "activity",
    "missions",
  ),
  "ProgressSection",
);

/** The section with other people: live matches, friends, invitations. */
export function HomeCompany({ home }: { home: Home }) {
  const { offline, signedIn } = home;
  const online = !offline;
  usePauseLobbyOutOfView();
  return (
    <>
      {online && signedIn && <HomeLiveRail />}
      {online && <InviteShareCard game={invitedGame(home)} />}
      {online && signedIn && <PeopleBand />}
      <HaveCodeNotice offline={offline} signedIn={signedIn} />
      <ProgressSection home={home} />
      {online && <HeardPrompt />}
      <OfficialChannels compact />
    </>
  );
}

/** Returns the game for invitations: the one that the player is most likely to play. */
function invitedGame({ recommendation, rail }: Home): InvitedGame | null {
  // The recommendation is tried first, then the rail in its order. If the recommended game is not
  // ranked, the first available ranked card of the rail wins; if none qualifies, the share card
  // receives null.
  const game = [recommendation, ...rail].find((card) => card?.available && card.ranked);
  if (!game) return null;
  const { id, title, iconArtwork: icon } = game;
  return { id, title, icon, background: gameArtwork(`${id}.webp`, "background") };
}
