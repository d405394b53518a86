/*
 * Shows the chat rooms in a side drawer, with one variant for members and one for guests. Both
 * take the shared `chat` state from the frame and report a pressed player through `onOpenProfile`,
 * which either opens a sheet over the table or closes the drawer and navigates. Members get two
 * rooms whose panels stay mounted and feed the unread counts. Guests see the lobby, and the drawer
 * steps aside while the sign-in gate is open.
 */
import { type ReactNode, useEffect, useRef, useState } from "react";
import { paths } from "@/catalog/paths";
import { latePart } from "@/core/defer/latePart";
import { useOfflineHold } from "@/core/update/foregroundHold";
import { withTexts } from "@/i18n/texts";
import { useTranslation } from "@/i18n/useTranslation";
import { type ChatRoomKey, useGuestGateOpen } from "@/navigation/guestGate";
import { addressOf } from "@/navigation/memoryHistory";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useSignInRedirect } from "@/navigation/useSignInRedirect";
import { type MyAllianceView, useMyAlliance } from "@/social/alliance/useMyAlliance";
import { ChatDrawerTitle } from "@/social/chat/ChatDrawerTitle";
import { useOpenPlayerProfile } from "@/social/friends/useOpenPlayerProfile";
import ChatPage from "@/social/lobby/ChatPage";
import GuestLobby from "@/social/lobby/GuestLobby";
import { Button } from "@/ui/buttons/Button";
import { Icon } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { SideDrawer } from "@/ui/overlays/SideDrawer";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { RetryState } from "@/ui/surfaces/RetryState";
import { isImmersivePath } from "../navigation/tabs";
import type { FramedChat } from "./useChatDrawer";

interface ChatDrawerProps {
  signedIn: boolean;
  chat: FramedChat;
}

/**
 * Its chunk and seven text groups are needed only for a profile opened during a match. The last
 * argument reads `open` from the props.
 */
const PlayerProfileSheet = latePart(
  withTexts(
    () => import("@/match/online/PlayerProfileSheet"),
    "profile",
    "leaderboard",
    "damavand",
    "activity",
    "moderation",
    "sheets",
    "watch",
  ),
  "PlayerProfileSheet",
  ({ open }) => open,
);

/**
 * Loaded separately, because players without an alliance never render it.
 */
const AllianceChat = latePart(
  withTexts(() => import("@/social/alliance/chat/AllianceChat"), "alliance"),
  "AllianceChat",
);

/** The chat rooms, available on every screen. */
export function ChatDrawer({ signedIn, chat }: ChatDrawerProps) {
  const { pathname } = useAppLocation();
  const openProfile = useOpenPlayerProfile();
  useOfflineHold(chat.isOpen);
  // Null until the first profile is opened at a table. Closing only sets `open` to false and keeps
  // the id, so the sheet stays mounted with its player while it closes.
  const [met, setMet] = useState<{ publicId: string; open: boolean } | null>(null);
  // During a match, profiles open in a sheet instead of leaving the table.
  const isAtTable = isImmersivePath(pathname);
  // At a table the drawer stays open under the sheet. Elsewhere it closes first, since it is part
  // of the frame and would otherwise still cover the profile screen after the navigation.
  function visit(publicId: string): void {
    if (isAtTable) {
      setMet({ publicId, open: true });
    } else {
      chat.close();
      openProfile(publicId);
    }
  }
  return (
    <>
      {signedIn ? (
        <MemberDrawer chat={chat} onOpenProfile={visit} />
      ) : (
        <GuestDrawer chat={chat} onOpenProfile={visit} />
      )}
      {met && isAtTable && (
        <PlayerProfileSheet {...met} onClose={() => setMet({ ...met, open: false })} />
      )}
    </>
  );
}

interface DrawerProps {
  chat: FramedChat;
  onOpenProfile: (publicId: string) => void;
}

/**
 * The `tab` values link each tab to its panel: `tabId` and `tabPanelId` derive the element ids
 * from them, and `onChange` maps them back to a room.
 */
const ROOMS = {
  global: { tab: "drawer-global", icon: "language" },
  alliance: { tab: "drawer-alliance", icon: "alliance" },
} as const;
/**
 * Sets the order of the tabs. A new room needs an entry here, in `ROOMS`, and a panel below.
 */
const ROOM_KEYS = ["global", "alliance"] as const;
/**
 * Upper limit for the number on a tab's badge. The label for screen readers still gets the full
 * count.
 */
const MAX_COUNTED = 9;

