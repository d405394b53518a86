import { useState } from "react";
import { Button } from "@/ui/buttons/Button";
import { ChatSkeleton } from "@/ui/surfaces/ChatSkeleton";
import { ContextLoader } from "@/ui/surfaces/ContextLoader";
import { EmptyState } from "@/ui/surfaces/EmptyState";
import { LayerGate } from "@/ui/surfaces/LayerGate";
import { ListSkeleton } from "@/ui/surfaces/ListSkeleton";
import { PageSection } from "@/ui/surfaces/PageSection";
import { ProfileSkeleton } from "@/ui/surfaces/ProfileSkeleton";
import { RankSkeleton } from "@/ui/surfaces/RankSkeleton";
import { RetryState } from "@/ui/surfaces/RetryState";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { Spinner } from "@/ui/surfaces/Spinner";
import { ignore } from "./ButtonsShelf";
import { useSay } from "./useSay";

export function StatesShelf() {
  const say = useSay();
  const [gated, setGated] = useState(false);
  return (
    <>
      <PageSection title={say("خالی و خطا", "Empty and failed")}>
        <EmptyState
          icon="friends"
          title={say("هنوز دوستی نداری", "No friends yet")}
          action={<Button>{say("دعوت دوستان", "Invite friends")}</Button>}
        >
          {say("کد خودت را بفرست تا پیدایت کنند.", "Send your code so they can find you.")}
        </EmptyState>
        <RetryState message={say("فهرست نرسید", "The list did not arrive")} onRetry={ignore} />
        <Button variant="neutral" onClick={() => setGated(true)}>
          {say("پرده تمام‌صفحه", "Layer gate")}
        </Button>
        {gated && (
          <LayerGate
            icon="offline"
            title={say("بدون اینترنت", "Offline")}
            description={say("بازی‌های آفلاین باز است.", "Offline games stay open.")}
            action={<Button onClick={() => setGated(false)}>{say("برگشت", "Back")}</Button>}
          />
        )}
      </PageSection>
      <PageSection title={say("در انتظار", "Waiting")}>
        <div className="flex items-center gap-4">
          <Spinner size={24} label={say("در حال بارگذاری", "Loading")} />
          <ContextLoader icon="dice" />
        </div>
        <ListSkeleton />
        <ListSkeleton joined />
        <RankSkeleton rows={2} />
        <ProfileSkeleton />
        <SectionSkeleton sections={1} rows={2} />
        <ChatSkeleton />
      </PageSection>
    </>
  );
}
