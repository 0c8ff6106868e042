/*
 * Takes a drawing through steps that each need the one before: check that sharing is available,
 * render a PNG as base64, write it to a cache file and offer that file's `uri`. The first check or
 * step that fails ends the run with its own code, which `shareFailureMessage` turns into words.
 */
import { fileSharing } from '@/platform/share';
import { sayWhereItWent } from './sharing';

/** A vector drawing that can render itself; `Svg` is one. */
export type Drawing = {
  toDataURL: (callback: (base64: string) => void, size?: ImageSize) => void;
};

type ImageSize = { width: number; height: number };

export type ShareOptions = {
  /** Empty while the drawing is not mounted yet. */
  svg?: Drawing | null;
  fileName: string;
  dialogTitle: string;
  /** In pixels; without it the drawing renders at its own size. */
  size?: ImageSize;
};

export type ShareFailure = {
  code:
    | 'NOT_READY'
    | 'SHARING_UNAVAILABLE'
    | 'RENDER_FAILED'
    | 'NATIVE_FS_MISSING'
    | 'SHARE_FAILED';
  detail?: string;
};

type ShareResult = { ok: true } | { ok: false; failure: ShareFailure };

const RASTER_TIMEOUT_MS = 8000;

const failed = (code: ShareFailure['code'], detail?: string): ShareResult => ({
  ok: false,
  failure: { code, detail },
});

function renderPng(svg: Drawing, size?: ImageSize) {
  return new Promise<string>((resolve, reject) => {
    // A drawing that never calls back would otherwise leave the caller waiting for good. If it
    // answers after this, `resolve` has no effect on the settled promise.
    const timer = setTimeout(() => reject(new Error('Rendering timed out')), RASTER_TIMEOUT_MS);
    const finish = (base64: string) => {
      clearTimeout(timer);
      resolve(base64);
    };
    try {
      svg.toDataURL(
        finish,
        size && { width: Math.round(size.width), height: Math.round(size.height) },
      );
    } catch (error) {
      // A throw inside the executor would reject by itself; catching it also stops the timer.
      clearTimeout(timer);
      reject(error);
    }
  });
}

/** Draws the picture into a file and opens the system's share sheet for it. */
export async function shareSvgAsPng(options: ShareOptions): Promise<ShareResult> {
  const { svg, fileName, dialogTitle, size } = options;
  if (!svg) return failed('NOT_READY');
  if (!(await fileSharing.isAvailable())) return failed('SHARING_UNAVAILABLE');
  let png: string;
  try {
    png = await renderPng(svg, size);
  } catch {
    return failed('RENDER_FAILED');
  }
  let uri: string;
  try {
    uri = await fileSharing.writeCacheFile(fileName, png);
  } catch (error) {
    // Anything can be thrown, so a value that is no `Error` is turned into text. This is the one
    // failure that carries a `detail`.
    return failed('NATIVE_FS_MISSING', error instanceof Error ? error.message : String(error));
  }
  try {
    const outcome = await fileSharing.share({
      uri,
      mimeType: 'image/png',
      typeIdentifier: 'public.png',
      dialogTitle,
    });
    // Adds a notice for 'saved' only; a file that was 'shared' gets none.
    sayWhereItWent(outcome, fileName);
  } catch {
    return failed('SHARE_FAILED');
  }
  return { ok: true };
}
