/*
 * Runs avatar uploads and username changes against one test server that both tests share. Each
 * test signs in its own players, so neither relies on data left by the other. Uploads use fetch
 * directly because they are multipart forms, while the remaining API calls go through the server's
 * helper.
 */
import sharp from "sharp";
import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

/**
 * The picture is twice as wide as it is high, so the square sizes expected later can't come from
 * the input's own shape.
 */
const photo = async () =>
  new File(
    [
      new Uint8Array(
        await sharp({ create: { width: 80, height: 40, channels: 3, background: "red" } })
          .jpeg()
          .toBuffer(),
      ),
    ],
    "photo.jpg",
    { type: "image/jpeg" },
  );

async function upload(file: File, token: string) {
  const body = new FormData();
  body.append("image", file);
  // Content-Type is left out on purpose: fetch derives it from the FormData, including the
  // boundary that separates the parts.
  const headers = { Authorization: `Bearer ${token}` };
  const answer = await fetch(`http://${server.host}/api/me/avatar`, {
    method: "POST",
    headers,
    body,
  });
  return { status: answer.status, data: await answer.json() };
}

test("every uploaded portrait has its own URL, in three sizes", async () => {
  const { token } = await server.signIn();
  const first = (await upload(await photo(), token)).data.avatarUrl;
  const second = (await upload(await photo(), token)).data.avatarUrl;
  expect(second).not.toBe(first);
  for (const [ending, size] of [
    [".jpg", 512],
    ["-96.webp", 96],
    ["-192.webp", 192],
  ] as const) {
    // Small copies share the name of the full picture, so "x.jpg" becomes "x-96.webp".
    const file = await fetch(`http://${server.host}${second.replace(".jpg", ending)}`);
    const { width, height } = await sharp(await file.arrayBuffer()).metadata();
    expect([width, height]).toEqual([size, size]);
  }
  // The file claims to be a JPEG but holds text, so this passes only if the server looks at the
  // content.
  expect((await upload(new File(["text"], "a.jpg", { type: "image/jpeg" }), token)).status).toBe(
    422,
  );
  const { data } = await server.call("DELETE", "/api/me/avatar", undefined, token);
  expect(data.avatarUrl).toBeNull();
});

test("a username can be chosen once and must be unique", async () => {
  const [sara, omid] = [await server.signIn(), await server.signIn()];
  const rename = (username: string, { token }: { token: string }) =>
    server.call("PATCH", "/api/me/username", { username }, token);
  expect(await rename("sara_1", sara)).toMatchObject({
    status: 200,
    data: { username: "sara_1", usernameChangeable: false },
  });
  // The first name differs from sara's only in case, the second is refused although nobody has it,
  // and the third is new but sara has used up her one change.
  for (const [username, player] of [
    ["Sara_1", omid],
    ["1a", omid],
    ["other", sara],
  ] as const) {
    const { status, data } = await rename(username, player);
    expect(status).toBe(422);
    // A readable sentence and not a text key, because clients show it unchanged.
    expect(data.errors.username[0]).toMatch(/\s/);
  }
});
