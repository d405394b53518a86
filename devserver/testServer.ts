import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import Pusher, { type Channel } from "pusher-js";
import { buildSettings } from "../src/core/requests/buildSettings";
import { scrambleBody, unscrambleAnswer } from "../src/core/requests/scramble";
import { createPlatformServer } from "./platform";
import type { Platform, RouteGroup } from "./routeGroup";

export interface TestServer {
  /** Host and port. */
  host: string;
  port: number;
  /** Makes a call as the client does, with an obfuscated body. */
  call(method: string, path: string, body?: object, token?: string): Promise<TestAnswer>;
  /** Creates a player and signs them in by phone. */
  signIn(): Promise<TestPlayer>;
  /**
   * Opens a live connection for the player with this token; an empty token gives an anonymous one.
   */
  connect(token: string): Pusher;
  close(): void;
}

export interface TestAnswer {
  status: number;
  // biome-ignore lint/suspicious/noExplicitAny: each test reads the fields that it checks
  data: any;
  retryAfter: number;
}

export interface TestPlayer {
  token: string;
  id: number;
  publicId: string;
  username: string;
}

/** Starts a platform server for a test file, with additional route groups if given. */
export async function startTestServer(
  ...more: ((platform: Platform) => RouteGroup)[]
): Promise<TestServer> {
  const platform = createPlatformServer(more);
  const http = createServer((request, response) => platform.request(request, response));
  http.on("upgrade", platform.upgrade);
  await new Promise<void>((resolve) => http.listen(0, "127.0.0.1", resolve));
  const { port } = http.address() as AddressInfo;
  const host = `127.0.0.1:${port}`;
  const clients: Pusher[] = [];
  let players = 0;

  const call: TestServer["call"] = async (method, path, body, token) => {
    const answer = await fetch(`http://${host}${path}`, {
      method,
      headers: {
        "Content-Type": "application/json",
        "X-Obf": "1",
        ...(token && { Authorization: `Bearer ${token}` }),
      },
      body: body && JSON.stringify({ p: scrambleBody(JSON.stringify(body)) }),
    });
    const text = await answer.text();
    return {
      status: answer.status,
      data: text && unscrambleAnswer(JSON.parse(text)),
      retryAfter: Number(answer.headers.get("Retry-After")),
    };
  };

  await call("POST", "/__platform/bot-tables?count=0");
  return {
    host,
    port,
    call,
    async signIn() {
      players += 1;
      const phone = `0912${String(players).padStart(7, "0")}`;
      const sent = await call("POST", "/api/auth/otp/request", { phone });
      const entry = { phone, code: sent.data.dev_code };
      const { token } = (await call("POST", "/api/auth/otp/verify", entry)).data;
      return { ...(await call("GET", "/api/user", undefined, token)).data, token };
    },
    connect(token) {
      const client = new Pusher(buildSettings.realtime.key, {
        cluster: "",
        wsHost: "127.0.0.1",
        wsPort: port,
        forceTLS: false,
        enabledTransports: ["ws"],
        channelAuthorization: {
          transport: "ajax",
          endpoint: `http://${host}/broadcasting/auth`,
          headers: { Authorization: `Bearer ${token}` },
        },
      });
      clients.push(client);
      return client;
    },
    close() {
      for (const client of clients) client.disconnect();
      platform.close();
      http.close();
    },
  };
}

/** Resolves with the data of the next such event. */
export function next(source: Pick<Channel, "bind">, event: string): Promise<unknown> {
  return new Promise((resolve) => source.bind(event, resolve));
}
