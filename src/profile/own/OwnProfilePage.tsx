/*
 * Puts together the player's own page from two sources: the full profile, and the smaller account
 * data that the header uses as well. The account data fills the top of the page until the profile
 * arrives; parts that need more, such as the facts, level, record and season, wait for the
 * profile. Offline, both are set aside and a line explains why, while the links to history,
 * honors, friends and settings stay.
 */
import { useMe } from "@/account/useMe";
import { paths } from "@/catalog/paths";
import { useOffline } from "@/core/connection/connectivityContext";
import { joinForLocale } from "@/core/joinForLocale";
import { buildSettings } from "@/core/requests/buildSettings";
import { useNumberFormat } from "@/i18n/useFormats";
import { useTranslation } from "@/i18n/useTranslation";
import { useAppNavigate } from "@/navigation/useAppNavigate";
import { useGoBack } from "@/navigation/useGoBack";
import { ProfileSeason } from "@/season/ProfileSeason";
import { ProfileFacts } from "@/social/profile/ProfileFacts";
import { RECORD_ONLY } from "@/social/profile/playerProfile";
import { Button } from "@/ui/buttons/Button";
import { copyText } from "@/ui/buttons/copyText";
import { IconButton } from "@/ui/buttons/IconButton";
import { OfficialChannels } from "@/ui/contact/OfficialChannels";
import { ProfileHero } from "@/ui/hud/ProfileHero";
import { Icon } from "@/ui/icons/Icon";
import { LobbyBand } from "@/ui/lobby/LobbyBand";
import { Illustration } from "@/ui/surfaces/Illustration";
import { PageHeading } from "@/ui/surfaces/PageHeading";
import { PlayerPage } from "@/ui/surfaces/PlayerPage";
import { ProfileSkeleton } from "@/ui/surfaces/ProfileSkeleton";
import { ProgressBar } from "@/ui/surfaces/ProgressBar";
import { RetryState } from "@/ui/surfaces/RetryState";
import { useToast } from "@/ui/toasts/useToast";
import { OwnCircle } from "./OwnCircle";
import { type OwnProfile, useOwnProfile } from "./ownProfile";

/** `/profile`: the player's own page. */
export default function OwnProfilePage() {
  const { t, language } = useTranslation();
  const navigate = useAppNavigate();
  const goBack = useGoBack(paths.home);
  const offline = useOffline();
  const { data, failed, reload } = useOwnProfile();
  const { me } = useMe();
  // Data loaded earlier is dropped while offline, so everything below that depends on the profile
  // disappears together and returns with the connection.
  const profile = offline ? null : data;
  // The header's data is shown until the profile has loaded.
  const player = profile ?? (offline ? null : me);

  // A failed load shows the retry message even when the account data still fills the top. The
  // skeleton appears while online with no failure and no player at all, so it is skipped if the
  // account data is already known. Optional fields are read with `?.` because `player` may be set
  // while `profile` is null.
  return (
    <PlayerPage pattern="profile" className="ds-own-profile">
      <PageHeading
        title={t("profile.title")}
        actions={
          <>
            {player && <CopyLinkButton publicId={player.publicId} />}
            <IconButton icon="arrowPrev" label={t("common.back")} onClick={goBack} />
          </>
        }
      />
      {offline && (
        <p role="status" className="text-ds-muted text-ds-sm">
          {t("profile.offline")}
        </p>
      )}
      {player && (
        <ProfileHero
          player={player}
          level={profile?.standing?.level}
          bio={profile?.bio}
          facts={
            profile && (
              <ProfileFacts
                province={profile.province}
                favoriteGame={profile.favoriteGame}
                memberSince={profile.memberSince}
              />
            )
          }
          actions={
            <div className="flex flex-col gap-ds-row">
              {profile?.standing && <LevelBar {...profile.standing} />}
              <div className="grid grid-cols-[repeat(auto-fit,minmax(7rem,1fr))] gap-2">
                <Button
                  block
                  icon={<Icon name="edit" size="sm" />}
                  onClick={() => navigate(paths.editProfile)}
                >
                  {t("profile.edit")}
                </Button>
                <Button
                  block
                  variant="special"
                  icon={<Icon name="bag" size="sm" />}
                  onClick={() => navigate(paths.inventory)}
                >
                  {t("economy.inventory.title")}
                </Button>
              </div>
            </div>
          }
        />
      )}
      {!offline && failed && <RetryState message={t("profile.notFound")} onRetry={reload} />}
      {!offline && !failed && !player && <ProfileSkeleton />}
      {profile && <RecordBand profile={profile} />}
      {profile?.standing && <ProfileSeason standing={profile.standing} own />}
      <section
        aria-label={t("profile.progressTitle")}
        className="grid grid-cols-[repeat(auto-fit,minmax(7rem,1fr))] gap-2"
      >
        <Button
          variant="ghost"
          block
          icon={<Icon name="replay" size="sm" />}
          aria-label={joinForLocale(language, [t("activity.history"), t("activity.title")])}
          onClick={() => navigate(paths.activity)}
        >
          {t("activity.history")}
        </Button>
        <Button
          variant="ghost"
          block
          icon={<Icon name="medal" size="sm" />}
          onClick={() => navigate(paths.hallOfHonors())}
        >
          {t("damavand.hall.title")}
        </Button>
      </section>
      <OwnCircle />
      <OfficialChannels />
    </PlayerPage>
  );
}

