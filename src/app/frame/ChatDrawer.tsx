import { useEffect, useRef, useState } from "react";
import { latePart } from "@/core/late/latePart";
import { withTexts } from "@/i18n/texts";
import { useGuestGateOpen } from "@/navigation/guestGate";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { ChatDrawerTitle } from "@/social/chat/ChatDrawerTitle";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import ChatPage from "@/social/lobby/ChatPage";
import GuestLobby from "@/social/lobby/GuestLobby";
import { SideDrawer } from "@/ui/overlays/SideDrawer";
import { isImmersivePath } from "../navigation/tabs";

interface ChatDrawerProps {
  signedIn: boolean;
  open: boolean;
  onClose: () => void;
  /** Somebody else has said something. */
  onNews: () => void;
}

const PlayerProfileSheet = latePart(
  withTexts(
    async () => (await import("@/match/online/PlayerProfileSheet")).PlayerProfileSheet,
    "profile",
    "leaderboard",
    "damavand",
    "events",
    "moderation",
  ),
  ({ open }) => open,
);

/** The room in which everybody talks, beside whatever screen is open. */
export function ChatDrawer({ signedIn, ...drawer }: ChatDrawerProps) {
  const { pathname } = useAppLocation();
  const openProfile = useOpenPlayerProfile();
  const [met, setMet] = useState<{ publicId: string; open: boolean } | null>(null);
  // Nobody is led away from a table for a look at somebody.
  const isAtTable = isImmersivePath(pathname);
  function visit(publicId: string): void {
    if (isAtTable) {
      setMet({ publicId, open: true });
    } else {
      drawer.onClose();
      openProfile(publicId);
    }
  }
  return (
    <>
      {signedIn ? (
        <MemberDrawer {...drawer} onOpenProfile={visit} />
      ) : (
        <GuestDrawer {...drawer} onOpenProfile={visit} />
      )}
      {met && isAtTable && (
        <PlayerProfileSheet {...met} onClose={() => setMet({ ...met, open: false })} />
      )}
    </>
  );
}

interface DrawerProps extends Omit<ChatDrawerProps, "signedIn"> {
  onOpenProfile: (publicId: string) => void;
}

/** It stays in the room while the drawer is closed, and counts what is said. */
function MemberDrawer({ open, onClose, onNews, onOpenProfile }: DrawerProps) {
  return (
    <SideDrawer keepMounted open={open} title={<ChatDrawerTitle />} onClose={onClose}>
      <ChatPage onIncomingMessage={onNews} onOpenProfile={onOpenProfile} />
    </SideDrawer>
  );
}

function GuestDrawer({ open, onClose, onOpenProfile }: DrawerProps) {
  const signIn = useSignInRedirect();
  const { pathname, search } = useAppLocation();
  const gateOpen = useGuestGateOpen();
  const action = useRef<HTMLDivElement>(null);
  /** Who thinks better of signing in is back where they were. */
  const asked = useRef(false);
  useEffect(() => {
    if (gateOpen || !asked.current) return;
    asked.current = false;
    action.current?.querySelector("button")?.focus();
  }, [gateOpen]);

  return (
    <SideDrawer open={open && !gateOpen} title={<ChatDrawerTitle guest />} onClose={onClose}>
      <GuestLobby
        actionRef={action}
        onOpenProfile={onOpenProfile}
        onSignIn={() => {
          asked.current = true;
          const here = addressOf({ pathname, search, hash: "" });
          signIn(here, { reason: "social", openChat: "global" });
        }}
      />
    </SideDrawer>
  );
}
