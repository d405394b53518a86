import type { IncomingMessage } from "node:http";
import { fieldsOf } from "../src/core/reading";
import { unscrambleAnswer } from "../src/core/requests/scramble";
import { refuse } from "./routeGroup";

/** Enough for the largest picture that players may upload. */
const MAX_BODY_BYTES = 13 * 1024 * 1024;

/** Returns the parsed fields, empty if the body can't be parsed, and the unparsed body. */
export async function readRequest(
  request: IncomingMessage,
): Promise<{ body: Record<string, unknown>; raw: Buffer }> {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size <= MAX_BODY_BYTES) chunks.push(chunk);
  }
  if (size > MAX_BODY_BYTES) refuse(413, { message: "Payload Too Large" });
  const raw = Buffer.concat(chunks);
  return { body: readFields(raw, request.headers["content-type"] ?? ""), raw };
}

function readFields(raw: Buffer, type: string): Record<string, unknown> {
  if (type.startsWith("application/x-www-form-urlencoded")) {
    return Object.fromEntries(new URLSearchParams(raw.toString()));
  }
  if (!type.includes("json")) return {};
  try {
    return { ...fieldsOf(unscrambleAnswer(JSON.parse(raw.toString()))) };
  } catch {
    return {};
  }
}
