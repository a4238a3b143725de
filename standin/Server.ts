/*
 * Answers HTTP requests and game connections on one port, all of them working on the same `World`.
 * A POST goes to the fault switch, the commands or the account server; any other request tries the
 * config script, the word filter, the folders in turn and at last `rest`. An upgrade on `/game`
 * gets a `GameSession` of its own. `listen` also starts the clock that looks at the world every
 * second, and `close` stops it and saves the world.
 */
import { createReadStream, existsSync, statSync } from 'node:fs';
import { createServer, type IncomingMessage, type Server as HttpServer, type ServerResponse } from 'node:http';
import { extname, join, normalize, sep } from 'node:path';
import { type AddressInfo } from 'node:net';
import { createGzip } from 'node:zlib';
import { WebSocketServer } from 'ws';
import { answerAccount, answerHost } from './account/account.ts';
import './game/all.ts';
import { lookAtAll } from './game/clock.ts';
import { runCommand } from './game/commands.ts';
import { GameSession } from './game/GameSession.ts';
import type { World } from './game/World.ts';
import { configScript } from './hosts/script.ts';

const TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.png': 'image/png',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.wav': 'audio/wav',
  '.mp3': 'audio/mpeg',
  '.woff2': 'font/woff2',
};
/** Texts travel packed, as any server of a real game sends them. */
const PACKED = new Set(['.html', '.js', '.css', '.json', '.fnt']);
/**
 * In bytes: 1,048,576. A longer body makes `readBody` throw, and the request is answered with 400.
 */
const LARGEST_BODY = 1 << 20;

type Middleware = (request: IncomingMessage, response: ServerResponse, next: () => void) => void;

export interface ServerOptions {
  world: World;
  /**
   * With 0 the system picks a free port, which `listen` returns.
   */
  port: number;
  /** Folders whose files are served, the first that has a file wins. */
  folders: string[];
  /** What answers for pages and scripts that no folder has. */
  rest?: Middleware;
}

/** Account server, game server and files on one port of the loopback address. */
export class Server {
  readonly http: HttpServer;
  #clock: NodeJS.Timeout | undefined;

