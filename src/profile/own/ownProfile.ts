import { useEffect, useMemo } from "react";
import { peekMe, reloadMe } from "@/account/currentUser";
import { onBecomeVisible } from "@/core/appActivity";
import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { useOffline } from "@/core/connection/connectivityContext";
import { fieldsOf, lenientReader, or } from "@/core/reading";
import { readAnswer } from "@/core/requests/readAnswer";
import { getFresh } from "@/core/requests/readCache";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { type ResourceState, useResource } from "@/core/requests/useResource";
import { isLost, verifyWrite } from "@/core/requests/writeRecovery";
import { useSessionToken } from "@/core/session/useSession";
import type { PlayerCard } from "@/domain/people";
import type { PlayerStanding } from "@/domain/standing";
import type { Honor } from "@/domain/vocabulary";
import { PROFILE_FIELDS, type RankedStats } from "@/social/profile/playerProfile";

/** The player's own profile, including private fields. */
export interface OwnProfile extends PlayerCard {
  username: string;
  /** The display name; null if the username is shown instead. */
  rawName: string | null;
  usernameChangeable?: boolean;
  honor?: Honor | null;
  bio?: string | null;
  /** A key of `provinces`. */
  province?: string | null;
  /** A game id. */
  favoriteGame?: string | null;
  gender?: "male" | "female" | null;
  birthYear?: number | null;
  /** Epoch seconds. */
  memberSince?: number | null;
  standing?: PlayerStanding | null;
  stats?: RankedStats | null;
}

const PROFILE_PATH = "/me/profile";
const askForProfile = () => getFresh(PROFILE_PATH);

const readProfile = lenientReader<OwnProfile>({
  ...PROFILE_FIELDS,
  username: or(isText, ""),
  rawName: or(isText, null),
  usernameChangeable: or(isFlag, undefined),
  gender: or(oneOf("male", "female"), null),
  birthYear: or(isNumber, null),
});

/** Returns only the fields that the answer contains. */
function readChange(answer: unknown): Partial<OwnProfile> {
  const received = fieldsOf(answer);
  return Object.fromEntries(
    Object.entries(readProfile(received)).filter(([name]) => name in received),
  );
}

/** The player's own profile, reloaded whenever they return to the page. */
export function useOwnProfile(): ResourceState<OwnProfile> {
  const resource = useResource(askForProfile, {
    owner: useSessionToken(),
    skip: useOffline(),
    cachePath: PROFILE_PATH,
    failOnRefreshError: true,
  });
  const { data: answer, reload } = resource;
  useEffect(() => onBecomeVisible(reload), [reload]);
  const data = useMemo(() => (answer === null ? null : readProfile(answer)), [answer]);
  return { ...resource, data };
}

/** Requests that change the player's profile. Each returns the changed fields. */
export const ownProfileApi = {
  read: () => readAnswer(askForProfile(), readProfile),
  save: (fields: object) =>
    write(PROFILE_PATH, { method: "PATCH", body: fields }, (now) => {
      const saved: object = { ...now, name: now.rawName };
      return Object.entries(fields).every(
        ([field, value]) => (saved[field as keyof typeof saved] ?? null) === value,
      );
    }),
  rename: (username: string) =>
    write(
      "/me/username",
      { method: "PATCH", body: { username } },
      (now) => now.username === username,
      // An earlier try may have been saved. The server then refuses any further change.
      ({ ok }) => !ok,
    ),
  upload(photo: File) {
    const before = peekMe()?.avatarUrl ?? null;
    const body = new FormData();
    body.append("image", photo);
    return write(
      "/me/avatar",
      { method: "POST", body },
      (now) => (now.avatarUrl ?? null) !== before,
    );
  },
  removePhoto: () => write("/me/avatar", { method: "DELETE" }, (now) => !now.avatarUrl),
};

/**
 * If the change may have been saved in spite of the response, `isDone` tells from the profile
 * whether it has.
 */
async function write(
  path: string,
  options: ApiRequestOptions,
  isDone: (now: OwnProfile) => boolean,
  mayBeDone: (result: ApiResult) => boolean = isLost,
): Promise<ApiResult<Partial<OwnProfile>>> {
  let result = await readAnswer(apiRequest(path, options), readChange);
  if (mayBeDone(result)) {
    result = await verifyWrite(result, ownProfileApi.read, (now) => isDone(now) && now);
  }
  // Other screens, such as the header, show the profile too.
  if (result.ok) void reloadMe({ afterChange: true });
  return result;
}
