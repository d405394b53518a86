/*
 * Shows the account's phone, email and Google sign-in, and lets the player add what is missing.
 * The account comes from the server, the steps of the form live in a flow object, and Google
 * sign-in has its own hook. Effects connect the three: a Google error that ends the attempt goes
 * to the flow, and a change makes the account load again. The rows are drawn from the account, so
 * a new method appears there after that reload.
 */
import "./settings.css";
import { type ReactNode, useCallback, useEffect, useId, useRef, useState } from "react";
import { reloadMe } from "@/account/currentUser";
import { useGoogleSignIn } from "@/account/sessions/useGoogleSignIn";
import { AddSignInWayForm } from "@/account/signIn/AddSignInWayForm";
import { createAddSignInWay, type SignInWay } from "@/account/signIn/addSignInWay";
import { groupPhone } from "@/account/signIn/phoneNumber";
import { useUpdateHold } from "@/core/update/useUpdate";
import { useStore } from "@/core/useStore";
import type { CurrentUser } from "@/domain/people";
import { useTranslation } from "@/i18n/useTranslation";
import { Button } from "@/ui/buttons/Button";
import { joinClasses } from "@/ui/foundations/joinClasses";
import { Icon } from "@/ui/icons/Icon";
import type { IconName } from "@/ui/icons/iconRegistry";
import { GroupHeading } from "@/ui/navigation/GroupHeading";
import { SettingRow } from "@/ui/navigation/SettingRow";
import { CardList } from "@/ui/surfaces/CardList";
import { SectionSkeleton } from "@/ui/surfaces/SectionSkeleton";
import { Toast } from "@/ui/toasts/Toast";
import { useAccount } from "./AccountCard";
import { ProtectionReminder } from "./ProtectionReminder";

/** The account's sign-in methods, and a form to add one. */
export function CredentialsPanel() {
  const { me, failed, retry } = useAccount();
  // Earlier data wins over a failed reload, so an open form isn't unmounted by it.
  if (me) return <Credentials account={me} />;
  if (!failed) return <SectionSkeleton sections={1} rows={3} />;
  return <Toast icon="lock" messageKey="settings.account.loadFailed" onRetry={retry} />;
}

/** Errors after which the Google sign-in must start again. */
const GOOGLE_ENDS = [
  "auth.proof.required",
  "auth.proof.unavailable",
  "auth.google.emailMismatch",
  "auth.google.conflict",
  "auth.google.expired",
  "auth.google.alreadyLinked",
];

/**
 * Defined outside the component, so it is the same function for the flow, the effect and the
 * Google link.
 */
const readAgain = () => void reloadMe({ afterChange: true });