  constructor(private readonly options: ServerOptions) {
    this.http = createServer((request, response) => {
      // what nobody understands, or breaks off, must not end the server
      this.#answer(request, response).catch((error) => {
        console.error(`${request.url}:`, String(error));
        // Once the headers are out the status can't change any more; then the answer is just
        // ended.
        if (!response.headersSent) response.writeHead(400);
        response.end();
      });
    });
    // Opens no port itself: the handshakes are passed on by hand from the HTTP server's `upgrade`
    // event.
    const lines = new WebSocketServer({ noServer: true });
    this.http.on('upgrade', (request, socket, head) => {
      if (request.url !== '/game') return;
      if (options.world.gone) {
        // Cut off before the handshake, so the client sees a connection that fails, not one that
        // closes.
        socket.destroy();
        return;
      }
      lines.handleUpgrade(request, socket, head, (line) => {
        const session = new GameSession(
          options.world,
          (frame) => line.send(frame),
          () => line.close(),
        );
        line.on('message', (data: Buffer) => {
          // An error thrown in an event handler would end the whole process; caught here, a broken
          // frame costs only its own session.
          try {
            session.receive(data);
          } catch (error) {
            console.error('A broken frame:', String(error));
            session.close();
          }
        });
        // Without a listener, Node throws an `error` event as an exception.
        line.on('error', () => session.close());
        line.on('close', () => session.closed());
      });
    });
  }

  async listen() {
    await new Promise<void>((done, failed) => {
      // A port in use is reported as an event, not thrown by `listen`; this turns it into a
      // rejection.
      this.http.once('error', failed);
      this.http.listen(this.options.port, '127.0.0.1', done);
    });
    this.#clock = setInterval(() => lookAtAll(this.options.world), 1000);
    return (this.http.address() as AddressInfo).port;
  }

  close() {
    clearInterval(this.#clock);
    // Goes through a copy, so the loop holds even if closing takes a session out of the
    // collection. The sessions need this step because `closeAllConnections` leaves upgraded
    // sockets alone.
    for (const session of [...this.options.world.sessions]) session.close();
    this.http.closeAllConnections();
    this.http.close();
    this.options.world.save();
  }

  async #answer(request: IncomingMessage, response: ServerResponse) {
    // `request.url` has no host, and `URL` needs one; the base only fills that place.
    const url = new URL(request.url ?? '/', 'http://localhost');
    const path = decodeURIComponent(url.pathname);
    // the page may come from another server
    const openToAll = () => response.setHeader('Access-Control-Allow-Origin', '*');
    if (request.method === 'POST') {
      const body = await readBody(request);
      openToAll();
      // The order decides: `/faults` first, then the commands, and the account server only for
      // what no command answers. If that doesn't know the path either, the text is undefined and
      // the reply an empty 404.
      const text = path === '/faults' ? this.#misbehave(body)
        : runCommand(this.options.world, path, body) ?? this.#account(path, body, request.headers.host);
      if (text === undefined) response.writeHead(404);
      else response.setHeader('Content-Type', 'application/json; charset=utf-8');
      response.end(text);
      return;
    }
    // The script is made for the host that the browser asked, so it depends on the request.
    const text = path === '/config.js' ? await configScript(`http://${request.headers.host}`) : answerHost(url);
    if (text !== undefined) {
      openToAll();
      response.setHeader('Content-Type', path.endsWith('.js') ? TYPES['.js'] : TYPES['.json']);
      response.end(text);
      return;
    }
    // a resource carries its content's hash in its address; the table of these hashes can't
    const isLasting = url.searchParams.has('t') && !path.endsWith('/version.json');
    for (const folder of this.options.folders) if (sendFile(folder, path, response, { isLasting, mayPack: /\bgzip\b/.test(String(request.headers['accept-encoding'])) })) return;
    const notFound = () => void response.writeHead(404).end();
    // `rest` gets the 404 as its `next`, for what it can't answer either.
    if (this.options.rest) this.options.rest(request, response, notFound);
    else notFound();
  }

  #account(path: string, body: string, host?: string) {
    const { world } = this.options;
    const text = answerAccount(world, path, body, host);
    world.changed();
    return text;
  }

  #misbehave(body: string) {
    const { world } = this.options;
    // Parsed before anything is cleared: a broken body throws and leaves the faults as they were.
    const wanted = JSON.parse(body || '{}');
    // Each request replaces all faults instead of adding to them. `{"late":200,"silent":[5]}`
    // delays and silences, and a later `{}` ends both and brings the world back.
    world.faults.clear();
    world.faults.late = wanted.late ?? 0;
    for (const opcode of wanted.silent ?? []) world.faults.silent.add(opcode);
    for (const opcode of wanted.garble ?? []) world.faults.garble.add(opcode);
    for (const opcode of wanted.cut ?? []) world.faults.cut.add(opcode);
    for (const [opcode, state] of Object.entries(wanted.refuse ?? {}))
      world.faults.refuse.set(Number(opcode), Number(state));
    if (wanted.gone) world.goAway();
    else world.comeBack();
    return '{}';
  }
}

async function readBody(request: IncomingMessage) {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    if (size > LARGEST_BODY) throw new Error('request too large');
    chunks.push(chunk);
  }
  // Decoded only when joined, since a character of several bytes may be split between two chunks.
  return Buffer.concat(chunks).toString('utf8');
}

interface Sending { isLasting: boolean; mayPack: boolean }

/**
 * Returns false if the folder doesn't have the file, so that the caller tries the next one. True
 * means that sending has begun, not that it is done.
 */
function sendFile(folder: string, path: string, response: ServerResponse, { isLasting, mayPack }: Sending) {
  const file = join(folder, normalize(path.endsWith('/') ? `${path}index.html` : path));
  // The separator keeps a folder `/a/pack` from matching `/a/package/x`. The folder has to be
  // given in normalized form without a separator at its end, or no file passes.
  if (!file.startsWith(folder + sep) || !existsSync(file) || !statSync(file).isFile()) return false;
  response.setHeader('Content-Type', TYPES[extname(file)] ?? 'application/octet-stream');
  // A year in seconds. `no-cache` still lets the browser store the file, but it must ask before
  // using it.
  response.setHeader('Cache-Control', isLasting ? 'max-age=31536000' : 'no-cache');
  if (mayPack && PACKED.has(extname(file))) {
    response.setHeader('Content-Encoding', 'gzip');
    createReadStream(file).pipe(createGzip()).pipe(response);
  } else createReadStream(file).pipe(response);
  return true;
}
