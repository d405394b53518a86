import { isRecord } from "@/core/isRecord";
import { readName } from "@/core/safeTexts";
import type { OwnProfile } from "../own/ownProfile";

/** Form values as strings. Empty ones are saved as null. */
export interface ProfileForm {
  name: string;
  avatar: string;
  bio: string;
  province: string;
  favoriteGame: string;
  gender: string;
  birthYear: string;
}

export type ProfileField = keyof ProfileForm;

export const NAME_MIN_LENGTH = 2;
export const NAME_MAX_LENGTH = 30;
export const BIO_MAX_LENGTH = 200;

const YOUNGEST = 5;
const OLDEST = 80;

/** Years of birth to choose from, latest first. */
export function birthYears(thisYear: number): number[] {
  return Array.from({ length: OLDEST - YOUNGEST + 1 }, (_, back) => thisYear - YOUNGEST - back);
}

export function formOf(profile: OwnProfile): ProfileForm {
  return {
    name: profile.rawName ?? "",
    avatar: profile.avatar ?? "",
    bio: profile.bio ?? "",
    province: profile.province ?? "",
    favoriteGame: profile.favoriteGame ?? "",
    gender: profile.gender ?? "",
    birthYear: profile.birthYear ? String(profile.birthYear) : "",
  };
}

/** Converts the form to the server's format. */
export function fieldsToSave(form: ProfileForm) {
  return {
    name: readName(form.name) || null,
    avatar: form.avatar,
    bio: form.bio.trim() || null,
    province: form.province || null,
    favoriteGame: form.favoriteGame || null,
    gender: form.gender || null,
    birthYear: form.birthYear ? Number(form.birthYear) : null,
  };
}

/** Returns the names of the fields that the server rejected. */
export function refusedFields(answer: unknown): string[] {
  const errors = isRecord(answer) ? answer.errors : null;
  return isRecord(errors) ? Object.keys(errors) : [];
}