function Credentials({ account }: { account: CurrentUser }) {
  const { t } = useTranslation();
  const titleId = useId();
  const google = useGoogleSignIn();
  const { error: googleError, cancel: cancelGoogle } = google;
  // The initialiser runs once per mount, so the flow keeps its progress across renders. It also
  // keeps the callbacks it was given on the first render.
  const [flow] = useState(() =>
    createAddSignInWay({ onChanged: readAgain, onClosed: cancelGoogle }),
  );
  // The arrow function passes on what `begin` returns; if that is a function, React runs it as the
  // cleanup.
  useEffect(() => flow.begin(), [flow]);
  const state = useStore(flow.form);
  const adding = useStore(flow.adding);
  const { email, phone, emailVerified = false, phoneVerified = false, googleLinked } = account;
  // A missing flag counts as disabled, so nothing can be added until the server explicitly allows
  // it.
  const enabled = account.credentialAdditionsEnabled === true;
  const busy = state.busy || google.busy;
  const isOpen = adding.way !== null;
  // The hold also covers a request that is still running after the form has closed.
  useUpdateHold(isOpen || busy);

  useEffect(() => {
    // The permission can be withdrawn by an account reload while the form is open. Hiding the form
    // alone would leave the flow open, with `isOpen` and the update hold still true.
    if (!enabled) flow.close();
  }, [enabled, flow]);
  useEffect(() => {
    // Other errors are left with the Google hook, and the attempt can continue.
    if (!googleError || !GOOGLE_ENDS.includes(googleError)) return;
    // Ends the Google attempt before the flow gets the error. `googleError` is the value of this
    // render, so it is still there after the cancel. The account is read again last, since an
    // error such as a link that already exists can mean that the rows are out of date.
    cancelGoogle();
    flow.failed(googleError);
    readAgain();
  }, [googleError, cancelGoogle, flow]);

  const place = useRef<HTMLDivElement>(null);
  const ways = useRef<HTMLDivElement>(null);
  // Remembers whether the form was open at the last change. It starts as false, so the list
  // doesn't take the focus when the panel first appears.
  const wasOpen = useRef(false);
  useEffect(() => {
    // The form had the focus and is gone; move the focus to the list, which shows the result.
    if (wasOpen.current && !isOpen) ways.current?.focus();
    // Must follow the check above: when the form closes, the ref is still true while `isOpen` is
    // already false, and this difference is what moves the focus.
    wasOpen.current = isOpen;
  }, [isOpen]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the steps of the form have different heights.
  useEffect(() => {
    // On small phones, the form would open outside the viewport.
    if (isOpen) place.current?.scrollIntoView({ block: "nearest" });
  }, [isOpen, state.target]);
  const open = useCallback(
    (way: SignInWay) => {
      // The Google step starts with the account's email, or empty text if there is none. Phone and
      // email start empty.
      flow.open(way, way === "google" ? (email ?? "") : "");
    },
    [flow, email],
  );
  // Gives no button when adding is disabled or when this method's form is already open. The other
  // buttons stay, so the player can switch methods, but not while a request is running.
  const addButton = (way: SignInWay, label: string, disabled = false) =>
    enabled &&
    adding.way !== way && (
      <Button variant="ghost" size="sm" disabled={busy || disabled} onClick={() => open(way)}>
        {label}
      </Button>
    );
  // Any other provider state disables the Google button and gives it the label for an unavailable
  // service.
  const googleOffered = google.provider === "available";

  return (
    <section className="ds-page-section">
      <GroupHeading id={titleId} icon={<Icon name="shieldPlus" size="sm" />}>
        {t("settings.credentials.title")}
      </GroupHeading>
      {!enabled && <p className="text-ds-muted text-ds-sm">{t("auth.proof.unavailable")}</p>}
      {enabled && !isOpen && (
        <ProtectionReminder
          phoneVerified={phoneVerified}
          emailVerified={emailVerified}
          onAdd={open}
          onDismissed={() => ways.current?.focus({ preventScroll: true })}
        />
      )}
      {/* biome-ignore lint/a11y/useSemanticElements: these buttons aren't form fields. */}
      <div ref={ways} role="group" aria-labelledby={titleId} tabIndex={-1} className="outline-none">
        <CardList>
          <CredentialRow
            icon="phone"
            label={t("settings.credentials.phone")}
            value={phone && groupPhone(phone)}
            verified={phoneVerified}
            invites={enabled}
            action={addButton("phone", t("settings.credentials.add"))}
          />
          <CredentialRow
            icon="mail"
            label={t("settings.credentials.email")}
            value={email}
            verified={emailVerified}
            invites={enabled}
            action={addButton("email", t("settings.credentials.add"))}
          />
          <SettingRow
            className={googleLinked ? undefined : "settings-wide-row"}
            icon={<Icon name="signIn" />}
            label={t("auth.google.accountTitle")}
            description={
              googleLinked ? (
                <span className="text-ds-success">{t("auth.google.connected")}</span>
              ) : (
                t(
                  !enabled
                    ? "settings.credentials.notSet"
                    : emailVerified
                      ? "auth.google.linkHint"
                      : "auth.google.needsEmail",
                )
              )
            }
            control={
              googleLinked ? (
                <Icon name="success" className="text-ds-success" />
              ) : (
                addButton(
                  "google",
                  t(googleOffered ? "auth.google.link" : "auth.google.unavailableShort"),
                  !emailVerified || !googleOffered,
                )
              )
            }
          />
        </CardList>
      </div>
      <div ref={place}>
        {enabled && isOpen && (
          <AddSignInWayForm
            flow={flow}
            state={state}
            adding={adding}
            google={google}
            onLink={() => {
              // The link needs an authorization from the flow; without one, the press does
              // nothing.
              const authorization = flow.authorization();
              if (!authorization) return;
              void google.link(authorization, () => {
                // Runs once linking reports success: the form closes and the account is read
                // again, so that the row can change to connected.
                flow.close();
                readAgain();
              });
            }}
          />
        )}
      </div>
    </section>
  );
}

interface CredentialRowProps {
  icon: IconName;
  label: string;
  value?: string | null;
  verified: boolean;
  /** Whether it can be added here. */
  invites: boolean;
  /**
   * Shown only while the value isn't verified; after that a success icon takes its place.
   */
  action: ReactNode;
}

function CredentialRow({ icon, label, value, verified, invites, action }: CredentialRowProps) {
  const { t } = useTranslation();
  // A verified value gets the hint that it is locked. Otherwise the optional hint appears if
  // adding is possible here, and `false` renders nothing if it isn't.
  const about = verified
    ? t("settings.credentials.locked")
    : invites && t("settings.credentials.optionalHint");
  return (
    <SettingRow
      icon={<Icon name={icon} />}
      label={label}
      description={
        <>
          <span className={joinClasses("block break-all", verified && "text-ds-success")}>
            {value ? <bdi dir="ltr">{value}</bdi> : t("settings.credentials.notSet")}
          </span>
          {about}
        </>
      }
      control={verified ? <Icon name="success" className="text-ds-success" /> : action}
    />
  );
}
