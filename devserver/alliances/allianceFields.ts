import { isKnownFlag, JOIN_POLICIES } from "../../src/domain/alliances";
import { textOf } from "../fields";
import { refuse } from "../routeGroup";
import type { FoundingFields, KeptAlliance } from "./alliances";

/**
 * Letters, digits and spaces. Zero-width non-joiners and combining marks occur in Persian words.
 */
const NAME = /^[\p{Script=Arabic}\p{Script=Latin}\p{Nd}\p{M}\u200c ]{2,40}$/u;
const MAX_DESCRIPTION = 500;
const TAG_LENGTH = { least: 4, most: 10 };
/** Names that could pass for the platform's own. */
const RESERVED = ["admin", "tarnivo", "official", "support", "staff"];

type Change = Partial<Pick<KeptAlliance, "name" | "description" | "joinPolicy" | "tag" | "flag">>;

/** Reads and checks the fields of a request. Missing fields are left out of the result. */
export function readAllianceFields(body: Record<string, unknown>): Change {
  const change: Change = {};
  if ("name" in body) {
    change.name = textOf(body.name);
    if (!NAME.test(change.name)) refuseField("name");
  }
  if ("description" in body) {
    change.description = textOf(body.description) || null;
    if ((change.description?.length ?? 0) > MAX_DESCRIPTION) refuseField("description");
  }
  if ("joinPolicy" in body) {
    change.joinPolicy = JOIN_POLICIES.find((policy) => policy === body.joinPolicy);
    if (!change.joinPolicy) refuseField("joinPolicy");
  }
  if ("flag" in body) {
    if (!isKnownFlag(body.flag)) refuseField("flag");
    change.flag = body.flag;
  }
  if ("tag" in body) change.tag = textOf(body.tag).toLowerCase();
  return change;
}

/** The same for a new alliance, where name, tag and join policy are required. */
export function readFounding(body: Record<string, unknown>): FoundingFields {
  return readAllianceFields({ name: "", tag: "", joinPolicy: "", ...body }) as FoundingFields;
}

/** Returns why this tag can't be used, or null. */
export function tagFault(tag: string, alliances: Iterable<KeptAlliance>): string | null {
  if (tag.length < TAG_LENGTH.least) return "too_short";
  if (tag.length > TAG_LENGTH.most) return "too_long";
  if (!/^[a-z0-9]+$/.test(tag)) return "invalid";
  if (RESERVED.includes(tag)) return "reserved";
  const isTaken = [...alliances].some((other) => other.tag === tag && !other.disbanded);
  return isTaken ? "taken" : null;
}

function refuseField(field: string): never {
  refuse(422, { message: "validation.invalid", errors: { [field]: ["validation.invalid"] } });
}
