import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;

beforeAll(async () => {
  server = await startTestServer();
  await server.call("POST", "/__platform/google", { available: true });
});

afterAll(() => server.close());

test("a Google sign-in gives no session without the proof from the returning window", async () => {
  const { data: attempt } = await server.call("POST", "/api/auth/google/start", { native: false });
  const { ticket, secret } = attempt;
  const poll = async (extra = {}) =>
    (await server.call("POST", "/api/auth/google/result", { ticket, secret, ...extra })).data;

  expect(await poll()).toEqual({ pending: true });
  const back = { ticket, email: "sara@example.ir" };
  const { data: returned } = await server.call("POST", "/__platform/google/return", back);
  expect(await poll()).toEqual({ awaitingReturn: true });
  expect(await poll({ returnProof: "0".repeat(64) })).toEqual({ awaitingReturn: true });
  expect(await poll({ secret: "guess" })).toEqual({ error: "auth.google.expired" });

  const { token } = await poll({ returnProof: returned.proof });
  const user = await server.call("GET", "/api/user", undefined, token);
  expect(user.data).toMatchObject({ googleLinked: true });
});

test("an address that already has an account is linked after a code was sent to it", async () => {
  const email = "omid@example.ir";
  const enter = async () => (await server.call("POST", "/api/auth/email/request", { email })).data;
  const first = { email, code: (await enter()).dev_code };
  const { data: before } = await server.call("POST", "/api/auth/email/verify", first);

  const { data: attempt } = await server.call("POST", "/api/auth/google/start", { native: false });
  const { ticket, secret } = attempt;
  const { data: returned } = await server.call("POST", "/__platform/google/return", {
    ticket,
    email,
  });
  const result = { ticket, secret, returnProof: returned.proof };
  const { data: asked } = await server.call("POST", "/api/auth/google/result", result);
  expect(asked).toEqual({ emailProof: email });

  const entry = { ticket, secret, code: (await enter()).dev_code };
  const { data: after } = await server.call("POST", "/api/auth/google/verify-email", entry);
  expect(after.user.publicId).toBe(before.user.publicId);
});
