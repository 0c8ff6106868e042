import { ERROR_CATALOG, type ErrorCatalogEntry } from './errorCatalog';
import { isLeftOpen } from './failedWrite';
import { describePermissionDenial, type PermissionDenial } from './permissionDenial';

export type ErrorMessage = { title: string; description?: string };

/** What is left to say when nothing specific is known. Callers compare against it to find that out. */
export const GENERIC_ERROR_MESSAGE: ErrorMessage = {
  title: 'No se pudo completar la acción',
  description: 'Si el problema persiste, contacta al equipo.',
};

/** Everything about an error came from somewhere else, so no field's type is certain. */
type ErrorFields = Partial<
  Record<'permission' | 'name' | 'message' | 'errorCode' | 'code' | 'status', unknown>
>;

/** Chromium, React Native, WebKit, Firefox, and then Expo's native fetch and Node.js. */
const NO_CONNECTION =
  /^(Failed to fetch|Network request failed|Load failed)$|NetworkError|^fetch failed/;

/** Answers without words, markup, paths, addresses, stack traces and calls: text that was not written for the user. */
const TECHNICAL_TEXT =
  /^Request failed with status|[{}<>\\]|https?:\/\/|\bat \w+\.|[A-Za-z_]\.[A-Za-z_]+\(/;

export function extractErrorMessage(error: unknown, options?: { log?: boolean }): ErrorMessage {
  if (options?.log !== false) {
    // biome-ignore lint/suspicious/noConsole: the texts hide the cause, which only the console keeps
    console.error('[error]', error);
  }
  if (!isRecord(error)) return GENERIC_ERROR_MESSAGE;
  if (error.permission != null) {
    return describePermissionDenial(error.permission as Partial<PermissionDenial>);
  }
  const message = typeof error.message === 'string' ? error.message : '';
  // Printer failures are worded for the user where they arise.
  if (error.name === 'PrintTransportError' && message) return { title: message };
  const entry = catalogEntry(extractErrorCode(error));
  if (entry) return catalogMessage(entry, message);
  const known = uncataloguedMessage(error, message);
  if (!isUncertain(error)) return known;
  const title = known === GENERIC_ERROR_MESSAGE ? 'No llegó la respuesta' : known.title;
  return { title, description: MAY_BE_DONE };
}

const MAY_BE_DONE =
  'Puede que ya esté hecho. Volvé a intentar en un momento: no se hace dos veces.';

const UNCERTAIN: readonly unknown[] = [
  'WRITE_MAYBE_DONE',
  'WRITE_ON_ITS_WAY',
  'WRITE_STILL_COMING',
];

/**
 * Whether people read of a failed write that it may be done, instead of "No se pudo …". Without a network, most
 * have never left the device.
 */
export const isUncertain = (error: unknown): boolean =>
  UNCERTAIN.includes(extractErrorCode(error)) || (isLeftOpen(error) && !isConnectionFailure(error));

export function extractErrorCode(error: unknown): string | undefined {
  if (!isRecord(error)) return undefined;
  const code = error.errorCode ?? error.code;
  return typeof code === 'string' ? code : undefined;
}

function isRecord(value: unknown): value is ErrorFields {
  return typeof value === 'object' && value !== null;
}

function catalogEntry(code: string | undefined): ErrorCatalogEntry | undefined {
  return code && Object.hasOwn(ERROR_CATALOG, code) ? ERROR_CATALOG[code] : undefined;
}

/** Whether the server gave a reason that people can be told. */
export const isExplained = (error: unknown) => catalogEntry(extractErrorCode(error)) !== undefined;

function catalogMessage(entry: ErrorCatalogEntry, message: string): ErrorMessage {
  const { title, description, preferServerMessage } = entry;
  const serverText = preferServerMessage ? message.trim() : '';
  if (isFitForUser(serverText)) return { title, description: serverText };
  return description ? { title, description } : { title };
}

function isFitForUser(text: string) {
  return text.length >= 12 && text.length <= 240 && !TECHNICAL_TEXT.test(text);
}

/** Whether a request failed for want of a network, in whatever words the platform has for it. */
export const isConnectionFailure = (error: unknown) =>
  isRecord(error) && typeof error.message === 'string' && NO_CONNECTION.test(error.message);

function uncataloguedMessage({ name, status }: ErrorFields, message: string): ErrorMessage {
  if (NO_CONNECTION.test(message)) {
    return { title: 'Sin conexión', description: 'Verifica tu red y vuelve a intentar.' };
  }
  if (name === 'TimeoutError' || message === 'Network request timed out') {
    return {
      title: 'La conexión tardó demasiado',
      description: 'Verifica tu red y vuelve a intentar.',
    };
  }
  if (typeof status !== 'number' || status < 400) return GENERIC_ERROR_MESSAGE;
  if (status >= 500) {
    return {
      title: 'Error en el servidor',
      description: 'Algo salió mal de nuestro lado. Intenta de nuevo en un momento.',
    };
  }
  return {
    title: 'No se pudo completar la acción',
    description: `Solicitud rechazada (${status}). Si el problema persiste, contacta al equipo.`,
  };
}
