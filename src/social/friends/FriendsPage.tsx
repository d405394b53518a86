import { useState } from "react";
import { paths } from "@/catalog/paths";
import type { FriendsOverview, PlayerCard } from "@/domain/people";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppLocation } from "@/navigation/router";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { PlayerRow } from "@/ui/avatars/PlayerRow";
import { Button } from "@/ui/buttons/Button";
import { IconButton } from "@/ui/buttons/IconButton";
import { PillButton } from "@/ui/buttons/PillButton";
import type { Tone } from "@/ui/foundations/tones";
import { Icon, type IconName } from "@/ui/icons/Icon";
import { Tabs } from "@/ui/navigation/Tabs";
import { tabId, tabPanelId } from "@/ui/navigation/tabIds";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { Illustration } from "@/ui/surfaces/Illustration";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PageSection } from "@/ui/surfaces/PageSection";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { useOpenChatDrawer } from "../chat/chatDrawer";
import type { FriendAction } from "./friends";
import { actionIcons, friendToast } from "./friendToast";
import { PlayerCodeLookup } from "./PlayerCodeLookup";
import { useFriends } from "./useFriends";
import { useOpenPlayerProfile } from "./useOpenPlayerProfile";

type FriendsTab = "friends" | "requests" | "blocked";

/** One list of the page, and the actions for its players. */
interface PeopleList {
  people: keyof FriendsOverview;
  title?: string;
  empty: string;
  icon: IconName;
  /** The first button has a label; the others only an icon, to leave space for the name. */
  actions: readonly { action: FriendAction; label: string; tone?: Tone }[];
}

const LISTS: Record<FriendsTab, readonly PeopleList[]> = {
  friends: [{ people: "friends", empty: "friends.empty", icon: "friends", actions: [] }],
  requests: [
    {
      people: "incoming",
      title: "friends.incoming",
      empty: "friends.emptyIncoming",
      icon: "mailQuestion",
      actions: [
        { action: "accept", label: "friends.accept", tone: "primary" },
        { action: "drop", label: "friends.reject" },
      ],
    },
    {
      people: "outgoing",
      title: "friends.outgoing",
      empty: "friends.emptyOutgoing",
      icon: "mailQuestion",
      actions: [{ action: "drop", label: "friends.cancel" }],
    },
  ],
  blocked: [
    {
      people: "blocked",
      empty: "friends.emptyBlocked",
      icon: "block",
      actions: [{ action: "unblock", label: "friends.unblock", tone: "primary" }],
    },
  ],
};

/** `/friends`: friends, requests and blocked players. */
export default function FriendsPage() {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  const goBack = useGoBack(paths.home);
  const pushToast = useToast();
  const { overview, failed, refresh, act } = useFriends({ live: true });
  const { search, key: visit } = useAppLocation();
  const [chosen, choose] = useState<{ visit: string; tab: FriendsTab } | null>(null);
  const setTab = (tab: FriendsTab) => choose({ visit, tab });
  const [busyWith, setBusyWith] = useState<string | null>(null);
  const friends = overview?.friends ?? [];
  const requests = overview?.incoming.length ?? 0;
  // The page was opened for a request, which may have been answered meanwhile.
  const params = new URLSearchParams(search);
  const leadsToRequests = params.get("tab") === "requests" && (!overview || requests > 0);
  const defaultTab = leadsToRequests ? "requests" : "friends";
  const tab = chosen?.visit === visit ? chosen.tab : defaultTab;

  async function run(action: FriendAction, publicId: string): Promise<void> {
    if (busyWith !== null) return;
    setTab(tab);
    setBusyWith(publicId);
    const errorKey = await act(action, publicId);
    setBusyWith(null);
    pushToast(friendToast(action, errorKey));
  }

  return (
    <PlayerPage pattern="friends">
      <PageHeading
        emblem={<Illustration name="friends" icon="friends" size="sm" />}
        title={t("friends.title")}
        description={
          overview &&
          t("friends.onlineOf", {
            n: format(friends.filter(({ online }) => online).length),
            total: format(friends.length),
          })
        }
        actions={<IconButton icon="arrowPrev" label={t("local.back")} onClick={goBack} />}
      />
      <PlayerCodeLookup initialCode={params.get("code") ?? undefined} />
      <Tabs<FriendsTab>
        label={t("friends.title")}
        value={tab}
        onChange={setTab}
        tabs={[
          { value: "friends", label: t("friends.tabs.friends") },
          {
            value: "requests",
            label: t("friends.tabs.requests"),
            badge: requests,
            badgeLabel: t("friends.tabs.requestsCount", { count: requests }),
          },
          { value: "blocked", label: t("friends.tabs.blocked") },
        ]}
      />
      <div
        role="tabpanel"
        id={tabPanelId(tab)}
        aria-labelledby={tabId(tab)}
        className="flex flex-col gap-ds-stack"
      >
        {!overview && failed && <RetryState message={t("friends.loadFailed")} onRetry={refresh} />}
        {!overview && !failed && <ListSkeleton rows={3} />}
        {overview &&
          LISTS[tab].map((list) => (
            <People
              key={list.people}
              {...list}
              cards={overview[list.people]}
              busyWith={busyWith}
              onRun={(action, publicId) => void run(action, publicId)}
            />
          ))}
      </div>
    </PlayerPage>
  );
}

interface PeopleProps extends PeopleList {
  cards: readonly PlayerCard[];
  /** Id of the player whose action is running. */
  busyWith: string | null;
  onRun: (action: FriendAction, publicId: string) => void;
}

function People({ people, title, empty, icon, actions, cards, busyWith, onRun }: PeopleProps) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const openProfile = useOpenPlayerProfile();
  const openChat = useOpenChatDrawer();
  const areFriends = people === "friends";
  const findPlayers = (
    <Button
      variant={cards.length > 0 ? "neutral" : "primary"}
      size={cards.length > 0 ? "sm" : "md"}
      icon={<Icon name="addFriend" size="sm" />}
      onClick={() => openChat("global")}
    >
      {t("friends.findPlayers")}
    </Button>
  );

  if (cards.length === 0) {
    const isBlockList = people === "blocked";
    return (
      <PageSection title={title && t(title)}>
        <EmptyState
          icon={icon}
          // Two lists share this screen, so only one shows the picture for an empty list.
          artwork={people === "outgoing" ? false : undefined}
          tone="info"
          title={t(empty)}
          action={!isBlockList && findPlayers}
        >
          {!isBlockList && t("friends.emptyHint")}
        </EmptyState>
      </PageSection>
    );
  }
  return (
    <PageSection title={title && t(title)}>
      {areFriends && <div>{findPlayers}</div>}
      <ul className="flex flex-col gap-2">
        {cards.map((card) => (
          <PlayerRow key={card.publicId} card={card} onOpen={openProfile}>
            {areFriends && (
              <PillButton
                compact
                tone="neutral"
                icon="mail"
                label={t("chat.dm.message")}
                onClick={() => navigate(paths.directMessages(card.publicId))}
              />
            )}
            {actions.map(({ action, label, tone }, place) => (
              <PillButton
                key={action}
                compact={place > 0}
                tone={tone}
                icon={actionIcons[action]}
                label={t(label)}
                busy={busyWith === card.publicId}
                onClick={() => onRun(action, card.publicId)}
              />
            ))}
          </PlayerRow>
        ))}
      </ul>
    </PageSection>
  );
}
