import { useEffect, useMemo } from "react";
import { reloadMe } from "@/account/currentUser";
import { onBecomeVisible } from "@/core/appActivity";
import { isFlag, isNumber, isText, oneOf } from "@/core/checks";
import { useOffline } from "@/core/connection/connectivityContext";
import { fieldsOf, lenientReader, or } from "@/core/reading";
import { readAnswer } from "@/core/requests/readAnswer";
import { getFresh } from "@/core/requests/readCache";
import { readWithRetries } from "@/core/requests/readRecovery";
import { type ApiRequestOptions, type ApiResult, apiRequest } from "@/core/requests/request";
import { type ResourceState, useResource } from "@/core/requests/useResource";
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
  const told = fieldsOf(answer);
  return Object.fromEntries(Object.entries(readProfile(told)).filter(([name]) => name in told));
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
  save: (fields: object) => write(PROFILE_PATH, { method: "PATCH", body: fields }),
  async rename(username: string): Promise<ApiResult<Partial<OwnProfile>>> {
    const result = await write("/me/username", { method: "PATCH", body: { username } });
    if (result.ok) return result;
    // This or an earlier try may have been saved although its response was lost. The server then
    // refuses further changes.
    const data = await readWithRetries(async () => {
      const now = await ownProfileApi.read();
      return now.ok ? now.data : null;
    });
    if (data?.username !== username) return result;
    void reloadMe({ afterChange: true });
    return { ok: true, status: 200, data };
  },
  upload(photo: File) {
    const body = new FormData();
    body.append("image", photo);
    return write("/me/avatar", { method: "POST", body });
  },
  removePhoto: () => write("/me/avatar", { method: "DELETE" }),
};

async function write(
  path: string,
  options: ApiRequestOptions,
): Promise<ApiResult<Partial<OwnProfile>>> {
  const result = await readAnswer(apiRequest(path, options), readChange);
  // Other screens, such as the header, show the profile too.
  if (result.ok) void reloadMe({ afterChange: true });
  return result;
}
