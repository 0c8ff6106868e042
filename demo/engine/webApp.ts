/*
 * Answers a request with a file below `root`, or with the app's `index.html` when the path names
 * no file and has no extension. The handler reads the file, sets type and cache headers, and then
 * compresses where both the type and the client allow it. Compressed copies of hashed files stay
 * in a map that lives as long as the handler.
 */
import { readFile } from 'node:fs/promises';
import { join, normalize, sep } from 'node:path';
import { promisify } from 'node:util';
import { brotliCompress, constants, gzip } from 'node:zlib';
import type { MiddlewareHandler } from 'hono';
import { getMimeType } from 'hono/utils/mime';
import type { Env } from './service';

type Encoding = 'br' | 'gzip';

const pack: Record<Encoding, (content: Buffer) => Promise<Buffer>> = {
  br: (content) =>
    promisify(brotliCompress)(content, { params: { [constants.BROTLI_PARAM_QUALITY]: 5 } }),
  gzip: promisify(gzip),
};
const PACKABLE = /^(text\/|application\/(json|javascript|manifest)|image\/svg)/;
const ONE_YEAR = 'public, max-age=31536000, immutable';

function acceptedEncoding(header = ''): Encoding | null {
  if (/\bbr\b/.test(header)) return 'br';
  return /\bgzip\b/.test(header) ? 'gzip' : null;
}

/** Serves the exported web app; an address that is no file opens the app at that screen. */
export function serveWebApp(root: string): MiddlewareHandler<Env> {
  const packed = new Map<string, Promise<Buffer>>();

  async function read(path: string): Promise<Buffer | null> {
    const file = normalize(join(root, path));
    // `normalize` has resolved any `..` by now, so a path that climbs out of `root` fails this
    // prefix check and counts as no file.
    if (!file.startsWith(normalize(root) + sep)) return null;
    return readFile(file).catch(() => null);
  }

  function packOnce(path: string, encoding: Encoding, content: Buffer): Promise<Buffer> {
    const key = `${encoding} ${path}`;
    // The promise is stored, not its result, so requests that come during the first compression
    // wait for that one.
    const known = packed.get(key) ?? pack[encoding](content);
    packed.set(key, known);
    return known;
  }

  return async (c) => {
    let path = decodeURIComponent(c.req.path);
    let content = await read(path);
    if (!content) {
      // A missing `/logo.png` gets a 404, while `/orders/12` goes on to the app.
      if (/\.\w+$/.test(path)) return c.text('Not found', 404);
      path = '/index.html';
      content = await read(path);
    }
    if (!content) return c.text(`There is no web app in ${root}.`, 404);

    const type = getMimeType(path) ?? 'application/octet-stream';
    c.header('Content-Type', type);
    const isHashed = path.startsWith('/_expo/static/');
    c.header('Cache-Control', isHashed ? ONE_YEAR : 'no-cache');
    c.header('Vary', 'Accept-Encoding');
    const encoding = PACKABLE.test(type) && acceptedEncoding(c.req.header('Accept-Encoding'));
    if (!encoding) return c.body(new Uint8Array(content));
    c.header('Content-Encoding', encoding);
    const body = isHashed ? await packOnce(path, encoding, content) : await pack[encoding](content);
    return c.body(new Uint8Array(body));
  };
}
