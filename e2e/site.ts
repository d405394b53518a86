import { createServer } from "node:http";
import { answerAsHost } from "../scripts/siteHost";

/** A web host for tests, which can switch to another build or go offline. */
export interface Site {
  url: string;
  /** Serves this build from now on, also after `cut`. */
  show(folder: string): void;
  /** Stops answering requests. */
  cut(): void;
  /** Closes the connection in the middle of the next page. */
  breakOff(): void;
  /** Number of requests for this path. */
  asked(path: string): number;
  close(): Promise<void>;
}

/** API requests are passed on to the platform server at `platformUrl`. */
export async function serveSite(platformUrl: string): Promise<Site> {
  let folder: string | null = null;
  let breaksOff = false;
  const asked: string[] = [];
  const server = createServer(async (request, response) => {
    const { pathname } = new URL(request.url!, "http://site");
    asked.push(pathname);
    if (!folder) return void request.socket.destroy();
    if (pathname.startsWith("/api")) {
      const chunks: Buffer[] = [];
      for await (const chunk of request) chunks.push(chunk);
      const answer = await fetch(platformUrl + request.url, {
        method: request.method,
        headers: {
          ...(request.headers as Record<string, string>),
          host: new URL(platformUrl).host,
        },
        body: chunks.length > 0 ? Buffer.concat(chunks) : undefined,
      }).catch(() => null);
      if (!answer) return void request.socket.destroy();
      response.writeHead(answer.status, {
        "content-type": answer.headers.get("content-type") ?? "",
      });
      return void response.end(Buffer.from(await answer.arrayBuffer()));
    }
    if (breaksOff && request.headers.accept?.includes("text/html")) {
      breaksOff = false;
      response.end = ((content: Buffer) => {
        response.setHeader("Content-Length", content.length);
        response.write(content.subarray(0, content.length / 2), () => request.socket.destroy());
      }) as typeof response.end;
    }
    await answerAsHost(folder, request, response);
  });
  await new Promise<void>((resolve) => server.listen(0, "127.0.0.1", resolve));
  return {
    url: `http://127.0.0.1:${(server.address() as { port: number }).port}`,
    show(next) {
      folder = next;
    },
    cut() {
      folder = null;
      server.closeAllConnections();
    },
    breakOff() {
      breaksOff = true;
    },
    asked: (path) => asked.filter((each) => each === path).length,
    async close() {
      server.closeAllConnections();
      await new Promise((resolve) => server.close(resolve));
    },
  };
}