/**
 * Needs nothing but the public id, so it already works with the account data, before the profile
 * has loaded.
 */
function CopyLinkButton({ publicId }: { publicId: string }) {
  const { t } = useTranslation();
  const pushToast = useToast();
  return (
    <Button
      variant="neutral"
      size="sm"
      aria-label={t("profile.copyLink")}
      onClick={async () => {
        // The path alone would be useless outside the app, so the site's origin goes in front.
        // `copyText` reports the outcome as a value, and the toast tells the player about either
        // one.
        const copied = await copyText(buildSettings.siteOrigin + paths.playerProfile(publicId));
        pushToast({
          icon: "share",
          messageKey: copied ? "profile.linkCopied" : "profile.linkFailed",
          tone: copied ? "success" : "danger",
        });
      }}
    >
      {t("landing.launchInvite.copyLink")}
    </Button>
  );
}

/**
 * `levelProgress` is a fraction of the way to the next level, not a percentage. At level 7 with
 * 0.426, the label names level 8, the bar is filled to 43 of 100 and the caption says 43%.
 */
function LevelBar({ level, levelProgress, xp }: NonNullable<OwnProfile["standing"]>) {
  const { t } = useTranslation();
  const { format } = useNumberFormat();
  // The percent style multiplies by 100 itself, so it takes the raw fraction, while the bar's
  // value is multiplied by hand.
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  // Goes through the number format before it enters the text, so that the digits suit the
  // language. It serves as the bar's label and again in the visible caption.
  const label = t("profile.nextLevel", { n: format(level + 1) });
  return (
    <div data-testid="profile-standing">
      <ProgressBar
        value={Math.round(levelProgress * 100)}
        max={100}
        tone="reward"
        label={label}
        caption={
          <span className="flex justify-between gap-2">
            <span>
              {label} {percent.format(levelProgress)}
            </span>
            <span>{t("profile.totalXp", { n: format(xp) })}</span>
          </span>
        }
      />
    </div>
  );
}

/**
 * Sums up the player's games and opens their public profile, with `RECORD_ONLY` as navigation
 * state. Missing stats and zero games are treated alike: there is no win rate, and the text for an
 * empty record appears.
 */
function RecordBand({ profile: { publicId, stats } }: { profile: OwnProfile }) {
  const { t } = useTranslation();
  const navigate = useAppNavigate();
  const { format } = useNumberFormat();
  // `winRate` runs to 100, unlike `levelProgress`, so it is divided first: 55 becomes 0.55 and
  // shows as 55%.
  const percent = useNumberFormat({ style: "percent", maximumFractionDigits: 0 });
  const title = t("profile.recordTitle");
  return (
    <LobbyBand
      className="ds-profile-record"
      title={title}
      name={title}
      icon={<Illustration name="rankingTrophy" icon="trophy" size="sm" />}
      figure={
        stats?.games ? (
          <>
            {percent.format(stats.winRate / 100)}
            <span className="block text-ds-2xs text-ds-muted">{t("profile.winRate")}</span>
          </>
        ) : undefined
      }
      onClick={() => navigate(paths.playerProfile(publicId), { state: RECORD_ONLY })}
    >
      {stats?.games
        ? t("profile.recordLine", { games: format(stats.games), wins: format(stats.wins) })
        : t("profile.recordEmpty")}
    </LobbyBand>
  );
}