/** Stays connected while the drawer is closed, to count new messages. */
function MemberDrawer({ chat, onOpenProfile }: DrawerProps) {
  const { t } = useTranslation();
  const { isOpen, room, unreadIn, open, close, onNews, onRead } = chat;
  const mine = useMyAlliance({ live: true, loadMembers: false });
  // A null alliance counts only once `loaded` is true, so a pending or failed request doesn't pass
  // for having no alliance.
  const hasNone = mine.loaded && mine.alliance === null;
  useEffect(() => {
    // Without an alliance there is no room in which its messages could be read, so a count left
    // from a former alliance would stay on the badge.
    if (hasNone) onRead("alliance");
  }, [hasNone, onRead]);
  // Both rooms are rendered and the unselected one is only hidden. That keeps its
  // `onIncomingMessage` working: with `global` selected, a message in the alliance room still
  // raises the alliance badge. Unmounting the hidden panel would stop that count.
  const panel = (key: ChatRoomKey, children: ReactNode) => (
    <div
      role="tabpanel"
      id={tabPanelId(ROOMS[key].tab)}
      aria-labelledby={tabId(ROOMS[key].tab)}
      hidden={room !== key}
      className="min-h-0 flex-1"
    >
      {children}
    </div>
  );
  // `keepMounted` keeps the rooms in the tree while the drawer is closed. The alliance chat is
  // keyed by the alliance's id, so changing alliances starts a fresh room instead of mixing
  // messages of two.
  return (
    <SideDrawer
      keepMounted
      open={isOpen}
      title={
        <ChatDrawerTitle allianceName={room === "alliance" ? mine.alliance?.name : undefined} />
      }
      onClose={close}
    >
      <div className="flex h-full flex-col">
        <Tabs
          className="mx-3 my-2"
          label={t("chat.drawer.tabs.label")}
          tone={room === "global" ? "primary" : "special"}
          value={ROOMS[room].tab}
          onChange={(tab) => open(ROOM_KEYS.find((key) => ROOMS[key].tab === tab))}
          tabs={ROOM_KEYS.map((key) => ({
            value: ROOMS[key].tab,
            label: t(`chat.drawer.tabs.${key}`),
            icon: <Icon name={ROOMS[key].icon} size="sm" />,
            badge: unreadIn[key],
            badgeMax: MAX_COUNTED,
            badgeLabel: t("chat.drawer.unreadCount", { count: unreadIn[key] }),
          }))}
        />
        {panel(
          "global",
          <ChatPage onIncomingMessage={() => onNews("global")} onOpenProfile={onOpenProfile} />,
        )}
        {panel(
          "alliance",
          mine.alliance ? (
            <AllianceChat
              key={mine.alliance.id}
              allianceId={mine.alliance.id}
              me={mine.me}
              onIncomingMessage={() => onNews("alliance")}
              onOpenProfile={onOpenProfile}
            />
          ) : (
            <NoAllianceRoom mine={mine} onLeave={close} />
          ),
        )}
      </div>
    </SideDrawer>
  );
}

interface NoAllianceRoomProps {
  mine: MyAllianceView;
  onLeave: () => void;
}

/** Shown instead of the alliance's room to players without an alliance. */
function NoAllianceRoom({ mine: { loaded, failed, refresh }, onLeave }: NoAllianceRoomProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  // Three cases in a fixed order: nothing known yet shows the skeleton, a failed first load offers
  // a retry, and everything after that means there really is no alliance. Once `loaded` is true, a
  // later failure no longer leads to the retry.
  if (!loaded && !failed) return <ChatSkeleton />;
  if (!loaded) {
    return <RetryState message={t("chat.room.failed")} onRetry={refresh} />;
  }
  return (
    <EmptyState
      className="m-3"
      icon="alliance"
      artwork="alliance"
      tone="special"
      title={t("chat.drawer.noAlliance.title")}
      action={
        <Button
          variant="special"
          onClick={() => {
            // Closes the drawer before navigating, so that it doesn't cover the alliance screen.
            onLeave();
            navigate(paths.alliance);
          }}
        >
          {t("chat.drawer.noAlliance.action")}
        </Button>
      }
    >
      {t("chat.drawer.noAlliance.body")}
    </EmptyState>
  );
}

/**
 * While the gate is open the drawer is hidden, but `chat.isOpen` stays untouched. Cancelling the
 * sign-in therefore brings the drawer back without another press.
 */
function GuestDrawer({ chat, onOpenProfile }: DrawerProps) {
  const signIn = useSignInRedirect();
  const { pathname, search } = useAppLocation();
  const gateOpen = useGuestGateOpen();
  // Wraps the lobby's action, whose first button is the one that receives the focus again.
  const action = useRef<HTMLDivElement>(null);
  /** The sign-in was opened from here. If it is cancelled, its button gets the focus again. */
  const openedHere = useRef(false);
  // Runs when the gate opens or closes. Opening returns early, and closing restores the focus only
  // if the flag was set here; a gate opened from another place leaves the focus alone.
  useEffect(() => {
    if (gateOpen || !openedHere.current) return;
    // Cleared before focusing, so one press restores the focus once.
    openedHere.current = false;
    action.current?.querySelector("button")?.focus();
  }, [gateOpen]);

  return (
    <SideDrawer
      open={chat.isOpen && !gateOpen}
      title={<ChatDrawerTitle guest />}
      onClose={chat.close}
    >
      <GuestLobby
        actionRef={action}
        onOpenProfile={onOpenProfile}
        onSignIn={() => {
          // Set before `signIn`, because the effect reads it when the gate closes again. It is a
          // ref, as changing it needs no new render.
          openedHere.current = true;
          const here = addressOf({ pathname, search, hash: "" });
          signIn(here, { reason: "social", openChat: "global" });
        }}
      />
    </SideDrawer>
  );
}
