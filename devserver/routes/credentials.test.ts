/*
 * Walks through adding an e-mail address and linking a Google account, using the codes that the
 * test server returns in `dev_code`. Both follow one pattern: a code to an existing contact yields
 * an authorization, and that authorization must accompany the later steps.
 */
import { afterAll, beforeAll, expect, test } from "vitest";
import { startTestServer, type TestServer } from "../testServer";

let server: TestServer;
beforeAll(async () => {
  server = await startTestServer();
});
afterAll(() => server.close());

test("adding an e-mail address requires codes to the phone and to the address", async () => {
  const { token, publicId } = await server.signIn();
  const post = (path: string, body: object) => server.call("POST", `/api${path}`, body, token);
  const email = "sara@example.com";

  // The account has only a phone so far, so the first code goes there and not to the new address.
  const sent = (await post("/me/email/proof", { email })).data;
  expect(sent).toMatchObject({ channel: "phone", destinationHint: expect.stringContaining("•") });
  const { challenge, dev_code: code } = sent;
  const proof = (await post("/me/credential-proof/verify", { challenge, code })).data;
  // A verified code isn't enough by itself; the request must carry the authorization it produced.
  expect(await post("/me/email", { email })).toMatchObject({
    status: 403,
    data: { error: "auth.proof.required" },
  });
  const { authorization } = proof;
  const second = (await post("/me/email", { email, authorization })).data.dev_code;
  // The same authorization is sent again, now with the code from the new address.
  await post("/me/email/verify", { email, authorization, code: second });

  // Signing in with the new address must lead to the same account instead of creating another.
  const entry = (await server.call("POST", "/api/auth/email/request", { email })).data.dev_code;
  const { data } = await server.call("POST", "/api/auth/email/verify", { email, code: entry });
  expect(data.user).toMatchObject({ publicId, email, emailVerified: true, phoneVerified: true });

  const other = await server.signIn();
  const again = await server.call("POST", "/api/me/email/proof", { email }, other.token);
  const shown = { challenge: again.data.challenge, code: again.data.dev_code };
  const theirs = await server.call("POST", "/api/me/credential-proof/verify", shown, other.token);
  const taken = { email, authorization: theirs.data.authorization };
  // The other account holds a valid authorization, so the refusal comes from the address being in
  // use.
  expect(await server.call("POST", "/api/me/email", taken, other.token)).toMatchObject({
    status: 422,
    data: { error: "auth.email.taken" },
  });
});

test("a Google account can only be linked if it has the account's e-mail address", async () => {
  await server.call("POST", "/__platform/google", { available: true });
  const email = "omid@example.com";
  const entry = (await server.call("POST", "/api/auth/email/request", { email })).data.dev_code;
  // Signing in by e-mail gives the account the address that the Google account is compared with.
  const signedIn = await server.call("POST", "/api/auth/email/verify", { email, code: entry });
  const { token } = signedIn.data;
  const post = async (path: string, body: object) =>
    (await server.call("POST", `/api/me${path}`, body, token)).data;

  const { challenge, dev_code: code } = await post("/google/proof", { email });
  const { authorization } = await post("/credential-proof/verify", { challenge, code });
  // Each attempt starts with a new ticket but reuses the authorization, so a mismatch must not use
  // it up.
  const link = async (chosen: string) => {
    const { ticket, secret } = await post("/google/start", { authorization });
    const back = { ticket, email: chosen };
    const returned = await server.call("POST", "/__platform/google/return", back);
    const returnProof = returned.data.proof;
    return post("/google/result", { ticket, secret, authorization, returnProof });
  };
  expect(await link("somebody@example.com")).toEqual({ error: "auth.google.emailMismatch" });
  expect(await link(email)).toEqual({ linked: true });
});
