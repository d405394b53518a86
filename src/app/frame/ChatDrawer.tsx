import { useEffect, useRef } from "react";
import { useGuestGateOpen } from "@/navigation/guestGate";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { ChatDrawerTitle } from "@/social/chat/ChatDrawerTitle";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import ChatPage from "@/social/lobby/ChatPage";
import GuestLobby from "@/social/lobby/GuestLobby";
import { SideDrawer } from "@/ui/overlays/SideDrawer";

interface ChatDrawerProps {
  signedIn: boolean;
  open: boolean;
  onClose: () => void;
  /** Somebody else has said something. */
  onNews: () => void;
}

/** The room in which everybody talks, beside whatever screen is open. */
export function ChatDrawer({ signedIn, ...drawer }: ChatDrawerProps) {
  const openProfile = useOpenPlayerProfile();
  const visit = (publicId: string) => {
    drawer.onClose();
    openProfile(publicId);
  };
  return signedIn ? (
    <MemberDrawer {...drawer} onOpenProfile={visit} />
  ) : (
    <GuestDrawer {...drawer} onOpenProfile={visit} />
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
